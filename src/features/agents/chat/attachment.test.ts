import { expect, test } from 'vitest'
import { buildFollowUpPrompt } from '@/services/search/followUpPrompt'
import { getTopic, joinAttachment, readAttachment, splitAttachment } from './attachment'

const FILE = { name: '睡眠.csv', type: 'csv', content: '日期,小时\n一,7\n```' } as const

test.each(['', '看看规律'])('joins and splits the text "%s" and a file without changing them', (text) => {
  expect(splitAttachment(joinAttachment(text, FILE))).toEqual({ text, file: FILE })
})

test('getTopic returns the text, or the name of the file if there is none', () => {
  expect([getTopic(joinAttachment('看看规律', FILE)), getTopic(joinAttachment('', FILE))]).toEqual([
    '看看规律',
    '睡眠.csv',
  ])
})

test('getTopic returns the search question if a chat continues a search', () => {
  expect(getTopic(buildFollowUpPrompt({ query: '晚上喝什么好？', aiAnswer: '姜枣茶' }))).toBe('晚上喝什么好？')
})

test('readAttachment rejects tables without rows and files over 100 KB', async () => {
  await expect(readAttachment(new File(['日期,小时'], 'A.CSV'))).rejects.toThrow('CSV 文件为空或格式不正确')
  await expect(readAttachment(new File(['x'.repeat(100 * 1024 + 1)], 'a.svg'))).rejects.toThrow('文件超过 100 KB')
})

test('readAttachment treats other files as text', async () => {
  expect((await readAttachment(new File(['好'], 'a.txt'))).type).toBe('text')
})
