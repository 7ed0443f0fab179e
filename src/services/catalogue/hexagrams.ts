/** A figure of three lines, such as ☵. `nature` is what it stands for, such as water. */
export type Trigram = { name: string; symbol: string; nature: string; number: number }

const TRIGRAM_NAMES = [
  ['乾', '天'],
  ['兑', '泽'],
  ['离', '火'],
  ['震', '雷'],
  ['巽', '风'],
  ['坎', '水'],
  ['艮', '山'],
  ['坤', '地'],
] as const

/** In the Early Heaven order, from three unbroken lines to three broken ones. */
export const TRIGRAMS: readonly Trigram[] = TRIGRAM_NAMES.map(([name, nature], index) => ({
  name,
  // U+2630 is ☰, the first trigram.
  symbol: String.fromCodePoint(0x2630 + index),
  nature,
  number: index + 1,
}))

export type Hexagram = {
  id: number
  name: string
  symbol: string
  /** `nature` of the upper trigram, then of the lower one, such as 水雷. 乾 and 坤 have a single character. */
  nature: string
}

const HEXAGRAM_NAMES = [
  ['乾', '天'],
  ['坤', '地'],
  ['屯', '水雷'],
  ['蒙', '山水'],
  ['需', '水天'],
  ['讼', '天水'],
  ['师', '地水'],
  ['比', '水地'],
  ['小畜', '风天'],
  ['履', '天泽'],
  ['泰', '地天'],
  ['否', '天地'],
  ['同人', '天火'],
  ['大有', '火天'],
  ['谦', '地山'],
  ['豫', '雷地'],
  ['随', '泽雷'],
  ['蛊', '山风'],
  ['临', '地泽'],
  ['观', '风地'],
  ['噬嗑', '火雷'],
  ['贲', '山火'],
  ['剥', '山地'],
  ['复', '地雷'],
  ['无妄', '天雷'],
  ['大畜', '山天'],
  ['颐', '山雷'],
  ['大过', '泽风'],
  ['坎', '水水'],
  ['离', '火火'],
  ['咸', '泽山'],
  ['恒', '雷风'],
  ['遁', '天山'],
  ['大壮', '雷天'],
  ['晋', '火地'],
  ['明夷', '地火'],
  ['家人', '风火'],
  ['睽', '火泽'],
  ['蹇', '水山'],
  ['解', '雷水'],
  ['损', '山泽'],
  ['益', '风雷'],
  ['夬', '泽天'],
  ['姤', '天风'],
  ['萃', '泽地'],
  ['升', '地风'],
  ['困', '泽水'],
  ['井', '水风'],
  ['革', '泽火'],
  ['鼎', '火风'],
  ['震', '雷雷'],
  ['艮', '山山'],
  ['渐', '风山'],
  ['归妹', '雷泽'],
  ['丰', '雷火'],
  ['旅', '火山'],
  ['巽', '风风'],
  ['兑', '泽泽'],
  ['涣', '风水'],
  ['节', '水泽'],
  ['中孚', '风泽'],
  ['小过', '雷山'],
  ['既济', '水火'],
  ['未济', '火水'],
] as const

/** In the order of the Book of Changes. */
export const HEXAGRAMS: readonly Hexagram[] = HEXAGRAM_NAMES.map(([name, nature], index) => ({
  id: index + 1,
  name,
  // U+4DC0 is ䷀, the first hexagram.
  symbol: String.fromCodePoint(0x4dc0 + index),
  nature,
}))

const findTrigram = (image: string) => TRIGRAMS.find(({ nature }) => nature === image)!

export function getTrigrams({ nature }: Hexagram): readonly [upper: Trigram, lower: Trigram] {
  const [upper = '', lower = upper] = nature
  return [findTrigram(upper), findTrigram(lower)]
}

/**
 * From the bottom line up, `true` for an unbroken line. In binary, `number - 1` has one digit per line, from the bottom
 * up: 1 for a broken line.
 */
export const getTrigramLines = ({ number }: Trigram): boolean[] => [4, 2, 1].map((bit) => !((number - 1) & bit))

export function getHexagramLines(hexagram: Hexagram): boolean[] {
  const [upper, lower] = getTrigrams(hexagram)
  return [lower, upper].flatMap(getTrigramLines)
}

/** Finds a hexagram by its six lines, from the bottom up, `true` for an unbroken line. */
export const findHexagram = (lines: readonly boolean[]): Hexagram =>
  HEXAGRAMS.find((hexagram) => getHexagramLines(hexagram).every((line, index) => line === lines[index]))!
