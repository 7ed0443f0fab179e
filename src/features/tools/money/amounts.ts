import { finite, number, pipe } from 'valibot'

/** In yuan. */
export const Amount = pipe(number(), finite())

export const formatMoney = (amount: number) => `¥${amount.toLocaleString()}`
