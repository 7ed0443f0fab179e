import {
  check,
  fallback,
  type InferOutput,
  looseObject,
  nonEmpty,
  nullable,
  number,
  object,
  optional,
  pipe,
  safeParse,
  string,
  transform,
} from 'valibot'
import { keepFields, keepRecord, type StoredList, storedList, storedValue } from '@/platform/storedValue'
import { getDateKey, parseDateKey } from '@/utils/days'
import { createDiaryId } from '@/utils/ids'
import { compareTexts } from '@/utils/lists'
import { clamp, roundTo } from '@/utils/numbers'
import { Numeric } from '../prompts/answerFields'
import { bodyMetrics, HEIGHT_CM, isWithin, WEIGHT_KG } from './bodyMetrics'

/** The weight diary: dated weights, each with the height of that time, and the weight to reach. */

const clampWeightKg = (weight: number) => clamp(roundTo(weight, 1), ...WEIGHT_KG)
const clampHeightCm = (height: number) => clamp(Math.round(height), ...HEIGHT_CM)

/** `YYYY-MM-DD`, also when it was written as 2026/12/1. */
const DateKey = pipe(
  string(),
  transform((text) =>
    text
      .trim()
      .replaceAll('/', '-')
      .replace(/-(?=\d(-|$))/g, '-0'),
  ),
  check((key) => parseDateKey(key) !== undefined),
)

const WeightEntrySchema = pipe(
  object({
    id: fallback(pipe(string(), nonEmpty()), () => createDiaryId()),
    dateKey: DateKey,
    weightKg: pipe(Numeric, transform(clampWeightKg)),
    heightCm: fallback(nullable(pipe(Numeric, transform(clampHeightCm))), null),
    createdAt: fallback(string(), () => new Date().toISOString()),
    updatedAt: fallback(optional(string()), undefined),
  }),
  transform((entry) => ({ ...entry, updatedAt: entry.updatedAt ?? entry.createdAt })),
)
export type WeightEntry = InferOutput<typeof WeightEntrySchema>

const stored = storedList('solvane_weight_trend_v1', WeightEntrySchema)

const sortByDay = (entries: readonly WeightEntry[]) =>
  entries.toSorted((one, other) => compareTexts(one.dateKey, other.dateKey))

/** The earliest day first, and the entries of one day as they came. */
const entries: StoredList<WeightEntry> = {
  ...stored,
  change: (apply) => stored.change((current) => sortByDay(apply(current))),
}

const TargetSchema = looseObject({ value: optional(number()), updatedAt: optional(number()) })
type Target = InferOutput<typeof TargetSchema>
const target = storedValue<Target>('solvane_weight_target_v1', TargetSchema, () => ({}))

/** `undefined` until the user saves a target. */
export const toTargetKg = ({ value }: Target) => (value === undefined ? undefined : clampWeightKg(value))

type NewEntry = { weightKg: number; heightCm?: number; dateKey?: string }

export const weightTrendStore = {
  entries,
  target,

  /** Answers nothing when the weight is none that a person can have, or was not kept. */
  async add({ weightKg, heightCm, dateKey }: NewEntry): Promise<WeightEntry | undefined> {
    if (!isWithin(weightKg, WEIGHT_KG)) return undefined
    const now = new Date().toISOString()
    const entry = {
      id: createDiaryId(),
      dateKey: parseDateKey(dateKey) && dateKey ? dateKey : getDateKey(),
      weightKg: clampWeightKg(weightKg),
      heightCm: heightCm === undefined ? null : clampHeightCm(heightCm),
      createdAt: now,
      updatedAt: now,
    }
    return (await keepRecord(entries, entry, 'last')) ? entry : undefined
  },

  /**
   * Adds the entries of an exported file, and replaces those of the same id. Answers how to take that back, or nothing
   * when the file holds no usable entry or they were not kept.
   */
  async importFromJson(file: unknown): Promise<(() => void) | undefined> {
    const list = Array.isArray(file) ? file : (file as { entries?: unknown } | null)?.entries
    const imported = new Map((Array.isArray(list) ? list : []).flatMap(readImported))
    if (imported.size === 0) return undefined
    const before = entries.read().filter(({ id }) => imported.has(id))
    const replaceBy = (others: Iterable<WeightEntry>) =>
      entries.change((current) => [...current.filter(({ id }) => !imported.has(id)), ...others])
    const undo = () => void replaceBy(before)
    if (await replaceBy(imported.values())) return undo
    undo()
    return undefined
  },

  exportPayload: () => ({
    type: 'solvane_weight_trend',
    version: 1,
    exportedAt: new Date().toISOString(),
    entries: entries.read(),
    targetWeight: weightTrendStore.getTargetWeight() ?? null,
  }),

  readLatestWeight: (): number | undefined => entries.read().at(-1)?.weightKg,

  getTargetWeight: (): number | undefined => toTargetKg(target.read()),

  async setTargetWeight(weightKg: number): Promise<boolean> {
    return (
      isWithin(weightKg, WEIGHT_KG) && keepFields(target, { value: clampWeightKg(weightKg), updatedAt: Date.now() })
    )
  },
}

function readImported(value: unknown): [id: string, entry: WeightEntry][] {
  const weight = safeParse(object({ weightKg: Numeric }), value)
  const { success, output } = safeParse(WeightEntrySchema, value)
  return success && weight.success && isWithin(weight.output.weightKg, WEIGHT_KG) ? [[output.id, output]] : []
}

/** The newest weight that was measured by a day: an entry may carry a day to come. */
export const findNewestWeight = (entries: readonly WeightEntry[], today = getDateKey()) =>
  entries.findLast(({ dateKey }) => dateKey <= today)

/** Brings the newest weight of the diary into the body record, unless the one there was typed later. */
export function takeNewestWeight() {
  const newest = findNewestWeight(entries.read())
  const { weight, weightUpdatedAt } = bodyMetrics.read()
  if (!newest || weight === String(newest.weightKg) || wasTypedAfter(newest, weightUpdatedAt)) return
  void bodyMetrics.change((current) => ({ ...current, weight: String(newest.weightKg), weightUpdatedAt: undefined }))
}

/** With the last entry of the diary, the weight that the body record had from it goes as well. */
export function forgetDeletedWeight({ weightKg }: WeightEntry) {
  const { weight, weightUpdatedAt } = bodyMetrics.read()
  if (entries.read().length > 0 || weightUpdatedAt || weight !== String(weightKg)) return
  void bodyMetrics.change((current) => ({ ...current, weight: '' }))
}

function wasTypedAfter({ dateKey, updatedAt }: WeightEntry, typedAt: string | undefined) {
  const typed = new Date(typedAt || Number.NaN)
  if (Number.isNaN(typed.getTime())) return false
  const typedDay = getDateKey(typed)
  return typedDay === dateKey ? typed > new Date(updatedAt) : typedDay > dateKey
}
