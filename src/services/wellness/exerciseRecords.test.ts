import { beforeEach, expect, test } from 'vitest'
import { readText, resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { EXERCISE_TYPES, type ExerciseRecord, exerciseRecordStore as store } from './exerciseRecords'

const run: ExerciseRecord = {
  id: 'aaaaaaaaa',
  type: '慢跑',
  duration: 30,
  calories: 240,
  date: '2026-03-01',
  timestamp: '2026-03-01T07:00:00.000Z',
}
const swim = { ...run, id: 'bbbbbbbbb', type: '游泳' }
const climbing = { id: 'custom_1', name: '攀岩', category: '力量', met: 5 }

beforeEach(async () => {
  resetStoreForTests()
  await store.saveRecord(run)
  await store.saveCustomType(climbing)
})

test('lists custom types after the built-in ones', () => {
  expect(store.getAllTypes()).toEqual([...EXERCISE_TYPES, climbing])
})

test('changes and deletes records by their ids', async () => {
  const longer = { ...run, duration: 45 }
  expect([await store.updateRecord(longer), await store.updateRecord(swim)]).toEqual([true, false])
  expect(store.getRecords()).toEqual([longer])
  await store.deleteRecord(run.id)
  expect(store.getRecords()).toEqual([])
})

test('an import replaces all records; undoing it leaves records that were added since', async () => {
  const text = store.exportData()
  await store.saveRecord(swim)
  expect(store.importData(text)).toBe(true)
  expect(store.getRecords()).toEqual([run])

  const later = { ...run, id: 'ccccccccc' }
  await store.saveRecord(later)
  store.undoImport()
  expect(store.getRecords()).toEqual([run, swim, later])
  expect(store.getCustomTypes()).toEqual([climbing])
})

test('the undo function of an import undoes that one, even after another import', () => {
  store.importData(JSON.stringify({ records: [swim] }))
  const undoFirst = store.undoImport
  store.importData(JSON.stringify({ records: [] }))
  undoFirst()
  expect(store.getRecords()).toEqual([run])
})

test.each([
  '{"records":',
  '[]',
  '{"records":null}',
  '{"records":{"0":{}}}',
  '{"records":[{"type":"慢跑","duration":30}]}',
  `{"records":[${JSON.stringify(swim)}],"customTypes":[{"name":" "}]}`,
])('importing %s returns `false` and changes nothing', (text) => {
  expect(store.importData(text)).toBe(false)
  expect([store.getRecords(), store.getCustomTypes()]).toEqual([[run], [climbing]])
})

test('an import drops invalid records, and replaces duplicate ids', () => {
  const faults = [{ type: '' }, { date: '2026-02-30' }, { duration: 0 }, { calories: '240' }, { calories: 1e308 }]
  const records = [
    swim,
    ...faults.map((fault) => ({ ...run, ...fault })),
    { ...run, id: swim.id },
    { ...run, id: null },
  ]
  expect(store.importData(JSON.stringify({ records }))).toBe(true)
  expect(store.getRecords().map(({ type }) => type)).toEqual(['游泳', '慢跑', '慢跑'])
  expect(new Set(store.getRecords().map(({ id }) => id)).size).toBe(3)
  expect(store.getCustomTypes()).toEqual([climbing])
})

test('an import of custom types leaves the records, and replaces missing ids and those of built-in types', () => {
  store.importData('{"customTypes":[{"id":"running","name":"甲"},{"name":"乙"}]}')
  const ids = store.getCustomTypes().map(({ id }) => id)
  expect(ids.every((id) => /^custom_\d+$/.test(id))).toBe(true)
  expect(new Set(ids).size).toBe(2)
  expect(store.getRecords()).toEqual([run])
})

test('saves the target as plain digits, and returns 300 if it is missing or invalid', () => {
  void store.saveTarget(570)
  expect(readText('solvane_exercise_target_v1')).toBe('570')
  for (const text of ['', 'many', '0', '-20']) {
    void writeText('solvane_exercise_target_v1', text)
    expect(store.getTarget()).toBe(300)
  }
})
