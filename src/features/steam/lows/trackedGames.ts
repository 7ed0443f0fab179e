/** The games whose lowest prices the user tracks, and statistics of their discounts. */

import {
  boolean,
  fallback,
  type InferOutput,
  nullable,
  number,
  object,
  optional,
  pipe,
  record,
  string,
  transform,
} from 'valibot'
import { DAY_MS, formatDay, getDateKey, parseWrittenDay } from '@/utils/days'
import { clamp, mean, roundTo } from '@/utils/numbers'

// --- days ---------------------------------------------------------------------------------------------------------

const MIDNIGHT_UTC = /^(.+)T00:00:00\.000Z$/
const ISO_TIME = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}/

/** Days are stored as midnight in UTC, but mean the same calendar day in every time zone. */
export const toStoredDay = (dateKey: string) => `${dateKey}T00:00:00.000Z`

/** Converts a day, or a time in ISO 8601, to the stored form. */
export function toIsoOrNull(text: string | null | undefined): string | null {
  const day = parseWrittenDay(text ?? '')
  if (day) return toStoredDay(formatDay(day))
  if (!text || !ISO_TIME.test(text)) return null
  const time = Date.parse(text)
  return Number.isNaN(time) ? null : new Date(time).toISOString()
}

/** Such as 2024-01-05; an empty string if there is no valid date. */
export function toDateFieldValue(date: string | null | undefined): string {
  const stored = toIsoOrNull(date)
  return stored ? (MIDNIGHT_UTC.exec(stored)?.[1] ?? getDateKey(new Date(stored))) : ''
}

export const formatDayOrDash = (date: string | null | undefined) => toDateFieldValue(date) || '-'

/**
 * Whole days between two stored dates; 0 if the second is earlier, or one is missing. Milliseconds can be divided here,
 * as the dates are in UTC, where every day has 24 hours.
 */
export function daysBetween(start: string | null | undefined, end: string | null | undefined): number {
  const days = Math.floor((Date.parse(end ?? '') - Date.parse(start ?? '')) / DAY_MS)
  return Math.max(0, days || 0)
}

// --- records ------------------------------------------------------------------------------------------------------

export const GamePublisherSchema = object({ id: string(), name: string() })
export type GamePublisher = InferOutput<typeof GamePublisherSchema>

export const asPublisherOptions = (publishers: readonly GamePublisher[]) =>
  publishers.map(({ id, name }) => ({ value: id, label: name }))

/** The day on which each discount rate was first reached. */
export type DiscountHistory = Record<string, string>

const StoredDay = fallback(
  pipe(
    string(),
    transform((text) => toIsoOrNull(text)),
  ),
  null,
)
const StoredHistory = pipe(
  record(string(), StoredDay),
  transform(
    (days): DiscountHistory =>
      Object.fromEntries(Object.entries(days).flatMap(([rate, day]) => (day ? [[rate, day]] : []))),
  ),
)
const Flag = fallback(boolean(), false)

export const STANDARD_VERSION = '标准版'

export const TrackedGameSchema = object({
  id: string(),
  publisherId: string(),
  name: string(),
  version: fallback(string(), STANDARD_VERSION),
  releaseDate: pipe(
    StoredDay,
    transform((day) => day ?? ''),
  ),
  originalPrice: fallback(number(), 0),
  /** The day on which the game was added to the user's library, and the price paid. */
  entryDate: StoredDay,
  entryPrice: fallback(nullable(number()), null),
  isInLibrary: Flag,
  isFamilyShared: Flag,
  isCharityBundle: Flag,
  bundleEntryDate: StoredDay,
  /** The rate of the latest discount, such as -50%. */
  discountRate: fallback(nullable(string()), null),
  firstDiscountDate: StoredDay,
  discountHistory: fallback(optional(StoredHistory), undefined),
})
export type TrackedGame = InferOutput<typeof TrackedGameSchema>

export const isOwned = ({ isInLibrary, isFamilyShared }: TrackedGame) => isInLibrary || isFamilyShared

/** `undefined` for an empty history, so that the record has no such field. */
export const undefinedIfEmpty = (history: DiscountHistory) => (Object.keys(history).length > 0 ? history : undefined)

// --- rates and versions -------------------------------------------------------------------------------------------

export const DISCOUNT_RATE_OPTIONS: readonly string[] = ['-20%', '-30%', '-50%', '-60%', '-70%']
export const GAME_VERSION_OPTIONS: readonly string[] = [
  STANDARD_VERSION,
  '豪华版',
  '终极版',
  '典藏版',
  '限定版',
  '重制版',
  '合集',
  'DLC',
]

/** Recognises dates among the versions: they come from CSV files with shifted columns. */
export const DATE_TEXT_PATTERN = /^\d{4}-\d{2}-\d{2}$/

/** 折 follows the share to pay: in tenths (3折 is 30 %) or, above 10, in percent (75折). */
const SHARE_TO_PAY = /^.*?(\d+\.?\d*)\s*折.*$/

/** Converts the share to pay to the discount in percent. */
function toDiscount(_match: string, writtenShare: string): string {
  const share = Number(writtenShare)
  return String(roundTo(100 - (share > 10 ? share : share * 10), 1))
}

/**
 * Converts an entered rate, such as 45, 45% or 5.5折, to the form -45%. Also accepts a text without a number, which
 * doesn't change the price.
 */
export function normalizeDiscountRate(text: string): string {
  const rate = text.normalize('NFKC').trim().replace(SHARE_TO_PAY, toDiscount)
  if (!rate) return ''
  const sign = rate.startsWith('-') ? '' : '-'
  const unit = rate.endsWith('%') ? '' : '%'
  return sign + rate + unit
}

/** The sort key of a rate: its digits as one number, 125 for -12.5%. `readPercent` returns the discount itself. */
export const parseDiscountPercent = (rate: string) => Number(rate.replace(/[^0-9]/g, ''))

export const listRates = (custom: readonly string[]) =>
  [...new Set([...DISCOUNT_RATE_OPTIONS, ...custom])].sort((a, b) => parseDiscountPercent(a) - parseDiscountPercent(b))

export const listVersions = (custom: readonly string[]) => [...new Set([...GAME_VERSION_OPTIONS, ...custom])]

// --- prices and statistics ----------------------------------------------------------------------------------------

/** The discount in percent: 30 for -30%. */
const readPercent = (rate: string) => clamp(Number(/\d+(\.\d+)?/.exec(rate)?.[0] ?? 0), 0, 100)

export const getPriceAt = ({ originalPrice }: TrackedGame, rate: string) =>
  applyDiscount(originalPrice, readPercent(rate))

const applyDiscount = (price: number, percent: number) => (price * (100 - percent)) / 100

/** The discounts of a game, sorted by day. */
export const getDiscounts = ({ discountHistory = {} }: TrackedGame) =>
  Object.entries(discountHistory)
    .map(([rate, day]) => ({ rate, day }))
    .sort((a, b) => Date.parse(a.day) - Date.parse(b.day))

/** The highest discount with its day. Without any, 0 with the day of purchase or release. */
export function getDeepestDiscount(game: TrackedGame): { percent: number; date: string | null } {
  const discounts = getDiscounts(game)
  const percent = Math.max(0, ...discounts.map(({ rate }) => readPercent(rate)))
  const first = discounts.find(({ rate }) => readPercent(rate) === percent)
  return { percent, date: first?.day ?? (game.entryDate || game.releaseDate || null) }
}

export const getLowestPrice = (game: TrackedGame) => applyDiscount(game.originalPrice, getDeepestDiscount(game).percent)

/** Rounds an amount. `toPrecision` first removes binary fraction errors, which would round some halves down. */
export const formatAmount = (amount: number, decimals = 0) =>
  roundTo(Number(amount.toPrecision(12)), decimals).toFixed(decimals)

/** The average number of days from the release to a discount rate; 0 if no game has had it. */
export function getAverageDays(games: readonly TrackedGame[], rate: string): number {
  const days = games.flatMap(({ releaseDate, discountHistory }) => {
    const day = discountHistory?.[rate]
    return day ? [daysBetween(releaseDate, day)] : []
  })
  return Math.round(mean(days) || 0)
}

/** The days from release to first discount of each game, fewest first. */
export const getFirstDiscountDays = (games: readonly TrackedGame[]) =>
  games
    .filter(({ releaseDate, firstDiscountDate }) => releaseDate && firstDiscountDate)
    .map(({ id, name, releaseDate, firstDiscountDate }) => ({
      id,
      name,
      days: daysBetween(releaseDate, firstDiscountDate),
    }))
    .sort((a, b) => a.days - b.days)
