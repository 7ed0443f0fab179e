import { beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests, storedKeys, writeText } from '@/platform/keyValueStore'
import { dietLogStore, type FoodCategory, sanitizeDietLogEntry } from './dietLog'

const disk = vi.hoisted(() => ({ isFull: false }))

vi.mock('@/platform/keyValueStore', async (importOriginal) => {
  const store = await importOriginal<typeof import('@/platform/keyValueStore')>()
  return {
    ...store,
    writeText: async (key: string, text: string) => (await store.writeText(key, text)) && !disk.isFull,
  }
})

beforeEach(() => {
  resetStoreForTests()
  disk.isFull = false
  vi.setSystemTime(new Date(2026, 11, 23, 9))
})

const rice = { dateKey: '2026-12-23', mealCategory: 'lunch', foodCategory: 'staple', name: ' 米饭 ', score: 7 } as const
const eat = (foodCategory: FoodCategory, amount: { grams?: number; calories?: number } = {}) =>
  dietLogStore.add({ ...rice, foodCategory, ...amount })

test('fills in missing fields of an entry, and limits its values to plausible ranges', () => {
  const entry = { dateKey: '2026-12-23', name: '米饭', foodCategory: 'staple', grams: 200 }
  expect(sanitizeDietLogEntry(entry)).toMatchObject({
    id: expect.stringMatching(/^\d{13}_[\da-f]+$/),
    mealCategory: 'breakfast',
    score: 1,
    calories: 260,
    nutrition: { calories: 130, protein: 4, fat: 0.5, carbs: 28, source: 'estimate', cachedAt: Date.now() },
    updatedAt: new Date().toISOString(),
  })
  const nutrition = { calories: 1500, protein: 12.34, carbs: 123 }
  const strange = { ...entry, foodCategory: 'soup', score: 11, grams: 6000, calories: 25_000, nutrition }
  expect(sanitizeDietLogEntry(strange)).toMatchObject({
    foodCategory: 'other',
    score: 10,
    grams: 5000,
    calories: 20_000,
    nutrition: { calories: 1000, protein: 12.3, fat: 0, carbs: 100 },
  })
})

test.each([[null], [{ ...rice, name: ' ' }], [{ ...rice, dateKey: '' }]])('the entry %j is invalid', (entry) => {
  expect(sanitizeDietLogEntry(entry)).toBeNull()
})

test('migrates the log of the earlier version once', async () => {
  void writeText('solvane_diet_log_v1', JSON.stringify([rice, { ...rice, name: '粥' }, { ...rice, name: '' }]))
  const [first, second] = dietLogStore.getAll()
  expect([first?.name, second?.name]).toEqual(['米饭', '粥'])
  expect(JSON.parse(readText('solvane_diet_log_v2')!)).toEqual([first, second])
  await dietLogStore.remove(first!.id)
  await dietLogStore.remove(second!.id)
  expect(dietLogStore.getAll()).toEqual([])
})

test('changes only the given fields of an entry, and recomputes its calories', async () => {
  const entry = await dietLogStore.add({ ...rice, calories: 500 })
  vi.setSystemTime(new Date(2026, 11, 23, 20))
  expect(await dietLogStore.update(entry!.id, { grams: 300, name: undefined })).toBe(true)
  expect(dietLogStore.getAll()).toEqual([
    { ...entry, name: '米饭', grams: 300, calories: 390, updatedAt: new Date().toISOString() },
  ])
  expect(await dietLogStore.update(entry!.id, { name: ' ' })).toBe(false)
  expect(await dietLogStore.update('unknown', { grams: 1 })).toBe(false)
})

test('undoes changes that could not be saved', async () => {
  const entry = await eat('staple')
  disk.isFull = true
  expect([
    await eat('fruit'),
    await dietLogStore.saveAll([]),
    await dietLogStore.update(entry!.id, { grams: 1 }),
  ]).toEqual([null, false, false])
  expect(dietLogStore.getByDate(rice.dateKey)).toEqual([entry])
})

test('adds up the entries of a day, and warns of too much sugar and fat', async () => {
  await eat('meat_egg_dairy', { calories: 800 })
  await eat('meat_egg_dairy', { grams: 150 })
  for (const category of ['sweet', 'preserved_fruit', 'snack'] as const) await eat(category, { grams: 10 })
  await dietLogStore.add({ ...rice, dateKey: '2026-12-22' })
  expect(dietLogStore.summarizeDay(rice.dateKey)).toMatchObject({
    totalScore: 35,
    caloriesEstimate: 800 + 300 + 35 + 28 + 50,
    proteinEstimate: 46,
    fatEstimate: 38.8,
    byMeal: { lunch: 5, snack: 0 },
    byFood: { meat_egg_dairy: 2, snack: 1, other: 0 },
    nutritionByCategory: { meat_egg_dairy: { calories: 1100, protein: 45, fat: 35, carbs: 2.5 } },
    highSugarOilSignals: ['零食/甜食/果脯偏多'],
  })
  // Just enough for more than 60 g of fat.
  await eat('snack', { grams: 85 })
  const summary = dietLogStore.summarizeDay(rice.dateKey)
  expect(summary.fatEstimate).toBe(60.1)
  expect(summary.highSugarOilSignals).toEqual(['零食/甜食/果脯偏多', '今日脂肪摄入偏高'])
})

test('estimates missing nutrition from the category and the score', () => {
  expect(dietLogStore.estimateNutrition({ foodCategory: 'sweet', grams: 50, score: 8 })).toEqual({
    calories: 263,
    protein: 2.3,
    fat: 9,
    carbs: 41.3,
  })
})

test('caches the nutrition of 500 foods for thirty days, ignoring case', () => {
  const nutrition = { calories: 52, protein: 0.3, fat: 0.2, carbs: 14, source: 'ai' } as const
  const rows = Array.from({ length: 500 }, (_, index) => ({ name: `food ${index}`, foodCategory: 'fruit', nutrition }))
  const cachedAt = Date.now()
  void writeText('solvane_food_nutrition_cache_v1', JSON.stringify(rows.map((row) => ({ ...row, cachedAt }))))
  dietLogStore.saveNutritionCache('Apple', 'fruit', { ...nutrition, calories: 1 })
  dietLogStore.saveNutritionCache('apple', 'fruit', nutrition)
  const find = (name: string) => dietLogStore.getNutritionFromCache(name, 'fruit')
  expect([find('food 0'), find('food 1')?.calories, find('APPLE')?.calories]).toEqual([null, 52, 52])
  const thirtyDaysLater = new Date(2027, 0, 22, 9)
  vi.setSystemTime(thirtyDaysLater)
  expect(find('apple')).toBeNull()
  // A cache is never copied to another key, unlike invalid data of the user.
  expect(storedKeys()).toHaveLength(1)
})
