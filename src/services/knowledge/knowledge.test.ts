import { beforeEach, expect, test } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { parseCSV, processCSVData } from './knowledgeRows'
import { normalizeEntry, normalizeQuestion, scoreEntry } from './knowledgeScore'
import { SAVED_CONTENT_KEY, savedContent } from './savedContent'
import { createShortId } from './shortId'

beforeEach(resetStoreForTests)

test.each([
  ['a header alone', '名称,功效\n\n', []],
  ['semicolons', 'a;b,c;d\n1;2;3', [{ a: '1', 'b,c': '2', d: '3' }]],
  ['empty headers and short rows', '\uFEFF,名称,\n1\n', [{ col_1: '1', 名称: '', col_3: '' }]],
  ['cells beyond the header', 'a,b\n,,3\n1,2,3', [{ a: '1', b: '2' }]],
  ['a header that occurs twice', 'a,b,a\n1,2,3', [{ a: '3', b: '2' }]],
])('parses a table with %s', (_name, text, rows) => {
  expect(parseCSV(text).map((row) => Object.fromEntries(row))).toEqual(rows)
})

test('keeps the order of columns named after years', () => {
  expect([...parseCSV('城市,2024,2023\n上海,1,2')[0]!.keys()]).toEqual(['城市', '2024', '2023'])
})

const crystals = () => processCSVData(parseCSV('名称,功效,颜色\n紫水晶,安神/助眠,'), '名称', ['功效', '颜色'])

test("converts rows to entries, with the key 'Unknown' if the cell is empty", () => {
  expect(crystals()).toMatchObject([
    { primaryKey: '紫水晶', keywords: ['紫水晶', '安神', '助眠'], content: '名称：紫水晶。功效：安神/助眠' },
  ])
  expect(processCSVData(parseCSV('a,b\n,2'), 'a', [])).toMatchObject([{ primaryKey: 'Unknown', keywords: ['Unknown'] }])
})

test.each([
  // Equal to the key and a keyword, and contained in the content.
  ['紫水晶', 100 + 30 + 20],
  // Two keywords match a word; the content contains both words, so at least half of them, and all.
  ['紫水晶 安神', 2 * 10 + 2 * 2 + 10 + 10],
  // Mentions the key and a keyword.
  ['紫水晶有什么功效？', 50 + 10],
  // Part of the key, of a keyword and of the content.
  ['水晶', 50 + 10 + 20],
  ['今天吃什么', 0],
])('"%s" scores %i', (question, score) => {
  expect(scoreEntry(normalizeEntry(crystals()[0]!), normalizeQuestion(question))).toBe(score)
})

test.each([
  ['维生素B12的作用', ['维生素B12']],
  ['维生素B和维生素B12的区别', ['维生素B', '维生素B12']],
  ['维生素B15是什么', ['维生素B']],
])('“%s” matches only %j', (text, mentioned) => {
  const titles = ['维生素B', '维生素B1', '维生素B12']
  const entries = titles.map((title) => normalizeEntry({ primaryKey: title, keywords: [title], content: '' }))
  const question = normalizeQuestion(
    text,
    entries.map(({ primaryKey }) => primaryKey),
  )
  expect(titles.filter((_, index) => scoreEntry(entries[index]!, question) > 0)).toEqual(mentioned)
})

test('ids of the same millisecond are unique, and sorted by creation', () => {
  const ids = Array.from({ length: 500 }, createShortId)
  expect(ids.toSorted()).toEqual(ids)
  expect(new Set(ids).size).toBe(500)
})

test('rejects an answer that is already saved', async () => {
  await savedContent.add('怎么睡好', '早点睡')
  await expect(savedContent.add('怎么睡好', '早点睡')).rejects.toThrow('该内容已在收藏夹中。')
})

test('rejects a sixty-first answer until another is removed', async () => {
  for (let index = 0; index < 60; index++) await savedContent.add(`问${index}`, '答')
  await expect(savedContent.add('再一个', '答')).rejects.toThrow('收藏夹已满（最多 60 条），请先清理旧内容。')
  await savedContent.remove(savedContent.getAll()[0]!.id)
  await savedContent.add('再一个', '答')
  expect(savedContent.getAll()).toHaveLength(60)
})

test('lists each tag of the saved answers once, sorted', async () => {
  await savedContent.add('怎么睡好', '早点睡', ['b', 'a'])
  await savedContent.add('吃什么', '粥', ['a'])
  expect(savedContent.getAllTags()).toEqual(['a', 'b'])
})

test('drops only the invalid records of the saved answers', () => {
  const valid = { id: '1', query: '问', content: '答', tags: [], createdAt: 1, source: 'ai_search' }
  void writeText(SAVED_CONTENT_KEY, JSON.stringify({ version: 1, items: [{ id: '2' }, valid] }))
  expect(savedContent.getAll()).toEqual([valid])
})
