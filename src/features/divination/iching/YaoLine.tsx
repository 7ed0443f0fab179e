type YaoLineProps = {
  /** The name of the line, such as 老阳. It contains 阳 for all yang lines. */
  type: string
  isChanging?: boolean
}

/** One line of a hexagram. A moving one is gold, and marked as usual: yang with a circle, yin with a cross. */
export function YaoLine({ type, isChanging }: YaoLineProps) {
  const isYang = type.includes('阳')
  const colour = isYang ? 'text-paper' : 'text-soft'
  return (
    <svg
      viewBox="0 0 120 16"
      className={`h-auto w-40 max-w-full ${isChanging ? 'text-gold' : colour}`}
      fill="none"
      stroke="currentColor"
      aria-hidden
    >
      <path d={isYang ? 'M0 8H96' : 'M0 8H41M55 8H96'} strokeWidth="5" />
      {isChanging && (isYang ? <circle cx="111" cy="8" r="4" /> : <path d="m107 4 8 8m0-8-8 8" />)}
    </svg>
  )
}
