import type { KeyboardEvent } from 'react'

const OF_INPUT_METHOD = 229

/** Whether a key event belongs to an input method. On iPhones the last one follows after the composition has ended. */
export const isComposing = ({ nativeEvent, keyCode }: KeyboardEvent) =>
  nativeEvent.isComposing || keyCode === OF_INPUT_METHOD
