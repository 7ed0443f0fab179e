import { array, boolean, type InferOutput, integer, maxValue, minValue, number, object, pipe, string } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { type BirthInput, getSolarTime, readBirthInput } from '@/services/profile/birthInput'
import type { UserProfile } from '@/services/profile/userProfile'
import { clamp, parseNumber } from '@/utils/numbers'
import { computeTiebanResults } from './selection'

/** The first and the last full year that a `Date` can represent. */
const FIRST_YEAR = -271_820
const LAST_YEAR = 275_759

const integerBetween = (low: number, high: number) => pipe(number(), integer(), minValue(low), maxValue(high))

const TiebanReadingSchema = object({
  /** The time when it was created, in milliseconds. */
  id: number(),
  timestamp: string(),
  /** The birth as the user entered it, not yet its eight characters (八字). */
  bazi: object({
    year: integerBetween(FIRST_YEAR, LAST_YEAR),
    month: integerBetween(1, 12),
    day: integerBetween(1, 31),
    hour: integerBetween(0, 23),
    minute: integerBetween(0, 59),
    longitude: pipe(number(), minValue(-180), maxValue(180)),
    useTrueSolarTime: boolean(),
  }),
  results: array(object({ clauseNumber: string(), poem: string(), interpretation: string() })),
})
export type TiebanReading = InferOutput<typeof TiebanReadingSchema>

const TIEBAN_HISTORY_KEY = 'solvane_tiebanshenshu_history_v2'
const TIEBAN_HISTORY_LIMIT = 20

export const tiebanHistory = storedList(TIEBAN_HISTORY_KEY, TiebanReadingSchema, { limit: TIEBAN_HISTORY_LIMIT })

const DEFAULT_YEAR = 1990
const DEFAULT_BIRTHDAY = `${DEFAULT_YEAR}-01-01`

export const getBirthInput = (profile: UserProfile): BirthInput =>
  readBirthInput(profile) ?? readBirthInput({ ...profile, birthday: DEFAULT_BIRTHDAY })!

/** Parses a year; invalid input, and the year 0, become 1990. */
export function readYearField(text: string) {
  const year = Math.trunc(parseNumber(text) ?? 0)
  return year && year === clamp(year, FIRST_YEAR, LAST_YEAR) ? year : DEFAULT_YEAR
}

/** Parses a month or a day; invalid input becomes 1, and too large numbers become `max`. */
export const readDateField = (text: string, max: number) => clamp(Math.trunc(parseNumber(text) ?? 1), 1, max)

/** Computes the ten clauses of a birth and saves them in the history. */
export function addTiebanReading(input: BirthInput): TiebanReading {
  const now = new Date()
  const reading = {
    id: now.getTime(),
    timestamp: now.toLocaleString('zh-CN', { hourCycle: 'h23' }),
    bazi: input,
    results: computeTiebanResults(getSolarTime(input) ?? input),
  }
  void tiebanHistory.add(reading)
  return reading
}
