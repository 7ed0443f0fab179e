type HexagramFigureProps = {
  /** From the lowest up, true for a whole line. */
  lines: readonly boolean[]
  /** The place of a line in gold. */
  marked?: number
  size?: number
}

/** Six lines in the colour of the text. */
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
