import { expect, test } from 'vitest'
import { extractReplyItems, readReply, separateTitles } from './replyItems'

const list = (text: string) => extractReplyItems(text).map(({ kind, text: item }) => `${kind} ${item}`)

test.each([
  [
    'two sections',
    '具体建议：\n- 每天早睡。\n猜你想问：\n- 我该怎么调整作息？',
    ['suggestion 每天早睡。', 'question 我该怎么调整作息？'],
  ],
  [
    'blank lines before bullets',
    '具体建议：\n\n- 早睡。\n\n- 早起。\n\n就这样。\n- 别的',
    ['suggestion 早睡。', 'suggestion 早起。'],
  ],
  ['bold titles and items', '**可执行任务**：\n1. **今晚**九点泡脚', ['task 今晚九点泡脚']],
  [
    'titles in brackets',
    '【可执行任务】\n- 【今晚】泡脚\n**【具体建议】**：\n- 早睡。',
    ['task 【今晚】泡脚', 'suggestion 早睡。'],
  ],
  [
    'questions to the user',
    '猜你想问：\n- 你觉得呢？\n- 我该怎么做？\n- 是否有用？\n- 最近什么让您睡不好？\n- 你能给我一个计划吗？',
    ['question 我该怎么做？', 'question 你能给我一个计划吗？'],
  ],
  [
    'offers by the agent',
    '猜你想问：\n- 要我帮你列一张清单吗？\n- 我可以为您排盘吗？\n- 需要我推荐几款茶吗？\n- 要不要我先道歉？\n- 需要我准备什么吗？',
    ['question 要不要我先道歉？', 'question 需要我准备什么吗？'],
  ],
  [
    'ten bullets',
    ['行动清单', ...[...'一二三四五六七八九十'].map((number) => `- 第${number}步`)].join('\n'),
    // Only the first eight.
    [...'一二三四五六七八'].map((number) => `task 第${number}步`),
  ],
  ['no section', '今天想聊什么？\n好的。\n睡得好吗？', ['question 今天想聊什么？']],
])('finds the items of a reply with %s', (_name, text, items) => {
  expect(list(text)).toEqual(items)
})

test('shortens a long question to its last sentence, but not a task', () => {
  const long = '每天睡前用热水泡脚十五分钟，水温不要太高，微微出汗就停。每天十分钟就够？'
  expect(list(`可执行任务：\n- ${long}`)).toEqual([`task ${long}`])
  expect(list(`猜你想问：\n- ${long}`)).toEqual(['question 每天十分钟就够？'])
})

test.each([
  ['a section title inside a sentence', '下一步就是早睡，\n其余照旧。', '下一步就是早睡，\n其余照旧。'],
  ['a separator before the sections', '好。\n\n---\n具体建议：\n- 早睡。\n\n可执行任务：\n- 泡脚', '好。'],
  // An expression that tries all ways to divide them would take years.
  ['many blank lines', `好。${'\n'.repeat(99)}早睡。\n猜你想问：\n- 我该怎么做？`, `好。${'\n'.repeat(99)}早睡。`],
  ['a line that is not offered', '好。\n猜你想问：\n- 你觉得呢？\n- 我该怎么做？', '好。\n猜你想问：\n- 你觉得呢？'],
])('removes the listed items, and only these, from a text with %s', (_name, text, body) => {
  expect(readReply(text).body).toBe(body)
})

test('separateTitles inserts a blank line between an item and the next title', () => {
  expect(separateTitles('- 早睡\n**猜你想问**：\n- 下一步')).toBe('- 早睡\n\n**猜你想问**：\n- 下一步')
})
