import type { ComponentProps, ElementType } from 'react'

type Tag = 'div' | 'section' | 'footer' | 'ul' | 'ol' | 'dl' | 'li' | 'dd' | 'p' | 'span' | 'a' | 'button'

/** The props of a component that renders as the element `as`. */
export type AsProps<As extends Tag> = { as?: As } & ComponentProps<As>

/** Renders an element with a class of the theme. Its tag is `as`, or `defaultTag` if that is missing. */
export function renderAs(
  themeClass: string,
  defaultTag: Tag,
  { as = defaultTag, className = '', ...props }: AsProps<Tag>,
) {
  const Element = as as ElementType
  return <Element {...(as === 'button' && { type: 'button' })} {...props} className={`${themeClass} ${className}`} />
}
