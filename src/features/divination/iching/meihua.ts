import { TRIGRAMS, type Trigram } from '@/services/catalogue/hexagrams'

export type MeihuaCast = {
  upper: Trigram
  lower: Trigram
  /** The moving line, from 1 to 6. */
  changingYao: number
}

/** Three numbers for a cast by time. Second 0 counts as 1, as numbers start at 1. */
export function getClockNumbers(now: Date): [number, number, number] {
  const day = now.getFullYear() + now.getMonth() + 1 + now.getDate()
  return [day, day + now.getHours() + now.getMinutes(), now.getSeconds() || 1]
}

/**
 * Parses positive integers, dropping decimals; `undefined` if one of them is missing or invalid. The form suggests 1 to
 * 100, but larger numbers work as well, as only their remainders count.
 */
export function parseNumbers(texts: readonly string[]): number[] | undefined {
  const numbers = texts.map((text) => Number.parseInt(text, 10))
  return numbers.every((number) => Number.isFinite(number) && number > 0) ? numbers : undefined
}

/** The numbers give the upper trigram, the lower one and the moving line, in this order. Missing ones count as 1. */
export const castMeihua = ([first = 1, second = 1, third = 1]: readonly number[]): MeihuaCast => ({
  upper: TRIGRAMS[(first - 1) % 8]!,
  lower: TRIGRAMS[(second - 1) % 8]!,
  changingYao: third % 6 || 6,
})

export const describeMeihua = ({ upper, lower, changingYao }: MeihuaCast) =>
  `卦象：上卦【${upper.name}(${upper.nature})】，下卦【${lower.name}(${lower.nature})】，动爻在第【${changingYao}】爻。`
