import type { CSSProperties } from 'react'

export const LegendEntry = ({ name, colour }: { name: string; colour: string }) => (
  <span className="flex items-center gap-1.5">
    <i className="size-1.5 rounded-full bg-(--tint)" style={{ '--tint': colour } as CSSProperties} />
    {name}
  </span>
)
