import type { ComponentProps, ElementType } from 'react'

type Tag = 'div' | 'section' | 'footer' | 'ul' | 'ol' | 'dl' | 'li' | 'dd' | 'p' | 'span' | 'a' | 'button'

/** The props of a component that renders as the element `as`. */
export type AsProps<Given extends Tag> = { as?: Given } & ComponentProps<Given>

/** Renders an element with the theme class `look`. Its tag is `as`, or `usual` by default. */
export function renderAs(look: string, usual: Tag, { as = usual, className = '', ...given }: AsProps<Tag>) {
  const Element = as as ElementType
  return <Element {...(as === 'button' && { type: 'button' })} {...given} className={`${look} ${className}`} />
}
