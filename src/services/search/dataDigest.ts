import { readText } from '@/platform/keyValueStore'
import { parseJson } from '@/platform/storedValue'
import { formatClock, MINUTE_MS } from '@/utils/days'
import type { KnownPerson } from '../profile/samplePerson'
import type { UserProfile } from '../profile/userProfile'
import { getSecondaryType } from '../wellness/constitutionScores'
import { describeConstitution } from '../wellness/constitutions'
import { summarizeForPrompt } from './searchText'

/** What an answer to any question may need to know of the person. */
export type SearchDataDigest = {
  /** The local time with its offset. */
  now: string
  profile: Record<string, unknown>
  /** What features keep, by its storage key. */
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

/** These lists grow at their end, while the newest records are to be read. */
const OLDEST_FIRST = new Set(['solvane_goals_v1', 'solvane_focus_tasks_v1', 'solvane_sleep_records'])

const isGiven = ([, value]: [string, unknown]) => value !== undefined && value !== null
/** An empty text and an age of 0 stand for what nobody has told. */
const isKnown = ([, value]: [string, unknown]) => Boolean(value)

export function buildSearchDataDigest(person: KnownPerson, now = new Date()): SearchDataDigest {
  const secondaryBodyType = getSecondaryType(person)
  const known = {
    ...person,
    bodyType: describeConstitution(person.bodyType),
    secondaryBodyType: describeConstitution(secondaryBodyType),
  }
  const facts = PROFILE_FIELDS.map((field): [string, unknown] => [field, summarizeForPrompt(known[field])])
  const kept = STORAGE_KEYS.map((key): [string, unknown] => [key, summarizeForPrompt(readKept(key, secondaryBodyType))])
  return {
    now: formatLocalTime(now),
    profile: Object.fromEntries(facts.filter(isKnown)),
    storage: Object.fromEntries(kept.filter(isGiven)),
  }
}

function readKept(key: string, secondaryBodyType: string | undefined): unknown {
  const value = parseJson(readText(key))
  if (Array.isArray(value) && OLDEST_FIRST.has(key)) return value.toReversed()
  // The second constitution is told here, too, only where the profile has one to tell.
  const isEmptySecond = key === 'body_constitution_data' && !secondaryBodyType
  return isEmptySecond && value ? { ...value, secondaryType: undefined } : value
}

/** 2026-12-23T07:00:00+08:00 */
function formatLocalTime(date: Date): string {
  const offset = -date.getTimezoneOffset()
  const local = new Date(date.getTime() + offset * MINUTE_MS).toISOString().slice(0, 19)
  const [hours, minutes] = [Math.floor(Math.abs(offset) / 60), Math.abs(offset) % 60]
  return `${local}${offset < 0 ? '-' : '+'}${formatClock(hours, minutes)}`
}
