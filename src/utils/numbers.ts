export const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value))

/** A whole number within its limits; the other value for what is no number. */
export const clampWhole = <Otherwise>(value: unknown, [low, high]: [number, number], otherwise: Otherwise) =>
  typeof value === 'number' && Number.isFinite(value) ? clamp(Math.round(value), low, high) : otherwise

/** The remainder that is never negative: `mod(-1, 12)` is 11. */
export const mod = (value: number, divisor: number) => ((value % divisor) + divisor) % divisor

/** Rounds to a number of decimals, halves up. */
export const roundTo = (value: number, decimals: number) => Math.round(value * 10 ** decimals) / 10 ** decimals

/** As clocks and dates write it: 05. */
export const twoDigits = (value: number) => String(value).padStart(2, '0')

export const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0)

/** The arithmetic mean; not a number for an empty list. */
export const mean = (values: readonly number[]) => sum(values) / values.length

const DECIMAL = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i
/** With three digits behind it, a comma may stand between thousands; a point behind it shows that it does. */
const DECIMAL_COMMA = /,(?=\d{1,2}$)/
const GROUPED_THOUSANDS = /^[+-]?\d{1,3}(,\d{3})+\.\d*$/

/**
 * Reads a text that is, as a whole, a decimal number, also in the wide digits of a Chinese keyboard and with the comma
 * that the number keys of many countries have in place of the point. Blanks around it don't count, and an empty text is
 * no number.
 */
export function parseNumber(text: string): number | undefined {
  const trimmed = text.normalize('NFKC').trim()
  const plain = GROUPED_THOUSANDS.test(trimmed) ? trimmed.replaceAll(',', '') : trimmed.replace(DECIMAL_COMMA, '.')
  const value = DECIMAL.test(plain) ? Number(plain) : Number.NaN
  return Number.isFinite(value) ? value : undefined
}

/** A comma before three digits; also a point, where a comma stands for the decimal point. */
const THOUSANDS_MARK = /,(?=\d{3}(?!\d))|\.(?=\d{3}(\.\d{3})*,\d{1,2}(?!\d))/g

const plainPrice = (text: string) =>
  text
    .normalize('NFKC')
    .replace(/^\s*(?:RMB|CNY|CN|人民币)?\s*\p{Sc}?\s*/iu, '')
    .replace(THOUSANDS_MARK, '')

/** Reads a text that is, as a whole, a price as tables write it, such as "￥1,298.00". */
export const readWholePrice = (text: string) => parseNumber(plainPrice(text))

/** The same, up to the first character that belongs to no number. */
export function readPriceText(text: string): number | undefined {
  const price = readWholePrice(text) ?? Number.parseFloat(plainPrice(text))
  return Number.isFinite(price) ? price : undefined
}
