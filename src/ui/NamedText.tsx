import type { ReactNode } from 'react'

type NamedTextProps = { name: string; children: ReactNode; className?: string }

/** An entry of a `dl`: a text below its name. It inherits its size and colour from the list. */
export const NamedText = ({ name, children, className }: NamedTextProps) => (
  <div className={className}>
    <dt className="text-faint text-label">{name}</dt>
    <dd className="mt-1">{children}</dd>
  </div>
)
