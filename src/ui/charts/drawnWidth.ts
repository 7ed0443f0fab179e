import { sum } from '@/utils/numbers'

/** How wide a word of the size `micro` is in a drawing. Our letters are as wide as they are high, digits half as wide. */
export const getDrawnWidth = (word: string) => sum([...word].map((letter) => (letter > '\u00ff' ? 11 : 6.5)))
