import { type DBSchema, type IDBPDatabase, openDB, unwrap } from 'idb'
import { afterEach, expect, test, vi } from 'vitest'
import { deleteDatabase, indexedDatabase } from './indexedDatabase'

interface Notes extends DBSchema {
  notes: { key: number; value: string }
}
const openNotes = (version = 1) => indexedDatabase<Notes>('notes', version, (db) => void db.createObjectStore('notes'))

afterEach(() => void vi.restoreAllMocks())

test('retries on the next call if the database could not be opened', async () => {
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
  ['another tab deleted it', () => deleteDatabase('notes')],
])('reopens the database after %s', async (_, close) => {
  const open = openNotes()
  const first = await open()
  await close(first)
  const second = await open()
  expect(second).not.toBe(first)
  expect(await second.count('notes')).toBe(0)
})

test('does not block an upgrade in another tab', async () => {
  await openNotes()()
  const newer = await openDB('notes', 2)
  expect(newer.version).toBe(2)
  newer.close()
})
