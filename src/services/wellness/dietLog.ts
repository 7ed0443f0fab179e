import {
  array,
  fallback,
  type InferOutput,
  minLength,
  number,
  object,
  optional,
  picklist,
  pipe,
  safeParse,
  string,
  transform,
  trim,
  unknown,
} from 'valibot'
import { readText, writeDefaultText } from '@/platform/keyValueStore'
import { parseJson, type StoredValue, saveRecord, saveValue, storedList } from '@/platform/storedValue'
import { DAY_MS } from '@/utils/days'
import { createTimeId } from '@/utils/ids'
import { clamp, clampWhole, roundTo, sum } from '@/utils/numbers'
import { readCached, writeCached } from '../cachedValue'
import { getDayRecords } from './dayRecords'

export const MEAL_CATEGORIES = ['breakfast', 'lunch', 'dinner', 'snack', 'afternoon_tea'] as const
export type MealCategory = (typeof MEAL_CATEGORIES)[number]

export const MEAL_CATEGORY_LABELS: Readonly<Record<MealCategory, string>> = {
  breakfast: '早餐',
  lunch: '午餐',
  dinner: '晚餐',
  snack: '加餐',
  afternoon_tea: '下午茶',
}

export const FOOD_CATEGORIES = [
  'vegetable',
  'staple',
  'meat_egg_dairy',
  'fruit',
  'sweet',
  'snack',
  'drink',
  'preserved_fruit',
  'other',
] as const
export type FoodCategory = (typeof FOOD_CATEGORIES)[number]

export const FOOD_CATEGORY_LABELS: Readonly<Record<FoodCategory, string>> = {
  vegetable: '蔬菜',
  staple: '主食',
  meat_egg_dairy: '肉蛋奶',
  fruit: '水果',
  sweet: '甜食',
  snack: '零食',
  drink: '饮品',
  preserved_fruit: '果脯',
  other: '其他',
}

/** Energy in kcal, the rest in grams. */
export type Nutrients = { calories: number; protein: number; fat: number; carbs: number }

/** Nutrients per 100 g, for foods whose nutrition is unknown. */
export const DEFAULT_NUTRITION_BY_FOOD_CATEGORY: Readonly<Record<FoodCategory, Nutrients>> = {
  vegetable: { calories: 35, protein: 2, fat: 0.3, carbs: 6 },
  staple: { calories: 130, protein: 4, fat: 0.5, carbs: 28 },
  meat_egg_dairy: { calories: 200, protein: 18, fat: 14, carbs: 1 },
  fruit: { calories: 60, protein: 0.5, fat: 0.2, carbs: 15 },
  sweet: { calories: 350, protein: 3, fat: 12, carbs: 55 },
  snack: { calories: 500, protein: 6, fat: 25, carbs: 60 },
  drink: { calories: 45, protein: 0.5, fat: 0, carbs: 11 },
  preserved_fruit: { calories: 280, protein: 1, fat: 0.5, carbs: 70 },
  other: { calories: 150, protein: 5, fat: 5, carbs: 20 },
}

const DEFAULT_GRAMS = 100

export const clampDietScore = (score: unknown): number => clampWhole(score, [1, 10], 1)
export const clampDietCalories = (calories: unknown): number | null => clampWhole(calories, [0, 20_000], null)
export const clampDietGrams = (grams: unknown): number => clampWhole(grams, [1, 5000], DEFAULT_GRAMS)

/** A rounded number from 0 to `max`; 0 if it is missing. */
const boundedAmount = (max: number, decimals: number) =>
  pipe(
    fallback(number(), 0),
    transform((value) => clamp(roundTo(value, decimals), 0, max)),
  )

/** Per 100 g. */
const FoodNutritionSchema = object({
  calories: boundedAmount(1000, 0),
  protein: boundedAmount(100, 1),
  fat: boundedAmount(100, 1),
  carbs: boundedAmount(100, 1),
  source: fallback(picklist(['ai', 'estimate']), 'estimate'),
  cachedAt: fallback(number(), () => Date.now()),
})
export type FoodNutrition = InferOutput<typeof FoodNutritionSchema>

const readNutrition = (value: unknown): FoodNutrition | undefined => {
  const result = safeParse(FoodNutritionSchema, value)
  return result.success ? result.output : undefined
}
/** Never `undefined`, as each field of the schema has a fallback. */
export const normalizeFoodNutrition = (nutrition: Partial<FoodNutrition>): FoodNutrition => readNutrition(nutrition)!

export const countCalories = (caloriesPer100g: number, grams: number) => Math.round((caloriesPer100g * grams) / 100)

/** Fills in missing fields. Only entries without a date or name are invalid. */
const DietLogEntrySchema = pipe(
  object({
    id: fallback(string(), createTimeId),
    /** The local day of the meal. */
    dateKey: pipe(string(), minLength(1)),
    mealCategory: fallback(picklist(MEAL_CATEGORIES), 'breakfast'),
    foodCategory: fallback(picklist(FOOD_CATEGORIES), 'other'),
    name: pipe(string(), trim(), minLength(1)),
    score: pipe(optional(unknown(), null), transform(clampDietScore)),
    calories: pipe(optional(unknown(), null), transform(clampDietCalories)),
    grams: pipe(optional(unknown(), null), transform(clampDietGrams)),
    nutrition: pipe(optional(unknown(), null), transform(readNutrition)),
    createdAt: fallback(string(), () => new Date().toISOString()),
    updatedAt: fallback(string(), ''),
  }),
  transform((entry) => {
    const nutrition = entry.nutrition ?? normalizeFoodNutrition(DEFAULT_NUTRITION_BY_FOOD_CATEGORY[entry.foodCategory])
    const calories = entry.calories ?? countCalories(nutrition.calories, entry.grams)
    return { ...entry, calories, nutrition, updatedAt: entry.updatedAt || entry.createdAt }
  }),
)
export type DietLogEntry = InferOutput<typeof DietLogEntrySchema>

/** Validates a stored or imported entry, and fills in missing fields; `null` if it is invalid. */
export function sanitizeDietLogEntry(value: unknown): DietLogEntry | null {
  const result = safeParse(DietLogEntrySchema, value)
  return result.success ? result.output : null
}

const sanitizeAll = (values: readonly unknown[]) => values.map(sanitizeDietLogEntry).filter((entry) => entry !== null)

type NewDietLogEntry = Pick<DietLogEntry, 'dateKey' | 'mealCategory' | 'foodCategory' | 'name' | 'score'> &
  Partial<Pick<DietLogEntry, 'grams' | 'calories'>> & { nutrition?: Partial<FoodNutrition> }
type DietLogPatch = Partial<Omit<NewDietLogEntry, 'dateKey'>>

type Eaten = Pick<DietLogEntry, 'foodCategory'> &
  Partial<Pick<DietLogEntry, 'score' | 'grams'>> & { calories?: number | null; nutrition?: Nutrients }

export type DietDaySummary = {
  dateKey: string
  totalScore: number
  caloriesEstimate: number
  proteinEstimate: number
  fatEstimate: number
  carbsEstimate: number
  byMeal: Record<MealCategory, number>
  byFood: Record<FoodCategory, number>
  highSugarOilSignals: string[]
  nutritionByCategory: Record<FoodCategory, Nutrients>
}

/** Returns the nutrients of the eaten amount, not those of 100 g. */
function estimateNutrition({ foodCategory, score, grams, nutrition }: Eaten): Nutrients {
  const per100 = nutrition ?? DEFAULT_NUTRITION_BY_FOOD_CATEGORY[foodCategory]
  // Only the default nutrition depends on the score: it applies to 5, and others raise or lower it, by half at most.
  const factor = nutrition ? 1 : clamp((score || 5) / 5, 0.5, 1.5)
  const scale = (value: number, decimals: number) =>
    roundTo((value * factor * (grams || DEFAULT_GRAMS)) / 100, decimals)
  return {
    calories: scale(per100.calories, 0),
    protein: scale(per100.protein, 1),
    fat: scale(per100.fat, 1),
    carbs: scale(per100.carbs, 1),
  }
}

/** Returns the calories that the user entered, or else those of the nutrients. */
const estimateCalories = (entry: Eaten): number =>
  Number.isFinite(entry.calories) ? Math.max(0, Math.round(entry.calories!)) : estimateNutrition(entry).calories

/** From these amounts a day on, the summary warns of snacks and sweet drinks. */
const MANY_SNACKS = 3
const MANY_DRINKS = 3
/** Above these amounts a day, it warns of fat and carbohydrates. */
const MAX_FAT_G = 60
const MAX_CARBS_G = 300

/** For screens that subscribe to the log. Others can call `dietLogStore.summarizeDay`. */
export function summarizeDietDay(log: readonly DietLogEntry[], dateKey: string): DietDaySummary {
  const entries = getDayRecords(log, dateKey)
  const eaten = entries.map((entry) => ({
    ...estimateNutrition(entry),
    calories: estimateCalories(entry),
    foodCategory: entry.foodCategory,
  }))
  const total = addUp(eaten)
  const byFood = createRecord(FOOD_CATEGORIES, (id) => entries.filter((entry) => entry.foodCategory === id).length)
  const signals: [applies: boolean, text: string][] = [
    [byFood.snack + byFood.preserved_fruit + byFood.sweet >= MANY_SNACKS, '零食/甜食/果脯偏多'],
    [byFood.drink >= MANY_DRINKS, '含糖饮品偏多'],
    [total.fat > MAX_FAT_G, '今日脂肪摄入偏高'],
    [total.carbs > MAX_CARBS_G, '今日碳水摄入偏高'],
  ]
  return {
    dateKey,
    totalScore: sum(entries.map(({ score }) => score)),
    caloriesEstimate: total.calories,
    proteinEstimate: total.protein,
    fatEstimate: total.fat,
    carbsEstimate: total.carbs,
    byMeal: createRecord(MEAL_CATEGORIES, (id) => entries.filter((entry) => entry.mealCategory === id).length),
    byFood,
    highSugarOilSignals: signals.filter(([applies]) => applies).map(([, text]) => text),
    nutritionByCategory: createRecord(FOOD_CATEGORIES, (id) => addUp(eaten.filter((food) => food.foodCategory === id))),
  }
}

/** Rounds the sums: floating-point errors would show as extra decimals. */
const addUp = (foods: readonly Nutrients[]): Nutrients => {
  const total = (name: keyof Nutrients) => roundTo(sum(foods.map((food) => food[name])), 1)
  return { calories: total('calories'), protein: total('protein'), fat: total('fat'), carbs: total('carbs') }
}

const createRecord = <Key extends string, Value>(keys: readonly Key[], createValue: (key: Key) => Value) =>
  Object.fromEntries(keys.map((key) => [key, createValue(key)])) as Record<Key, Value>

const NUTRITION_CACHE_KEY = 'solvane_food_nutrition_cache_v1'
const NUTRITION_CACHE_ROWS = 500
const NUTRITION_CACHE_MS = 30 * DAY_MS

const NutritionCacheSchema = array(
  object({ name: string(), foodCategory: string(), nutrition: FoodNutritionSchema, cachedAt: number() }),
)

const log = storedList('solvane_diet_log_v2', DietLogEntrySchema)

/** Migrates the log of the earlier version once, before the new one is first read. */
function migrateEarlierLog() {
  if (readText(log.key) !== undefined) return
  const earlier = parseJson(readText('solvane_diet_log_v1'))
  if (Array.isArray(earlier)) writeDefaultText(log.key, JSON.stringify(sanitizeAll(earlier)))
}

/** The user's food diary, with one entry for each food eaten. */
export class DietLogStore {
  readonly entries: StoredValue<DietLogEntry[]> = {
    ...log,
    read() {
      migrateEarlierLog()
      return log.read()
    },
    change(apply) {
      migrateEarlierLog()
      return log.change(apply)
    },
  }

  getAll = (): DietLogEntry[] => this.entries.read()

  /** Replaces the whole log. If saving fails, restores it and resolves to `false`. */
  saveAll = (entries: readonly unknown[]): Promise<boolean> => saveValue(this.entries, sanitizeAll(entries))

  /** Resolves to `null` if the entry is invalid or could not be saved. */
  async add(food: NewDietLogEntry): Promise<DietLogEntry | null> {
    const entry = sanitizeDietLogEntry(food)
    const isSaved = entry && (await saveRecord(this.entries, entry, 'last'))
    return isSaved ? entry : null
  }

  /** Recomputes the calories if the patch contains none. */
  async update(id: string, patch: DietLogPatch): Promise<boolean> {
    const existing = this.getAll().find((entry) => entry.id === id)
    if (!existing) return false
    const changes = Object.fromEntries(Object.entries(patch).filter(([, value]) => value !== undefined))
    const updatedAt = new Date().toISOString()
    const entry = sanitizeDietLogEntry({ ...existing, ...changes, calories: patch.calories, updatedAt })
    return entry !== null && saveRecord(this.entries, entry)
  }

  remove = (id: string): Promise<boolean> =>
    this.entries.change((entries) => entries.filter((entry) => entry.id !== id))

  /** Newest first. */
  getByDate = (dateKey: string): readonly DietLogEntry[] => getDayRecords(this.getAll(), dateKey)

  getNutritionFromCache(name: string, foodCategory: FoodCategory): FoodNutrition | null {
    const row = readCached(NUTRITION_CACHE_KEY, NutritionCacheSchema)?.find(isFood(name, foodCategory))
    return row && Date.now() - row.cachedAt < NUTRITION_CACHE_MS ? row.nutrition : null
  }

  saveNutritionCache(name: string, foodCategory: FoodCategory, nutrition: Partial<FoodNutrition>) {
    const cachedAt = Date.now()
    const isSame = isFood(name, foodCategory)
    const others = (readCached(NUTRITION_CACHE_KEY, NutritionCacheSchema) ?? []).filter((row) => !isSame(row))
    const row = { name, foodCategory, nutrition: { ...nutrition, cachedAt }, cachedAt }
    writeCached(NUTRITION_CACHE_KEY, [...others, row].slice(-NUTRITION_CACHE_ROWS))
  }

  estimateNutrition = estimateNutrition
  estimateCalories = estimateCalories
  summarizeDay = (dateKey: string): DietDaySummary => summarizeDietDay(this.getAll(), dateKey)
}

export const dietLogStore = new DietLogStore()

const isFood = (name: string, foodCategory: FoodCategory) => (row: { name: string; foodCategory: string }) =>
  row.foodCategory === foodCategory && row.name.toLowerCase() === name.toLowerCase()
