import type { DBSchema } from 'idb'
import { indexedDatabase, withDatabase } from '@/platform/indexedDatabase'
import type { KnowledgeEntryInput } from './knowledgeRows'
import { type NormalizedEntry, normalizeEntry, normalizeQuestion, scoreEntry } from './knowledgeScore'
import { createShortId } from './shortId'

export type KnowledgeCollection = {
  id: string
  name: string
  /** The format of the imported table, such as "csv". */
  type: string
  description: string
  /** Epoch milliseconds. */
  created: number
  entryCount: number
}
export type KnowledgeEntry = KnowledgeEntryInput & { id: string; collectionId: string }
export type KnowledgeSearchHit = { entry: KnowledgeEntry; score: number; collectionName: string }

interface KnowledgeSchema extends DBSchema {
  collections: { key: string; value: KnowledgeCollection }
  entries: { key: string; value: KnowledgeEntry; indexes: { collectionId: string; keywords: string } }
}

export const KB_DB_NAME = 'solvane_kb_v1'
export const KB_DB_VERSION = 1

const openDatabase = indexedDatabase<KnowledgeSchema>(KB_DB_NAME, KB_DB_VERSION, (db) => {
  db.createObjectStore('collections', { keyPath: 'id' })
  const entries = db.createObjectStore('entries', { keyPath: 'id' })
  entries.createIndex('collectionId', 'collectionId')
  // Not used, but the databases of released versions have it.
  entries.createIndex('keywords', 'keywords', { multiEntry: true })
})

/** How many rows are added at a time. With more, the page could not handle taps meanwhile. */
const BATCH_SIZE = 500

type CachedEntry = { entry: KnowledgeEntry; normalized: NormalizedEntry }

/** Tables that the user has imported, as references for AI answers. */
export class KnowledgeBase {
  /** Caches all entries until `state` changes: the ids and sizes of the collections. */
  private cache?: { state: string; entries: CachedEntry[] }
  private readonly listeners = new Set<() => void>()

  /** Calls `listener` when a collection is created, extended or deleted. */
  subscribe(listener: () => void) {
    this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }

  private notify() {
    for (const listener of [...this.listeners]) listener()
  }

  getDB = async () => {
    try {
      return await openDatabase()
    } catch (error) {
      console.error('KB DB error:', error)
      throw error
    }
  }

  /** Oldest first: sorted by id, and ids sort by creation. */
  getCollections(): Promise<KnowledgeCollection[]> {
    return withDatabase(this.getDB, (database) => database.getAll('collections'))
  }

  async createCollection(name: string, type: string, description = ''): Promise<KnowledgeCollection> {
    const collection = { id: createShortId(), name, type, description, created: Date.now(), entryCount: 0 }
    await withDatabase(this.getDB, (database) => database.put('collections', collection))
    this.notify()
    return collection
  }

  async deleteCollection(id: string): Promise<void> {
    await withDatabase(this.getDB, async (database) => {
      const transaction = database.transaction(['collections', 'entries'], 'readwrite')
      const entries = transaction.objectStore('entries')
      const keys = await entries.index('collectionId').getAllKeys(id)
      const deletions = keys.map((key) => entries.delete(key))
      await Promise.all([transaction.objectStore('collections').delete(id), ...deletions, transaction.done])
    })
    this.notify()
  }

  /** Stores all of the entries or none. */
  async addEntries(collectionId: string, inputs: readonly KnowledgeEntryInput[]): Promise<void> {
    // The same ids and count if this is retried after the entries were saved.
    const added = inputs.map((input) => ({ ...input, id: createShortId(), collectionId }))
    await withDatabase(this.getDB, async (database) => {
      const transaction = database.transaction(['collections', 'entries'], 'readwrite')
      const collections = transaction.objectStore('collections')
      const collection = await collections.get(collectionId)
      if (!collection) throw new Error('Collection not found')
      const entries = transaction.objectStore('entries')
      const addAll = async () => {
        for (let start = 0; start < added.length; start += BATCH_SIZE) {
          await Promise.all(added.slice(start, start + BATCH_SIZE).map((entry) => entries.put(entry)))
        }
        const entryCount = await entries.index('collectionId').count(collectionId)
        await collections.put({ ...collection, entryCount })
      }
      await Promise.all([addAll(), transaction.done])
    })
    this.notify()
  }

  /** The entries that best match a question, best first. */
  async search(query: string, limit = 5): Promise<KnowledgeSearchHit[]> {
    if (!query.trim()) return []
    const { collections, entries } = await this.readAll()
    const titles = entries.map(({ normalized }) => normalized.primaryKey)
    const question = normalizeQuestion(query, titles)
    const names = new Map(collections.map(({ id, name }) => [id, name]))
    return entries
      .map(({ entry, normalized }) => ({ entry, score: scoreEntry(normalized, question) }))
      .filter(({ score }) => score > 0)
      .sort((a, b) => b.score - a.score)
      .slice(0, limit)
      .map((hit) => ({ ...hit, collectionName: names.get(hit.entry.collectionId) ?? 'Unknown Knowledge Base' }))
  }

  /** Reuses the cached entries until the id or size of a collection changes, which any change of entries causes. */
  private readAll() {
    return withDatabase(this.getDB, async (database) => {
      const transaction = database.transaction(['collections', 'entries'])
      const collections = await transaction.objectStore('collections').getAll()
      const state = collections.map(({ id, entryCount }) => `${id}:${entryCount}`).join()
      if (this.cache?.state === state) return { collections, entries: this.cache.entries }
      const stored = await transaction.objectStore('entries').getAll()
      const entries = stored.map((entry) => ({ entry, normalized: normalizeEntry(entry) }))
      this.cache = { state, entries }
      return { collections, entries }
    })
  }
}

export const knowledgeBase = new KnowledgeBase()
