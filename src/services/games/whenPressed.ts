import type { MouseEvent, PointerEvent } from 'react'

/** Properties for a button that acts when it is pressed: a tap beside another finger brings no click. */
export const whenPressed = (act: () => void) => ({
  onPointerDown: ({ button }: PointerEvent) => {
    if (button === 0) act()
  },
  /** A click without a pointer comes from a key or a screen reader. */
  onClick: ({ detail }: MouseEvent) => {
    if (detail === 0) act()
  },
})
