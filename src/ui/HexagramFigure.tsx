type HexagramFigureProps = {
  /** From the bottom up; `true` is an unbroken line. */
  lines: readonly boolean[]
  /** Index of the line that is gold. */
  marked?: number
  size?: number
}

export const HexagramFigure = ({ lines, marked, size = 24 }: HexagramFigureProps) => (
  <svg width={size} height={size} viewBox="0 0 24 24" className="flex-none" aria-hidden>
    {lines.map((whole, line) => {
      const y = 22 - line * 4
      return (
        <path
          key={line}
          d={whole ? `M0 ${y}H24` : `M0 ${y}H10M14 ${y}H24`}
          stroke={line === marked ? 'var(--color-gold)' : 'currentColor'}
          strokeWidth="1.5"
        />
      )
    })}
  </svg>
)
