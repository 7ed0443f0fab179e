import { sum } from '@/utils/numbers'

const CHINESE_WIDTH = 11
const LATIN_WIDTH = 6.5
const LAST_LATIN_LETTER = '\u00ff'

/** Estimated width of a text of size `micro` in a drawing: Chinese characters are about twice as wide as digits. */
export const getDrawnWidth = (word: string) =>
  sum([...word].map((letter) => (letter > LAST_LATIN_LETTER ? CHINESE_WIDTH : LATIN_WIDTH)))
