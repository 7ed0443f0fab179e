import { roundTo, sum } from '@/utils/numbers'

export const sumAmounts = (transactions: readonly { amount: number }[]) =>
  roundTo(sum(transactions.map(({ amount }) => amount)), 2)

/** The highest sum first. */
export const sumByCategory = (transactions: readonly { amount: number; category: string }[]) =>
  [...new Set(transactions.map(({ category }) => category))]
    .map((category) => ({ category, sum: sumAmounts(transactions.filter((each) => each.category === category)) }))
    .sort((a, b) => b.sum - a.sum)
