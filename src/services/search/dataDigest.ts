import { readText } from '@/platform/keyValueStore'
import { parseJson } from '@/platform/storedValue'
import { formatClock, MINUTE_MS } from '@/utils/days'
import type { KnownPerson } from '../profile/samplePerson'
import type { UserProfile } from '../profile/userProfile'
import { getSecondaryType } from '../wellness/constitutionScores'
import { describeConstitution } from '../wellness/constitutions'

/** The user's data for the prompt of the AI search. */
export type SearchDataDigest = {
  /** The local time with its UTC offset. */
  now: string
  profile: Record<string, unknown>
  /** Stored data of features, by storage key. */
  storage: Record<string, unknown>
}

const PROFILE_FIELDS = [
  'nickname',
  'gender',
  'age',
  'zodiac',
  'chineseZodiac',
  'mbti',
  'lunarDate',
  'bodyType',
  'secondaryBodyType',
  'temperament',
  'enneagram',
  'bigFive',
  'totemGuardian',
  'chakraOverallScore',
  'chakraStatus',
  'homeQuickActions',
] as const satisfies (keyof UserProfile)[]

/** Repeated here, as most of these keys belong to features, which this folder can't import. */
const STORAGE_KEYS = [
  'user_body_metrics',
  'body_constitution_data',
  'solvane_todo_list',
  'habit-tracker-data',
  'solvane_goals_v1',
  'solvane_focus_settings_v1',
  'solvane_focus_state_v1',
  'solvane_focus_tasks_v1',
  'solvane_focus_task_selected_v1',
  'solvane_sleep_config',
  'solvane_sleep_records',
  'financeTransactions',
  'financeMonthlyIncome',
  'financeAnnualIncome',
  'financeCutoffLine',
]

/** Lists with the newest record last. They are reversed, as the prompt contains only the first records of a list. */
const OLDEST_FIRST = new Set(['solvane_goals_v1', 'solvane_focus_tasks_v1', 'solvane_sleep_records'])

const MAX_ITEMS = 6
const MAX_KEYS = 24

const isPresent = ([, value]: [string, unknown]) => value !== undefined && value !== null
/** An empty text or an age of 0 means that the fact is unknown. */
const isKnown = ([, value]: [string, unknown]) => Boolean(value)

export function buildSearchDataDigest(person: KnownPerson, now = new Date()): SearchDataDigest {
  const secondaryBodyType = getSecondaryType(person)
  const known = {
    ...person,
    bodyType: describeConstitution(person.bodyType),
    secondaryBodyType: describeConstitution(secondaryBodyType),
  }
  const facts = PROFILE_FIELDS.map((field): [string, unknown] => [field, summarizeForPrompt(known[field])])
  const stored = STORAGE_KEYS.map((key): [string, unknown] => [
    key,
    summarizeForPrompt(readStored(key, secondaryBodyType)),
  ])
  return {
    now: formatLocalTime(now),
    profile: Object.fromEntries(facts.filter(isKnown)),
    storage: Object.fromEntries(stored.filter(isPresent)),
  }
}

function readStored(key: string, secondaryBodyType: string | undefined): unknown {
  const value = parseJson(readText(key))
  if (Array.isArray(value) && OLDEST_FIRST.has(key)) return value.toReversed()
  // The record always has a second constitution. `getSecondaryType` returned `undefined` if that one has no points.
  const omitsSecondaryType = key === 'body_constitution_data' && !secondaryBodyType
  return omitsSecondaryType && value ? { ...value, secondaryType: undefined } : value
}

/** For prompts: replaces a list by its length and first items, and shortens a large object. Nested values stay. */
export function summarizeForPrompt(value: unknown): unknown {
  if (Array.isArray(value)) return { _type: 'array', length: value.length, sample: value.slice(0, MAX_ITEMS) }
  if (typeof value !== 'object' || value === null) return value
  const entries = Object.entries(value)
  if (entries.length <= MAX_KEYS) return value
  return { ...Object.fromEntries(entries.slice(0, MAX_KEYS)), _moreKeys: entries.length - MAX_KEYS }
}

/** 2026-12-23T07:00:00+08:00 */
function formatLocalTime(date: Date): string {
  // Positive east of Greenwich, unlike the value of `getTimezoneOffset`.
  const offsetMinutes = -date.getTimezoneOffset()
  const local = new Date(date.getTime() + offsetMinutes * MINUTE_MS).toISOString().slice(0, 19)
  const sign = offsetMinutes < 0 ? '-' : '+'
  const distance = Math.abs(offsetMinutes)
  return `${local}${sign}${formatClock(Math.floor(distance / 60), distance % 60)}`
}
