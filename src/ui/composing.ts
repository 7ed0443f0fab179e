import type { KeyboardEvent } from 'react'

const OF_INPUT_METHOD = 229

/** Whether a key belongs to an input method. On an iPhone the composition is over before its last key is reported. */
export const isComposing = ({ nativeEvent, keyCode }: KeyboardEvent) =>
  nativeEvent.isComposing || keyCode === OF_INPUT_METHOD
