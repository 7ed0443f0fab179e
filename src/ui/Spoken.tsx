import type { ReactNode } from 'react'

type SpokenProps = { text: string; children: ReactNode }

/**
 * Has a screen reader say `text` instead of the children. For one thought in several elements, such as "120", "/", "80"
 * and "mmHg": each of them would need a swipe. Not around buttons.
 */
export const Spoken = ({ text, children }: SpokenProps) => (
  <>
    <span className="sr-only select-none">{text}</span>
    <span aria-hidden className="contents">
      {children}
    </span>
  </>
)
