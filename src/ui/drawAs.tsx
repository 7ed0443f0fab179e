import type { ComponentProps, ElementType } from 'react'

type Tag = 'div' | 'section' | 'footer' | 'ul' | 'ol' | 'dl' | 'li' | 'dd' | 'p' | 'span' | 'a' | 'button'

/** What an element of the given kind takes. */
export type AsProps<Given extends Tag> = { as?: Given } & ComponentProps<Given>

/** Draws a part of the theme as the element that its place in the page asks for. */
export function drawAs(look: string, usual: Tag, { as = usual, className = '', ...given }: AsProps<Tag>) {
  const Element = as as ElementType
  return <Element {...(as === 'button' && { type: 'button' })} {...given} className={`${look} ${className}`} />
}
