import type { MouseEvent, PointerEvent } from 'react'

/** Props for a button that acts on press. A tap with a second finger sends no click event. */
export const whenPressed = (act: () => void) => ({
  onPointerDown: ({ button }: PointerEvent) => {
    if (button === 0) act()
  },
  /** A click whose `detail` is 0 comes from a key or a screen reader. */
  onClick: ({ detail }: MouseEvent) => {
    if (detail === 0) act()
  },
})
