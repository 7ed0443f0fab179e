/*
 * Derives the numerology of a birthday by adding up digits. Life, birthday and innate number are
 * each reduced to one digit, then counted together with the digits of the date, and the resulting
 * grid decides which lines are complete. The profiles at the end are keyed by the same range of 1
 * to 9.
 */
import { NUMEROLOGY_LINES } from '@/services/prompts/numerology'
import { parseDateKey } from '@/utils/days'
import { countOccurrences } from '@/utils/lists'
import { sum } from '@/utils/numbers'

export type NumerologyResult = {
  /** From 1 to 9, like `birthdayNumber` and `innateNumber`. */
  lifeNumber: number
  /** The digit sums of year, month and day. */
  talentNumbers: [year: number, month: number, day: number]
  /**
   * The day of the month, reduced to one digit: 31 becomes 4.
   */
  birthdayNumber: number
  innateNumber: number
  /** How often each digit occurs in the grid; missing digits have no entry. */
  counts: ReadonlyMap<number, number>
  /** Names of the lines whose digits all occur. */
  lines: string[]
}

/**
 * Expects digits only: a hyphen would become `NaN` and spoil every sum, so callers strip the
 * hyphens from a date key first.
 */
const toDigits = (text: string | number) => [...String(text)].map(Number)
const sumDigits = (text: string | number) => sum(toDigits(text))
/**
 * Repeats until one digit is left: 1999-01-09 has the digit sum 38, which becomes 11 and then 2.
 */
const reduceToDigit = (number: number): number => (number > 9 ? reduceToDigit(sumDigits(number)) : number)

/** `undefined` if the birthday is missing or invalid. */
export function computeNumerology(birthday: string): NumerologyResult | undefined {
  const birth = parseDateKey(birthday)
  if (!birth) return undefined
  const { year, month, day } = birth
  const lifeNumber = reduceToDigit(sumDigits(birthday.replaceAll('-', '')))
  const birthdayNumber = reduceToDigit(day)
  // Adds the numbers themselves, not their digits, and only the last two digits of the year:
  // 1990-05-01 gives 90 + 5 + 1 = 96, then 15, then 6.
  const innateNumber = reduceToDigit((year % 100) + month + day)

  // Zeros have no place in the grid.
  const digits = toDigits(birthday.replaceAll('-', '')).filter((digit) => digit > 0)
  // The three derived numbers can fill gaps: 1990-05-01 has the digits 1, 9, 9, 5, 1, and 7, 1 and
  // 6 are added.
  const counts = countOccurrences([...digits, lifeNumber, birthdayNumber, innateNumber])
  return {
    lifeNumber,
    talentNumbers: [sumDigits(year), sumDigits(month), sumDigits(day)],
    birthdayNumber,
    innateNumber,
    counts,
    lines: NUMEROLOGY_LINES.filter((line) => line.digits.every((digit) => counts.has(digit))).map(({ name }) => name),
  }
}

type LifeNumberProfile = { title: string; keywords: readonly [string, string, string]; desc: string }

export const LIFE_NUMBER_PROFILES: Readonly<Record<number, LifeNumberProfile>> = {
  1: {
    title: '开创型领袖',
    keywords: ['独立', '自信', '开创'],
    desc: '敢为人先的开路者，主意拿得定，也担得起后果。',
  },
  2: {
    title: '和谐合伙人',
    keywords: ['合作', '敏感', '温和'],
    desc: '懂得倾听的同行者，擅长在分歧之间找到默契。',
  },
  3: {
    title: '创意表达者',
    keywords: ['才华', '乐观', '社交'],
    desc: '灵感充沛的讲述者，能把平常日子说得有声有色。',
  },
  4: {
    title: '务实守护者',
    keywords: ['稳重', '秩序', '责任'],
    desc: '一砖一瓦的建造者，按部就班，让承诺落到实处。',
  },
  5: {
    title: '多面探索者',
    keywords: ['自由', '变幻', '智慧'],
    desc: '闲不住的探路人，在变化里学得最快，也最自在。',
  },
  6: {
    title: '奉献疗愈者',
    keywords: ['大爱', '责任', '完美'],
    desc: '温暖周到的照料者，先顾好自己，爱才更长久。',
  },
  7: {
    title: '深邃思想家',
    keywords: ['内省', '真理', '孤独'],
    desc: '真理的探寻者，喜欢独处思索，直觉与逻辑并重。',
  },
  8: {
    title: '丰盛成就者',
    keywords: ['权力', '务实', '因果'],
    desc: '目光长远的经营者，明白每一分收获都有来处。',
  },
  9: {
    title: '人文主义者',
    keywords: ['奉献', '服务', '智慧'],
    desc: '胸怀宽广的过来人，愿意把所学用在他人身上。',
  },
}
