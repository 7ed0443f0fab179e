import type { ReactNode } from 'react'
import { type AsProps, drawAs } from './drawAs'

/** A list with hairlines between its entries. */
export const Rows = <Tag extends 'div' | 'ul' | 'ol' | 'dl' | 'section' = 'div'>(props: AsProps<Tag>) =>
  drawAs('rows', 'div', props)

/** One entry: an icon, a `RowText`, a value or a button, side by side. As a button the whole row takes the tap. */
export const Row = <Tag extends 'div' | 'li' | 'a' | 'button' = 'div'>(props: AsProps<Tag>) =>
  drawAs('row', 'div', props)

type RowTextProps = {
  children: ReactNode
  note?: ReactNode
  /** Words that a person wrote may end in "…"; our own are never cut. */
  written?: boolean
}

/** What a row of a list is about, with a smaller line below it. */
export const RowText = ({ children, note, written }: RowTextProps) => (
  <span className="min-w-0 flex-[1_1_calc(5em*var(--text-zoom))]">
    <span className={`block ${written ? 'truncate' : ''}`}>{children}</span>
    {note && <span className={`nums block text-faint text-label ${written ? 'truncate' : ''}`}>{note}</span>}
  </span>
)
