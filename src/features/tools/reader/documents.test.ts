import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { getCollectionName, getDocumentFormat } from './documentNames'
import {
  addDocument,
  initReaderHistory,
  READER_DOCS_KEY,
  READER_HISTORY_KEY,
  readerDocs,
  readerHistory,
  removeHistoryDocument,
  saveDocument,
} from './documents'
import { clearEdit, readEdit, setEdit } from './unsavedEdits'

beforeEach(resetStoreForTests)
afterEach(() => void vi.useRealTimers())

/** Opens a file of the device. */
const pick = (name: string, content = '读') =>
  addDocument({ name, content, path: `localfile://${name}#1`, source: 'file', encoding: 'utf-8' })
const names = () => readerHistory.read().map(({ name }) => name)
const texts = () => Object.values(readerDocs.read()).map(({ content }) => content)
const entryOf = (id: string | undefined) => readerHistory.read().find((entry) => entry.id === id)!

test.each([
  ['书/a.MD?x=1.json', 'markdown'],
  ['a.md#b.csv', 'markdown'],
  ['a.constructor', 'text'],
  ['表.CSV', 'csv'],
])('detects the format of %s as %s', (name, format) => expect(getDocumentFormat(name)).toBe(format))

test('names a collection after its file', () => {
  expect(['表.CSV', ' ', '.csv', 'a.csv.csv'].map(getCollectionName)).toEqual(['表', 'CSV导入', '.csv', 'a.csv'])
})

test('a 51st document replaces the oldest one that was only read', async () => {
  const saved = await pick('改过.txt')
  await saveDocument(entryOf(saved), '改过.txt', '改')
  await addDocument({ name: '写的.txt', content: '写', source: 'local' })
  const edited = await pick('在改.txt')
  setEdit(edited!, { name: '在改.txt', content: '一半' })
  // With the three above, these are 51.
  for (let number = 1; number <= 48; number++) await pick(`${number}.txt`)
  expect(names()).toHaveLength(50)
  expect(names().slice(-4)).toEqual(['2.txt', '在改.txt', '写的.txt', '改过.txt'])
  expect(Object.keys(readerDocs.read())).toHaveLength(50)
  clearEdit(edited!)
})

test('opening a file again replaces its earlier copy, unless that was edited', async () => {
  await pick('a.txt', '一')
  const second = await pick('a.txt', '二')
  expect(texts()).toEqual(['二'])
  await saveDocument(entryOf(second), 'b.txt', '我的')
  await pick('a.txt', '三')
  expect(names()).toEqual(['a.txt', 'b.txt'])
  expect(entryOf(second).path).toBe(`local://${second}/b.txt`)
  expect(texts().sort()).toEqual(['三', '我的'].sort())
})

test('adds a document only once if saving its history entry failed at first', async () => {
  const { change } = readerHistory
  // Applies the change, but reports that saving failed.
  vi.spyOn(readerHistory, 'change').mockImplementationOnce(async (apply) => !(await change(apply)))
  const add = () => addDocument({ name: '信.txt', content: '写', source: 'local' })
  expect(await add()).toBeUndefined()
  expect(await add()).toBeDefined()
  initReaderHistory()
  expect([names(), texts()]).toEqual([['信.txt'], ['写']])
})

test('keeps a document and its unsaved edit if its removal could not be saved', async () => {
  const id = await pick('a.txt', '一')
  setEdit(id!, { name: 'a.txt', content: '二' })
  const { change } = readerHistory
  vi.spyOn(readerHistory, 'change').mockImplementationOnce(async (apply) => !(await change(apply)))
  expect(await removeHistoryDocument(id!)).toBe(false)
  expect([names(), texts(), readEdit(id!)?.content]).toEqual([['a.txt'], ['一'], '二'])
  expect(await removeHistoryDocument(id!)).toBe(true)
  expect([names(), texts(), readEdit(id!)]).toEqual([[], [], undefined])
})

test('restores an unreadable history from the saved texts', async () => {
  const id = await pick('a.md', '# 一')
  await writeText(READER_HISTORY_KEY, '[{"id":')
  initReaderHistory()
  expect(readerHistory.read()).toMatchObject([
    { id, name: 'a.md', path: `local://${id}/a.md`, source: 'local', size: 3 },
  ])
  await removeHistoryDocument(id!)
  initReaderHistory()
  expect([names(), texts()]).toEqual([[], []])
})

test('converts the entries of an older history, and drops invalid ones', async () => {
  vi.setSystemTime('2026-01-01T00:00:00Z')
  await writeText(READER_HISTORY_KEY, JSON.stringify([{ id: '5', name: '旧', isMarkdown: true }, 7, { path: '无名' }]))
  initReaderHistory()
  const now = '2026-01-01T00:00:00.000Z'
  expect(readerHistory.read()).toMatchObject([
    { id: '5', name: '旧', path: '旧', format: 'markdown', source: 'file', lastOpened: now, size: 0 },
    { name: '未命名', path: '无名' },
  ])
})

test('moves the texts of an older history to the documents, also that of an entry without an id', async () => {
  const old = [
    { id: '5', name: '旧', content: '文' },
    { name: '无号', content: '字' },
  ]
  await writeText(READER_HISTORY_KEY, JSON.stringify(old))
  initReaderHistory()
  expect(readerHistory.read().map(({ id }) => readerDocs.read()[id]?.content)).toEqual(['文', '字'])
})

test('lists a text without an entry again if it was written here, and otherwise deletes it', async () => {
  const addedAt = Date.parse('2026-01-01T00:00:00Z')
  const createText = (name: string, updatedAt: number) => ({
    name,
    content: '文',
    format: 'text',
    updatedAt: new Date(updatedAt).toISOString(),
  })
  const docs = { [addedAt]: createText('只读过', addedAt), [addedAt + 1]: createText('写过', addedAt + 60_000) }
  await writeText(READER_HISTORY_KEY, JSON.stringify([{ id: '5', name: '别的' }]))
  await writeText(READER_DOCS_KEY, JSON.stringify(docs))
  initReaderHistory()
  expect(names()).toEqual(['别的', '写过'])
  expect(Object.keys(readerDocs.read())).toEqual([String(addedAt + 1)])
})
