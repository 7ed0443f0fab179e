import type { KeyboardEvent } from 'react'

const INPUT_METHOD_KEY_CODE = 229

/** Whether a key event belongs to an input method. On iPhones the last one follows after the composition has ended. */
export const isComposing = ({ nativeEvent, keyCode }: KeyboardEvent) =>
  nativeEvent.isComposing || keyCode === INPUT_METHOD_KEY_CODE
