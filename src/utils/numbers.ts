export const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value))

/** Rounds and clamps a number; returns `fallback` for any other value. */
export const clampWhole = <Fallback>(value: unknown, [low, high]: [number, number], fallback: Fallback) =>
  typeof value === 'number' && Number.isFinite(value) ? clamp(Math.round(value), low, high) : fallback

/** The remainder that is never negative: `mod(-1, 12)` is 11. */
export const mod = (value: number, divisor: number) => ((value % divisor) + divisor) % divisor

/** Rounds to a number of decimals, halves up. */
export const roundTo = (value: number, decimals: number) => Math.round(value * 10 ** decimals) / 10 ** decimals

/** 5 becomes "05". */
export const twoDigits = (value: number) => String(value).padStart(2, '0')

/** 5 becomes "+5". */
export const formatSigned = (value: number) => (value > 0 ? `+${value}` : String(value))

export const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0)

/** The arithmetic mean; `NaN` for an empty list. */
export const mean = (values: readonly number[]) => sum(values) / values.length

const DECIMAL = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i
/** "1,200" is ambiguous and rejected; "12,5" has a decimal comma, and "1,234.5" a thousands separator. */
const DECIMAL_COMMA = /,(?=\d{1,2}$)/
const GROUPED_THOUSANDS = /^[+-]?\d{1,3}(,\d{3})+\.\d*$/

/**
 * Parses a decimal number, which may have spaces around it; `undefined` for any other text. Accepts the full-width
 * digits of Chinese keyboards, and the decimal comma that number keys have in many countries.
 */
export function parseNumber(text: string): number | undefined {
  const trimmed = text.normalize('NFKC').trim()
  const plain = GROUPED_THOUSANDS.test(trimmed) ? trimmed.replaceAll(',', '') : trimmed.replace(DECIMAL_COMMA, '.')
  const value = DECIMAL.test(plain) ? Number(plain) : Number.NaN
  return Number.isFinite(value) ? value : undefined
}

/** A thousands separator: a comma before three digits, or a point if a decimal comma follows, as in "1.298,00". */
const THOUSANDS_MARK = /,(?=\d{3}(?!\d))|\.(?=\d{3}(\.\d{3})*,\d{1,2}(?!\d))/g

const plainPrice = (text: string) =>
  text
    .normalize('NFKC')
    .replace(/^\s*(?:RMB|CNY|CN|人民币)?\s*\p{Sc}?\s*/iu, '')
    .replace(THOUSANDS_MARK, '')

/** Parses a text that is only a price, such as "￥1,298.00"; else returns `undefined`. */
export const readWholePrice = (text: string) => parseNumber(plainPrice(text))

/** Parses a price, and ignores any text after it, as in "298元". */
export function readPriceText(text: string): number | undefined {
  const price = readWholePrice(text) ?? Number.parseFloat(plainPrice(text).replace(/,(?=\d{1,2}(?!\d))/, '.'))
  return Number.isFinite(price) ? price : undefined
}
