import type { ReactNode } from 'react'

type NamedTextProps = { name: string; children: ReactNode; className?: string }

/** A text under its name, as an entry of a `dl`. Size and colour of the text are the list's. */
export const NamedText = ({ name, children, className }: NamedTextProps) => (
  <div className={className}>
    <dt className="text-faint text-label">{name}</dt>
    <dd className="mt-1">{children}</dd>
  </div>
)
