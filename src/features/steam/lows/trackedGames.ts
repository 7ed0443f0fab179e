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

/** The games whose lowest prices a person follows, and what their discounts tell. */

// --- days ---------------------------------------------------------------------------------------------------------

const MIDNIGHT_UTC = /^(.+)T00:00:00\.000Z$/
const MOMENT = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}/

/** A day is stored as its midnight in UTC, and means that day in every zone. */
export const toStoredDay = (dateKey: string) => `${dateKey}T00:00:00.000Z`

/** Reads a day, or an ISO 8601 moment, in the form in which it is stored. */
export function toIsoOrNull(text: string | null | undefined): string | null {
  const day = parseWrittenDay(text ?? '')
  if (day) return toStoredDay(formatDay(day))
  const moment = Date.parse(MOMENT.test(text ?? '') ? text! : '')
  return Number.isNaN(moment) ? null : new Date(moment).toISOString()
}

/** The stored date as a date field takes it. */
export function toDateFieldValue(date: string | null | undefined): string {
  const stored = toIsoOrNull(date)
  return stored ? (MIDNIGHT_UTC.exec(stored)?.[1] ?? getDateKey(new Date(stored))) : ''
}

export const formatDayOrDash = (date: string | null | undefined) => toDateFieldValue(date) || '-'

/** Whole days from one stored date to another; 0 when the second lies earlier, or one is missing. */
export function daysBetween(start: string | null | undefined, end: string | null | undefined): number {
  const days = Math.floor((Date.parse(end ?? '') - Date.parse(start ?? '')) / DAY_MS)
  return Math.max(0, days || 0)
}

// --- records ------------------------------------------------------------------------------------------------------

export const GamePublisherSchema = object({ id: string(), name: string() })
export type GamePublisher = InferOutput<typeof GamePublisherSchema>

export const asPublisherOptions = (publishers: readonly GamePublisher[]) =>
  publishers.map(({ id, name }) => ({ value: id, label: name }))

/** The day on which each rate was first seen. */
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
  entryDate: StoredDay,
  entryPrice: fallback(nullable(number()), null),
  isInLibrary: Flag,
  isFamilyShared: Flag,
  isCharityBundle: Flag,
  bundleEntryDate: StoredDay,
  discountRate: fallback(nullable(string()), null),
  firstDiscountDate: StoredDay,
  discountHistory: fallback(optional(StoredHistory), undefined),
})
export type TrackedGame = InferOutput<typeof TrackedGameSchema>

export const isOwned = ({ isInLibrary, isFamilyShared }: TrackedGame) => isInLibrary || isFamilyShared

/** An empty history is left out of the record. */
export const withoutEmpty = (history: DiscountHistory) => (Object.keys(history).length > 0 ? history : undefined)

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

/** A day is no version: it comes from a table whose columns have shifted. */
export const DATE_TEXT_PATTERN = /^\d{4}-\d{2}-\d{2}$/

export function normalizeDiscountRate(text: string): string {
  const rate = text
    .normalize('NFKC')
    .trim()
    // What is left to pay, in tenths or, above ten, in percent: 3折, 0.5折, 75折.
    .replace(/^.*?(\d+\.?\d*)\s*折.*$/, (_, left) => String(roundTo(100 - left * (left > 10 ? 1 : 10), 1)))
  return rate && `${rate.startsWith('-') ? '' : '-'}${rate}${rate.endsWith('%') ? '' : '%'}`
}

/** The digits of a rate as one whole number: the rates are in this order. */
export const parseDiscountPercent = (rate: string) => Number(rate.replace(/[^0-9]/g, ''))

export const listRates = (custom: readonly string[]) =>
  [...new Set([...DISCOUNT_RATE_OPTIONS, ...custom])].sort((a, b) => parseDiscountPercent(a) - parseDiscountPercent(b))

export const listVersions = (custom: readonly string[]) => [...new Set([...GAME_VERSION_OPTIONS, ...custom])]

// --- what follows from them ---------------------------------------------------------------------------------------

/** By how many percent a rate lowers the price. */
const readPercent = (rate: string) => clamp(Number(/\d+(\.\d+)?/.exec(rate)?.[0] ?? 0), 0, 100)

export const getPriceAt = ({ originalPrice }: TrackedGame, rate: string) => lower(originalPrice, readPercent(rate))

const lower = (price: number, percent: number) => (price * (100 - percent)) / 100

/** The discounts of a game, the first day first. */
export const getDiscounts = ({ discountHistory = {} }: TrackedGame) =>
  Object.entries(discountHistory)
    .map(([rate, day]) => ({ rate, day }))
    .sort((a, b) => Date.parse(a.day) - Date.parse(b.day))

/** The historical low, and the day on which it was first reached; without any discount the game's first day here. */
export function getDeepestDiscount(game: TrackedGame): { rate: number; date: string | null } {
  const discounts = getDiscounts(game)
  const rate = Math.max(0, ...discounts.map((discount) => readPercent(discount.rate)))
  const first = discounts.find((discount) => readPercent(discount.rate) === rate)
  return { rate, date: first?.day ?? (game.entryDate || game.releaseDate || null) }
}

export const getLowestPrice = (game: TrackedGame) => lower(game.originalPrice, getDeepestDiscount(game).rate)

/** An amount as it is shown. Binary fractions must not turn a half into less. */
export const formatAmount = (amount: number, decimals = 0) =>
  roundTo(Number(amount.toPrecision(12)), decimals).toFixed(decimals)

/** After how many days each rate came on average; 0 for a rate that no game had. */
export function getAverageDays(games: readonly TrackedGame[], rate: string): number {
  const days = games.flatMap(({ releaseDate, discountHistory }) => {
    const day = discountHistory?.[rate]
    return day ? [daysBetween(releaseDate, day)] : []
  })
  return Math.round(mean(days) || 0)
}

/** How long each game took to its first discount, the quickest first. */
export const getFirstDiscountDays = (games: readonly TrackedGame[]) =>
  games
    .filter(({ releaseDate, firstDiscountDate }) => releaseDate && firstDiscountDate)
    .map(({ id, name, releaseDate, firstDiscountDate }) => ({
      id,
      name,
      days: daysBetween(releaseDate, firstDiscountDate),
    }))
    .sort((a, b) => a.days - b.days)
