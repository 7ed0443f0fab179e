import { type DBSchema, type IDBPDatabase, openDB, unwrap } from 'idb'
import { afterEach, expect, test, vi } from 'vitest'
import { deleteDatabase, indexedDatabase } from './indexedDatabase'

interface Notes extends DBSchema {
  notes: { key: number; value: string }
}
const openNotes = (version = 1) => indexedDatabase<Notes>('notes', version, (db) => void db.createObjectStore('notes'))

afterEach(() => void vi.restoreAllMocks())

test('a database that could not be opened is opened by the next call', async () => {
  const open = openNotes()
  vi.spyOn(IDBFactory.prototype, 'open').mockImplementationOnce(() => {
    throw new Error('Internal error')
  })
  await expect(open()).rejects.toThrow('Internal error')
  await (await open()).put('notes', '冬至', 1)
  expect(await (await open()).get('notes', 1)).toBe('冬至')
})

test.each<[string, (database: IDBPDatabase<Notes>) => unknown]>([
  [
    'the browser closed it',
    (database) => {
      database.close()
      unwrap(database).dispatchEvent(new Event('close'))
    },
  ],
  ['another view deleted it', () => deleteDatabase('notes')],
])('the next call opens it anew after %s', async (_, close) => {
  const open = openNotes()
  const first = await open()
  await close(first)
  const second = await open()
  expect(second).not.toBe(first)
  expect(await second.count('notes')).toBe(0)
})

test('a newer version in another view need not wait', async () => {
  await openNotes()()
  const newer = await openDB('notes', 2)
  expect(newer.version).toBe(2)
  newer.close()
})
