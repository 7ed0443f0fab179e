/** The entries of the key-value store in IndexedDB. */

import type { DBSchema, IDBPObjectStore } from 'idb'
import { indexedDatabase, withDatabase, withDatabaseOnce } from './indexedDatabase'

interface StoreSchema extends DBSchema {
  entries: { key: string; value: string }
}
type ReadableStore = IDBPObjectStore<StoreSchema, ['entries'], 'entries', 'readonly'>
export type EntryStore = IDBPObjectStore<StoreSchema, ['entries'], 'entries', 'readwrite'>
export type Entry = [key: string, text: string | undefined]

/** The name of the database, of the channel to other tabs, and of the lock that each tab holds. */
export const STORE_NAME = 'solvane_store'

const openDatabase = indexedDatabase<StoreSchema>(STORE_NAME, 1, (db) => void db.createObjectStore('entries'))

export const readDisk = <Result>(ask: (store: ReadableStore) => Promise<Result>): Promise<Result> =>
  withDatabase(openDatabase, async (database) => {
    const { store, done } = database.transaction('entries')
    const [result] = await Promise.all([ask(store), done])
    return result
  })

type OnUnreadable = (key: string) => void

/** `getAll` fails if one text is unreadable: then reads them one by one. */
export async function readEntries(onUnreadable: OnUnreadable): Promise<[string, string][]> {
  try {
    const [keys, texts] = await readDisk((store) => Promise.all([store.getAllKeys(), store.getAll()]))
    return keys.map((key, index) => [key, texts[index]!])
  } catch (error) {
    console.warn('Reading all texts at once failed:', error)
    const keys = await readDisk((store) => store.getAllKeys())
    const entries = await Promise.all(keys.map((key) => readEntry(key, onUnreadable)))
    return entries.filter((entry) => entry !== undefined)
  }
}

export const readEntry = (key: string, onUnreadable: OnUnreadable) =>
  withDatabase(openDatabase, async (database): Promise<[string, string] | undefined> => {
    try {
      const text = await database.get('entries', key)
      return text === undefined ? undefined : [key, text]
    } catch (error) {
      // Throws if the database was closed: the text itself may then be intact.
      await database.getKey('entries', key)
      console.error('A stored text is unreadable:', key, error)
      onUnreadable(key)
      return undefined
    }
  })

/** Saves all of the entries or none of them. */
export const transact = (getEntries: (store: EntryStore) => Entry[] | Promise<Entry[]>, clear = false) =>
  withDatabaseOnce(openDatabase, async (database) => {
    const transaction = database.transaction('entries', 'readwrite')
    const { store, done } = transaction
    try {
      if (clear) ignoreFailure(store.clear())
      for (const [key, text] of await getEntries(store))
        ignoreFailure(text === undefined ? store.delete(key) : store.put(text, key))
      // Otherwise the database waits for further requests, and aborts if the page closes first.
      transaction.commit()
    } catch (error) {
      ignoreFailure(done)
      transaction.abort()
      throw error
    }
    await done
  })

/** Ignores an error that `transact` throws anyway. */
const ignoreFailure = (request: Promise<unknown>) => void request.catch(() => {})
