import {
  fallback,
  type InferOutput,
  maxValue,
  minLength,
  nullable,
  number,
  object,
  optional,
  pipe,
  safeParse,
  string,
  transform,
  unknown,
} from 'valibot'
import { saveRecord, saveValue, storedList } from '@/platform/storedValue'
import { createTimeId } from '@/utils/ids'
import { clampWhole, sum } from '@/utils/numbers'
import { getDayRecords } from './dayRecords'
import { type DrinkIntake, estimateDrinkIntake, getDrinkById, toCaffeineMg, toSugarG } from './drinkCatalogue'

export const DEFAULT_CUP_ML = 350

export const clampCupMl = (ml: unknown, defaultMl = DEFAULT_CUP_ML): number => clampWhole(ml, [50, 2000], defaultMl)
const clampServings = (count: unknown, defaultCount = 1): number => clampWhole(count, [1, 20], defaultCount)

/**
 * Accepts numbers written as texts. Missing fields, objects and lists become `NaN`, which `clampValue` replaces. `null`
 * counts as 0, and so becomes the smallest amount.
 */
const wholeNumber = (clampValue: (value: number) => number) =>
  pipe(
    optional(unknown(), Number.NaN),
    transform((value) => clampValue(value instanceof Object ? Number.NaN : Number(value))),
  )

/** Nobody can drink more caffeine or sugar: higher amounts are errors, and are estimated again. */
const MAX_PLAUSIBLE_AMOUNT = 100_000
const KnownAmount = fallback(nullable(pipe(number(), maxValue(MAX_PLAUSIBLE_AMOUNT))), null)

type DrinkAmount = { drinkId: string; cupMl: number; servings: number }

function estimateIntake({ drinkId, cupMl, servings }: DrinkAmount): DrinkIntake {
  const cup = estimateDrinkIntake(drinkId, cupMl)
  return { caffeineMg: toCaffeineMg(cup.caffeineMg * servings), sugarG: toSugarG(cup.sugarG * servings) }
}

/** Fills in missing fields. Only entries without a date or drink are invalid. */
const TeaLogEntrySchema = pipe(
  object({
    id: fallback(string(), createTimeId),
    /** The local day of the drink. */
    dateKey: pipe(string(), minLength(1)),
    drinkId: pipe(string(), minLength(1)),
    cupMl: wholeNumber(clampCupMl),
    servings: wholeNumber(clampServings),
    /** For all servings together; so is `sugarG`. */
    caffeineMg: KnownAmount,
    sugarG: KnownAmount,
    createdAt: fallback(string(), () => new Date().toISOString()),
    updatedAt: fallback(string(), ''),
  }),
  transform((entry) => {
    const estimate = estimateIntake(entry)
    return {
      ...entry,
      caffeineMg: toCaffeineMg(entry.caffeineMg ?? estimate.caffeineMg),
      sugarG: toSugarG(entry.sugarG ?? estimate.sugarG),
      updatedAt: entry.updatedAt || entry.createdAt,
    }
  }),
)
export type TeaLogEntry = InferOutput<typeof TeaLogEntrySchema>

/** Validates a stored or imported entry, and fills in missing fields; `null` if it is invalid. */
export function normalizeTeaEntry(value: unknown): TeaLogEntry | null {
  const result = safeParse(TeaLogEntrySchema, value)
  return result.success ? result.output : null
}

export type TeaDaySummary = {
  dateKey: string
  totalServings: number
  caffeineMgTotal: number
  sugarGTotal: number
  /** The servings of each drink; `byCategoryLabel` has those of each category. */
  byDrinkId: Record<string, number>
  byCategoryLabel: Record<string, number>
}

/** The teas, coffees and other drinks that the user has logged. */
export class TeaLogStore {
  readonly entries = storedList('solvane_tea_log_v1', TeaLogEntrySchema)

  getAll = (): TeaLogEntry[] => this.entries.read()

  /** Replaces the whole log. If saving fails, restores it and resolves to `false`. */
  saveAll = (entries: readonly unknown[]): Promise<boolean> =>
    saveValue(
      this.entries,
      entries.map(normalizeTeaEntry).filter((entry) => entry !== null),
    )

  /** Resolves to `null` if the entry is invalid or could not be saved. */
  async add(drink: DrinkAmount & { dateKey: string }): Promise<TeaLogEntry | null> {
    const entry = normalizeTeaEntry(drink)
    const isSaved = entry && (await saveRecord(this.entries, entry, 'last'))
    return isSaved ? entry : null
  }

  /** Also recomputes the caffeine and sugar. */
  async update(id: string, patch: Partial<DrinkAmount>): Promise<boolean> {
    const existing = this.getAll().find((entry) => entry.id === id)
    if (!existing) return false
    const drink = {
      drinkId: patch.drinkId ?? existing.drinkId,
      cupMl: clampCupMl(patch.cupMl, existing.cupMl),
      servings: clampServings(patch.servings, existing.servings),
    }
    const updatedAt = new Date().toISOString()
    return saveRecord(this.entries, { ...existing, ...drink, ...estimateIntake(drink), updatedAt })
  }

  remove = (id: string): Promise<boolean> =>
    this.entries.change((entries) => entries.filter((entry) => entry.id !== id))

  /** Newest first. */
  getByDate = (dateKey: string): readonly TeaLogEntry[] => getDayRecords(this.getAll(), dateKey)

  summarizeDay = (dateKey: string): TeaDaySummary => summarizeTeaDay(this.getAll(), dateKey)
}

export const teaLogStore = new TeaLogStore()

export function summarizeTeaDay(log: readonly TeaLogEntry[], dateKey: string): TeaDaySummary {
  const entries = getDayRecords(log, dateKey)
  return {
    dateKey,
    totalServings: sum(entries.map(({ servings }) => servings)),
    caffeineMgTotal: sum(entries.map(({ caffeineMg }) => caffeineMg)),
    sugarGTotal: toSugarG(sum(entries.map(({ sugarG }) => sugarG))),
    byDrinkId: countServings(entries, ({ drinkId }) => drinkId),
    byCategoryLabel: countServings(entries, ({ drinkId }) => getDrinkById(drinkId)?.categoryLabel ?? '其他'),
  }
}

function countServings(entries: readonly TeaLogEntry[], getKind: (entry: TeaLogEntry) => string) {
  const counts = new Map<string, number>()
  for (const entry of entries) counts.set(getKind(entry), (counts.get(getKind(entry)) ?? 0) + entry.servings)
  return Object.fromEntries(counts)
}
