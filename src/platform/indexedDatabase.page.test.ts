import { type DBSchema, type IDBPDatabase, openDB, unwrap } from 'idb'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { deleteDatabase, indexedDatabase, withDatabase } from './indexedDatabase'

interface Notes extends DBSchema {
  notes: { key: number; value: string }
}
const notesDatabase = () => indexedDatabase<Notes>('notes', 1, (db) => void db.createObjectStore('notes'))

afterEach(() => void vi.restoreAllMocks())

test('retries on the next call if the database could not be opened', async () => {
  const open = notesDatabase()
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
  const open = notesDatabase()
  const first = await open()
  await close(first)
  const second = await open()
  expect(second).not.toBe(first)
  expect(await second.count('notes')).toBe(0)
})

test('does not block an upgrade in another tab', async () => {
  const open = notesDatabase()
  await open()
  const newer = await openDB('notes', 2)
  expect(newer.version).toBe(2)
  newer.close()
})

/** Simulates the end of WebKit's storage process during a transaction. The page's `indexedDB` can't open any more. */
function loseServer(database: IDBPDatabase<Notes>): never {
  database.close()
  setTimeout(() => unwrap(database).dispatchEvent(new Event('close')))
  vi.spyOn(indexedDB, 'open').mockImplementation(() => {
    throw new DOMException('Connection to Indexed Database server lost. Refresh the page to try again', 'UnknownError')
  })
  throw new DOMException('An internal error was encountered in the Indexed Database server', 'UnknownError')
}

test('retries without a reload each time that iOS ends the storage process', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // The retry replaces the global `indexedDB`.
  const factory = Object.getOwnPropertyDescriptor(globalThis, 'indexedDB')!
  onTestFinished(() => void Object.defineProperty(globalThis, 'indexedDB', factory))
  const open = notesDatabase()
  for (const [key, text] of ['立春', '雨水', '惊蛰'].entries()) {
    const save = vi.fn(async (database: IDBPDatabase<Notes>) => database.put('notes', text, key))
    await withDatabase(
      open,
      save.mockImplementationOnce(async (database) => loseServer(database)),
    )
  }
  const texts: string[] = []
  const { store } = (await open()).transaction('notes')
  // A cursor and a rejected request use the classes that the new `indexedDB` must share with the page.
  for (let cursor = await store.openCursor(); cursor; cursor = await cursor.continue()) texts.push(cursor.value)
  expect(texts).toEqual(['立春', '雨水', '惊蛰'])
  await expect(withDatabase(open, (database) => database.add('notes', '春分', 0))).rejects.toBeInstanceOf(DOMException)
})
