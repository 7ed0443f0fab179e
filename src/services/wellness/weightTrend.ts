/** The weight diary: weights by date, each with the height at that time, and the target weight. */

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
import { getUnreadableKeys } from '@/platform/keyValueStore'
import { type StoredList, saveFields, saveRecord, storedList, storedValue } from '@/platform/storedValue'
import { getDateKey, parseDateKey } from '@/utils/days'
import { createTimeId } from '@/utils/ids'
import { compareTexts } from '@/utils/lists'
import { clamp, roundTo } from '@/utils/numbers'
import { Numeric } from '../prompts/answerFields'
import { type BodyMetrics, bodyMetrics, HEIGHT_CM, isWithin, WEIGHT_KG } from './bodyMetrics'

const clampWeightKg = (weight: number) => clamp(roundTo(weight, 1), ...WEIGHT_KG)
const clampHeightCm = (height: number) => clamp(Math.round(height), ...HEIGHT_CM)

/** `YYYY-MM-DD`. Converts dates such as 2026/12/1, which `DateKey` of other records rejects. */
const LooseDateKey = pipe(
  string(),
  transform((text) => {
    const parts = text.trim().split(/[-/]/)
    return parts.map((part) => part.padStart(2, '0')).join('-')
  }),
  check((key) => parseDateKey(key) !== undefined),
)

const WeightEntrySchema = pipe(
  object({
    id: fallback(pipe(string(), nonEmpty()), () => createTimeId()),
    dateKey: LooseDateKey,
    weightKg: pipe(Numeric, transform(clampWeightKg)),
    heightCm: fallback(nullable(pipe(Numeric, transform(clampHeightCm))), null),
    createdAt: fallback(string(), () => new Date().toISOString()),
    updatedAt: fallback(optional(string()), undefined),
  }),
  transform((entry) => ({ ...entry, updatedAt: entry.updatedAt ?? entry.createdAt })),
)
export type WeightEntry = InferOutput<typeof WeightEntrySchema>

const stored = storedList('solvane_weight_trend_v1', WeightEntrySchema)

const sortByDay = (entries: readonly WeightEntry[]) => entries.toSorted((a, b) => compareTexts(a.dateKey, b.dateKey))

/** Earliest day first; the entries of one day are in the order in which they were added. */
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

  /** Resolves to `undefined` if the weight is implausible or could not be saved. */
  async add({ weightKg, heightCm, dateKey }: NewEntry): Promise<WeightEntry | undefined> {
    if (!isWithin(weightKg, WEIGHT_KG)) return undefined
    const now = new Date().toISOString()
    const entry = {
      id: createTimeId(),
      dateKey: dateKey && parseDateKey(dateKey) ? dateKey : getDateKey(),
      weightKg: clampWeightKg(weightKg),
      heightCm: heightCm === undefined ? null : clampHeightCm(heightCm),
      createdAt: now,
      updatedAt: now,
    }
    const isSaved = await saveRecord(entries, entry, 'last')
    return isSaved ? entry : undefined
  },

  /**
   * Adds the entries of an exported file, and replaces those with the same id. Resolves to an undo function, or to
   * `undefined` if the file contains no valid entry or saving fails.
   */
  async importFromJson(file: unknown): Promise<(() => void) | undefined> {
    // Also accepts the list of entries alone.
    const list = Array.isArray(file) ? file : (file as { entries?: unknown } | null)?.entries
    const imported = new Map((Array.isArray(list) ? list : []).flatMap(parseImported))
    if (imported.size === 0) return undefined
    const before = entries.read().filter(({ id }) => imported.has(id))
    const replaceBy = (replacements: Iterable<WeightEntry>) =>
      entries.change((current) => [...current.filter(({ id }) => !imported.has(id)), ...replacements])
    const metricsBefore = bodyMetrics.read()
    const undo = () => {
      void replaceBy(before)
      removeImportedCopy(metricsBefore)
    }
    const isSaved = await replaceBy(imported.values())
    if (isSaved) return undo
    undo()
    return undefined
  },

  exportPayload: () => ({
    type: 'solvane_weight_trend',
    version: 1,
    exportedAt: new Date().toISOString(),
    entries: entries.read(),
    // For readers of the file: an import never changes the target.
    targetWeight: weightTrendStore.getTargetWeight() ?? null,
  }),

  /** The last weight, which may have a future date. For the current one, use `findNewestWeight`. */
  readLatestWeight: (): number | undefined => entries.read().at(-1)?.weightKg,

  getTargetWeight: (): number | undefined => toTargetKg(target.read()),

  async setTargetWeight(weightKg: number): Promise<boolean> {
    return (
      isWithin(weightKg, WEIGHT_KG) && saveFields(target, { value: clampWeightKg(weightKg), updatedAt: Date.now() })
    )
  },
}

/** For `flatMap`: an empty list if the entry is invalid. The schema alone would clamp an implausible weight. */
function parseImported(value: unknown): [id: string, entry: WeightEntry][] {
  const weight = safeParse(object({ weightKg: Numeric }), value)
  const { success, output } = safeParse(WeightEntrySchema, value)
  return success && weight.success && isWithin(weight.output.weightKg, WEIGHT_KG) ? [[output.id, output]] : []
}

/** The newest weight that is not after `today`. The diary may contain entries with a future date. */
export const findNewestWeight = (diary: readonly WeightEntry[], today = getDateKey()) =>
  diary.findLast(({ dateKey }) => dateKey <= today)

/** Copies the newest weight of the diary to the body metrics, unless the one there was typed later. */
export function copyNewestWeight() {
  // An automatic change must never replace data that could not be read.
  if (getUnreadableKeys().includes(bodyMetrics.key)) return
  const newest = findNewestWeight(entries.read())
  const { weight, weightUpdatedAt } = bodyMetrics.read()
  if (!newest || weight === String(newest.weightKg) || wasTypedAfter(newest, weightUpdatedAt)) return
  void bodyMetrics.change((current) => ({ ...current, weight: String(newest.weightKg), weightUpdatedAt: undefined }))
}

/**
 * Undoes what an undone import has changed in the body metrics: `WeightTrendScreen` copies the newest weight to them
 * when it closes, perhaps before the tap on undo.
 */
function removeImportedCopy({ weight, weightUpdatedAt }: BodyMetrics) {
  const copied = bodyMetrics.read()
  // A weight with a time was typed after the import, and stays.
  if (copied.weight !== weight && !copied.weightUpdatedAt)
    void bodyMetrics.change((current) => ({ ...current, weight, weightUpdatedAt }))
  // The user may have added a newer one to the diary since the import.
  copyNewestWeight()
}

/** When the only entry of the diary has been deleted, also clears its copy in the body metrics. */
export function clearDeletedWeight({ weightKg }: WeightEntry) {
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
