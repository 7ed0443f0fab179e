import {
  fallback,
  finite,
  type InferOutput,
  number,
  object,
  optional,
  parse,
  picklist,
  pipe,
  record,
  string,
  transform,
  trim,
  unknown,
} from 'valibot'
import { DateKey, saveRecord, storedList, storedValue } from '@/platform/storedValue'
import { NonEmptyText, texts } from '@/services/prompts/answerFields'
import type { Tint } from '@/ui/tint'
import { getDateKeyRange } from '@/utils/days'
import { createId } from '@/utils/ids'
import { clamp, mean } from '@/utils/numbers'

// --- the review of a day --------------------------------------------------------------------------------------------

export const MOODS = [
  { value: 'great', label: '太棒了' },
  { value: 'neutral', label: '平淡' },
  { value: 'tired', label: '疲惫' },
] as const
type ReflectMood = (typeof MOODS)[number]['value']

export const getReflectMoodLabel = (mood: ReflectMood) => MOODS.find(({ value }) => value === mood)!.label

export const MOOD_TINTS: Record<ReflectMood, Tint> = { great: 'jade', neutral: 'ochre', tired: 'cinnabar' }

/** Reviews store the ids. */
export const REFLECT_BIAS_TAGS = [
  { id: 'emotion_bias', label: '情绪偏差' },
  { id: 'ego_bias', label: '自我偏差' },
  { id: 'social_bias', label: '社会偏差' },
  { id: 'inertia_bias', label: '惯性偏差' },
]

/** Reviews store these texts themselves. */
export const REFLECT_REASON_TAGS =
  '情绪冲动 惯性偏差 社交压力 自我防御 环境干扰 意志力波动 任务过重 低能量 拖延 信息过载 睡眠不足 身体不适 沟通失误 目标不清 优先级混乱'.split(
    ' ',
  )

export const REFLECT_DIMENSIONS = [
  { key: 'learning', label: '学习' },
  { key: 'health', label: '健康' },
  { key: 'career', label: '事业' },
  { key: 'social', label: '社交' },
] as const

export const MAX_SCORE = 5
const MIDDLE_SCORE = 3
const toScore = (value: number) => clamp(Math.round(value), 1, MAX_SCORE)
const Score = fallback(pipe(unknown(), transform(Number), number(), finite(), transform(toScore)), MIDDLE_SCORE)
const ScoresSchema = object({ learning: Score, health: Score, career: Score, social: Score })

const MAX_TAGS = 20
const TypedText = fallback(string(), '')
const REVIEW_FIELDS = {
  mood: fallback(picklist(MOODS.map(({ value }) => value)), 'neutral'),
  wins: TypedText,
  gap: TypedText,
  next: TypedText,
  biasTags: texts(MAX_TAGS),
  reasonTags: texts(MAX_TAGS),
  dimensionScores: fallback(ScoresSchema, () => parse(ScoresSchema, {})),
  aiSummary: fallback(optional(NonEmptyText), undefined),
}
const ReviewSchema = object(REVIEW_FIELDS)
/** The user's input for one day. */
export type Review = InferOutput<typeof ReviewSchema>

const EntrySchema = pipe(
  object({
    id: fallback(string(), () => createId()),
    dateKey: pipe(string(), trim(), DateKey),
    ...REVIEW_FIELDS,
    createdAt: fallback(string(), () => new Date().toISOString()),
    updatedAt: fallback(optional(string()), undefined),
  }),
  transform((entry) => ({ ...entry, updatedAt: entry.updatedAt ?? entry.createdAt })),
)
export type ReflectEntry = InferOutput<typeof EntrySchema>

// --- the diary ------------------------------------------------------------------------------------------------------

/** At most one per day. */
export const reflectEntries = storedList('solvane_goal_reflect_v1', EntrySchema)

/** Unsaved reviews by date key, kept when the screen closes and after a restart. */
export const unsavedReviews = storedValue<Record<string, Review>>(
  'solvane_goal_reflect_unsaved_v1',
  record(string(), ReviewSchema),
  () => ({}),
)

const findEntry = (entries: readonly ReflectEntry[], dateKey: string) =>
  entries.find((entry) => entry.dateKey === dateKey)
const getSavedReview = (entries: readonly ReflectEntry[], dateKey: string): Review =>
  parse(ReviewSchema, findEntry(entries, dateKey) ?? {})

/** The unsaved review of a day, or else the saved one, or an empty one. */
export const getReview = (
  entries: readonly ReflectEntry[],
  unsaved: Readonly<Record<string, Review>>,
  dateKey: string,
): Review => unsaved[dateKey] ?? getSavedReview(entries, dateKey)

/** `getReview` with the stored entries and unsaved reviews, for code that doesn't subscribe to them. */
export const readReview = (dateKey: string) => getReview(reflectEntries.read(), unsavedReviews.read(), dateKey)

/** Changes a day's review. It counts as unsaved while it differs from the stored one, or from an empty one. */
export function editReview(dateKey: string, change: Partial<Review>) {
  // Parsed, so that both reviews have the same order of fields, and can be compared as JSON.
  const review = parse(ReviewSchema, { ...readReview(dateKey), ...change })
  const isSaved = JSON.stringify(review) === JSON.stringify(getSavedReview(reflectEntries.read(), dateKey))
  if (isSaved) discardUnsaved(dateKey)
  else void unsavedReviews.change((reviews) => ({ ...reviews, [dateKey]: review }))
}

export function discardUnsaved(dateKey: string) {
  if (dateKey in unsavedReviews.read()) void unsavedReviews.change(({ [dateKey]: _, ...others }) => others)
}

/** Resolves to `false` if saving fails. */
export async function saveReview(dateKey: string): Promise<boolean> {
  const now = new Date().toISOString()
  const { id = createId(), createdAt = now } = findEntry(reflectEntries.read(), dateKey) ?? {}
  const entry = { id, dateKey, ...readReview(dateKey), createdAt, updatedAt: now }
  const isSaved = await saveRecord(reflectEntries, entry, 'last')
  // Compares again, as text typed meanwhile must stay unsaved.
  if (isSaved) editReview(dateKey, {})
  return isSaved
}

// --- the last seven days --------------------------------------------------------------------------------------------

/** The seven days that end with the given one, not a calendar week. */
export const getWeekDateKeys = (dateKey: string) => getDateKeyRange(dateKey, 7)

export const getWeekEntries = (entries: readonly ReflectEntry[], dateKey: string) =>
  getWeekDateKeys(dateKey).flatMap((day) => findEntry(entries, day) ?? [])

/** Average scores, rounded to whole ones from 1 to 5. Without entries, all are 1. */
export const averageReflectScores = (entries: readonly ReflectEntry[]) =>
  REFLECT_DIMENSIONS.map(({ key, label }) => ({
    label,
    value: entries.length > 0 ? toScore(mean(entries.map(({ dimensionScores }) => dimensionScores[key]))) : 1,
  }))

// --- the GRAI template ----------------------------------------------------------------------------------------------

type Texts = Pick<Review, 'wins' | 'gap' | 'next'>

const HEADINGS: Texts = { wins: '【G】今天原本打算做：', gap: '【R】实际做到了：', next: '【I】今天学到的规律：' }

/**
 * Adds the headings goal, result and insight where they are missing; if all three texts are empty, also those for the
 * analysis and for an improvement.
 */
export function applyGraiTemplate({ wins, gap, next }: Texts): Texts {
  if (!wins && !gap && !next) {
    return {
      wins: `${HEADINGS.wins}\n`,
      gap: `${HEADINGS.gap}\n\n【A】没做到的原因：\n`,
      next: `${HEADINGS.next}\n\n明天一个小改进：\n`,
    }
  }
  // A heading is recognized by its first three characters, such as 【G】.
  const addHeading = (text: string, heading: string) =>
    text.includes(heading.slice(0, 3)) ? text : `${heading}\n${text}`
  return {
    wins: addHeading(wins, HEADINGS.wins),
    gap: addHeading(gap, HEADINGS.gap),
    next: addHeading(next, HEADINGS.next),
  }
}
