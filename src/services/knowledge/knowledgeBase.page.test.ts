import { beforeEach, expect, test } from 'vitest'
import { deleteDatabase } from '@/platform/indexedDatabase'
import { KB_DB_NAME, KnowledgeBase, type KnowledgeEntry } from './knowledgeBase'
import { parseCSV, processCSVData } from './knowledgeRows'

beforeEach(() => deleteDatabase(KB_DB_NAME))

const entries = (...names: string[]) => processCSVData(parseCSV(`名称\n${names.join('\n')}`), '名称', [])

test('entries with equal scores stay in the order of import', async () => {
  const base = new KnowledgeBase()
  const stones = await base.createCollection('水晶', 'csv')
  const herbs = await base.createCollection('草药', 'csv')
  // One more than are added at a time.
  const names = Array.from({ length: 501 }, (_, index) => `水晶${index}`)
  await base.addEntries(stones.id, entries(...names))
  await base.addEntries(herbs.id, entries('水晶兰'))
  const hits = await base.search('水晶', 600)
  expect(hits.map(({ entry }) => entry.primaryKey)).toEqual([...names, '水晶兰'])
  expect((await base.getCollections()).map(({ entryCount }) => entryCount)).toEqual([501, 1])
})

test('searches the current entries after an import and a deletion', async () => {
  const base = new KnowledgeBase()
  const stones = await base.createCollection('水晶', 'csv')
  const herbs = await base.createCollection('草药', 'csv')
  // Caches that there are no entries.
  expect(await base.search('水晶')).toEqual([])
  await base.addEntries(stones.id, entries('紫水晶'))
  await base.addEntries(herbs.id, entries('水晶兰'))
  expect(await base.search('水晶')).toHaveLength(2)
  await base.deleteCollection(stones.id)
  expect(await base.search('水晶')).toMatchObject([{ entry: { primaryKey: '水晶兰' }, collectionName: '草药' }])
})

test('rejects an import into a deleted collection, and stores nothing', async () => {
  const base = new KnowledgeBase()
  await expect(base.addEntries('gone', entries('水晶'))).rejects.toThrow('Collection not found')
  expect(await base.search('水晶')).toEqual([])
})

test('searches the entries of released versions', async () => {
  const base = new KnowledgeBase()
  const { id } = await base.createCollection('水晶', 'csv')
  // Never add a new field: users have such entries.
  const saved = {
    id: 'e',
    collectionId: id,
    primaryKey: '紫水晶',
    content: '功效：安神',
    keywords: ['紫水晶'],
    metadata: new Map(),
  }
  await (await base.getDB()).put('entries', saved as KnowledgeEntry)
  expect(await base.search('安神')).toMatchObject([{ entry: saved }])
})
