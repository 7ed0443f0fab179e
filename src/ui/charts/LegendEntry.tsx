import type { CSSProperties } from 'react'

/** A name in the legend of a chart, after a dot in the colour of its line. */
export const LegendEntry = ({ name, colour }: { name: string; colour: string }) => (
  <span className="flex items-center gap-1.5">
    <i className="size-1.5 rounded-full bg-(--tint)" style={{ '--tint': colour } as CSSProperties} />
    {name}
  </span>
)
