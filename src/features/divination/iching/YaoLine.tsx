type YaoLineProps = {
  /** The kind of the line, of which each yang one has 阳 in its name. */
  type: string
  isChanging?: boolean
}

/** One line of a hexagram. A changing one is gold, with the old sign beside it: a circle for yang, a cross for yin. */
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
