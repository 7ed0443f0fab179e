import { beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { dietLogStore, sanitizeDietLogEntry } from '@/services/wellness/dietLog'
import { mergeDiary } from './diaryFile'

/** While it is full, saving a text changes it in memory, but resolves to `false`. */
const disk = vi.hoisted(() => ({ isFull: false }))

vi.mock('@/platform/keyValueStore', async (importOriginal) => {
  const store = await importOriginal<typeof import('@/platform/keyValueStore')>()
  return {
    ...store,
    writeText: async (key: string, text: string) => (await store.writeText(key, text)) && !disk.isFull,
  }
})

const diary = { type: 'diet', entries: dietLogStore.entries, readEntry: sanitizeDietLogEntry, required: 'name' }
const rice = { id: 'rice', dateKey: '2026-12-23', name: '米饭', updatedAt: '2026-12-23T09:00:00.000Z' }
const later = { ...rice, name: '炒饭', updatedAt: '2026-12-23T10:00:00.000Z' }

const countImported = async (content: unknown) => (await mergeDiary(diary, content))?.count
const listNames = () => dietLogStore.getAll().map(({ name }) => name)

beforeEach(async () => {
  resetStoreForTests()
  disk.isFull = false
  await dietLogStore.saveAll([rice])
})

test('does not replace an entry by the same one, or by one without a time of change', async () => {
  expect(await countImported({ entries: dietLogStore.getAll() })).toBe(0)
  expect(await countImported([{ ...later, updatedAt: undefined }])).toBe(0)
  expect(listNames()).toEqual(['米饭'])
})

test('skips invalid entries, but fills in missing and unknown fields', async () => {
  const soup = { dateKey: '2026-12-22', name: '汤', mealCategory: 'brunch' }
  const withoutName = { ...soup, name: ' ' }
  const withoutDay = { name: '茶' }
  expect(await countImported([soup, null, withoutName, withoutDay])).toBe(1)
  expect(dietLogStore.getAll()[1]).toMatchObject({ name: '汤', mealCategory: 'breakfast', grams: 100 })
})

test('imports new and more recent entries, and undoes only these', async () => {
  const imported = await mergeDiary(diary, { entries: [later, { dateKey: '2026-12-22', name: '汤' }] })
  expect(imported?.count).toBe(2)
  expect(listNames()).toEqual(['炒饭', '汤'])
  await dietLogStore.add({ dateKey: rice.dateKey, name: '粥', mealCategory: 'lunch', foodCategory: 'staple', score: 5 })
  imported?.undo()
  expect(listNames()).toEqual(['米饭', '粥'])
})

test('changes nothing if the file has no valid entries, or if saving fails', async () => {
  // An entry of the drink diary, which has no `name`.
  const tea = { dateKey: '2026-12-23', drinkId: 'tea' }
  const withInvalidDay = { ...rice, id: 'soup', dateKey: '2026/12/23' }
  for (const content of [undefined, 7, {}, [], { entries: [tea] }, [withInvalidDay]])
    expect(await countImported(content)).toBeUndefined()
  disk.isFull = true
  expect(await countImported([later])).toBeUndefined()
  expect(listNames()).toEqual(['米饭'])
})
