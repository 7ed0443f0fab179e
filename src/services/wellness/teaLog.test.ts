import { beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { estimateDrinkIntake } from './drinkCatalogue'
import { normalizeTeaEntry, teaLogStore } from './teaLog'

beforeEach(() => {
  resetStoreForTests()
  vi.setSystemTime(new Date(2026, 11, 23, 9))
})

const LONGJING = 'longjing_green_tea'
const tea = { dateKey: '2026-12-23', drinkId: LONGJING, cupMl: 250, servings: 3 }

test.each([
  [LONGJING, 350, 40, 1.5],
  ['classic_milk_tea', 300, 34, 9.4],
  ['starbucks_hot_americano_tall', 354, 293, 0],
  ['heytea_zero_caffeine_milk', 500, 0, 32.5],
  ['unknown', 350, 0, 0],
])('a cup of %s with %i ml has %i mg of caffeine and %f g of sugar', (id, ml, caffeineMg, sugarG) => {
  expect(estimateDrinkIntake(id, ml)).toEqual({ caffeineMg, sugarG })
})

/** `Number` throws for it. */
const unconvertible = { valueOf: 1, toString: 1 }
test.each([
  ['raises amounts that are too small', { cupMl: 10, servings: 0 }, { cupMl: 50, servings: 1 }],
  ['lowers amounts that are too large', { cupMl: '5000', servings: 25 }, { cupMl: 2000, servings: 20 }],
  [
    'counts `null` as 0, as `Number` does, and replaces words',
    { cupMl: null, servings: 'two' },
    { cupMl: 50, servings: 1 },
  ],
  ['replaces objects and lists', { cupMl: unconvertible, servings: [7] }, { cupMl: 350, servings: 1 }],
  ['fills in missing amounts', { cupMl: undefined, servings: undefined }, { cupMl: 350, servings: 1, sugarG: 1.5 }],
  ['preserves the stored caffeine', { caffeineMg: 999 }, { caffeineMg: 999 }],
  [
    'estimates invalid caffeine, and raises negative sugar',
    { caffeineMg: '999', sugarG: -1 },
    { caffeineMg: 87, sugarG: 0 },
  ],
])('reading an entry %s', (_name, fields, expected) => {
  expect(normalizeTeaEntry({ ...tea, ...fields })).toMatchObject(expected)
})

test('adds up the drinks of a day, including one that is not in the catalogue', async () => {
  const withoutDate = { drinkId: 'x' }
  await teaLogStore.saveAll([{ dateKey: '2026-12-23', drinkId: 'old', caffeineMg: 20, sugarG: 0.1 }, withoutDate])
  const entry = await teaLogStore.add(tea)
  expect(entry).toMatchObject({ caffeineMg: 87, sugarG: 3.3 })
  await teaLogStore.add({ ...tea, dateKey: '2026-12-22' })
  const day = { dateKey: tea.dateKey, totalServings: 4, caffeineMgTotal: 107, sugarGTotal: 3.4 }
  expect(teaLogStore.summarizeDay(tea.dateKey)).toEqual({
    ...day,
    byDrinkId: { old: 1, [LONGJING]: 3 },
    byCategoryLabel: { 其他: 1, 绿茶: 3 },
  })
})

test('changes an entry, recomputing its caffeine and sugar, and removes it', async () => {
  void writeText('solvane_tea_log_v1', JSON.stringify([{ ...tea, id: 'a', createdAt: '2026', caffeineMg: 999 }]))
  expect(await teaLogStore.update('a', { servings: 1 })).toBe(true)
  const changed = { ...tea, servings: 1, caffeineMg: 29, sugarG: 1.1, updatedAt: new Date().toISOString() }
  expect(teaLogStore.getAll()).toEqual([{ id: 'a', createdAt: '2026', ...changed }])
  expect(await teaLogStore.update('unknown', {})).toBe(false)
  await teaLogStore.remove('a')
  expect(teaLogStore.getByDate(tea.dateKey)).toEqual([])
})
