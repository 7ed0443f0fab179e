import type { ReactNode } from 'react'

type RowTextProps = { children: ReactNode; note?: ReactNode }

/** What a row of a list is about, with a smaller line below it. */
export const RowText = ({ children, note }: RowTextProps) => (
  <span className="min-w-0 flex-1">
    <span className="block truncate">{children}</span>
    {note && <span className="nums block truncate text-faint text-label">{note}</span>}
  </span>
)
