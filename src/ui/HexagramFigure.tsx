type HexagramFigureProps = {
  /** From the bottom up; `true` is an unbroken line. */
  lines: readonly boolean[]
  /** Index of the line that is gold. */
  marked?: number
  size?: number
}

/** Positions in the drawing, which has 24 by 24 units. */
const LOWEST_LINE_Y = 22
const LINE_DISTANCE = 4

export const HexagramFigure = ({ lines, marked, size = 24 }: HexagramFigureProps) => (
  <svg width={size} height={size} viewBox="0 0 24 24" className="flex-none" aria-hidden>
    {lines.map((isUnbroken, line) => {
      const y = LOWEST_LINE_Y - line * LINE_DISTANCE
      return (
        <path
          key={line}
          d={isUnbroken ? `M0 ${y}H24` : `M0 ${y}H10M14 ${y}H24`}
          stroke={line === marked ? 'var(--color-gold)' : 'currentColor'}
          strokeWidth="1.5"
        />
      )
    })}
  </svg>
)
