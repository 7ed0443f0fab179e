const isText = (child: unknown) => typeof child === 'string' || typeof child === 'number'

/**
 * React creates a text node for each part of `{count} 次`, and on iPhones a screen reader needs a swipe for each.
 * This puts adjacent texts into the first one. `null` replaces the others, so that the children after them keep their
 * positions, by which React identifies them. Changes the list, which JSX has just created.
 */
export function joinTexts<Props>(props: Props): Props {
  const { children } = props as { children: unknown[] }
  let first = -1
  for (const [index, child] of children.entries()) {
    if (!isText(child)) first = -1
    else if (first < 0) first = index
    else {
      children[first] = `${children[first]}${child}`
      children[index] = null
    }
  }
  return props
}
