import type { ComponentProps, ElementType } from 'react'

type Tag = 'div' | 'section' | 'footer' | 'ul' | 'ol' | 'dl' | 'li' | 'dd' | 'p' | 'span' | 'a' | 'button'

/** The props of a component that renders as the element `as`. */
export type AsProps<As extends Tag> = { as?: As } & ComponentProps<As>

/** Renders an element with the theme class `look`. Its tag is `as`, or `usual` by default. */
export function renderAs(
  themeClass: string,
  defaultTag: Tag,
  { as = defaultTag, className = '', ...props }: AsProps<Tag>,
) {
  const Element = as as ElementType
  return <Element {...(as === 'button' && { type: 'button' })} {...props} className={`${themeClass} ${className}`} />
}
