import { sum } from '@/utils/numbers'

/** Estimated width of a text of size `micro` in a drawing: Chinese characters are about twice as wide as digits. */
export const getDrawnWidth = (word: string) => sum([...word].map((letter) => (letter > '\u00ff' ? 11 : 6.5)))
