import { firstCodeUnits } from '@/utils/characters'
import { withoutMarkdown } from '@/utils/markdown'

const FOLLOW_UP_START = '请基于以下搜索问题与 AI 答案摘要继续给出更具体、可执行的建议：\n\n搜索关键词：'

const MAX_QUERY_LENGTH = 120
const MAX_ANSWER_LENGTH = 600

/** Converts any value to a trimmed text with `\n` as its line breaks. */
export const normalizeLineBreaks = (value: unknown) =>
  String(value ?? '')
    .replaceAll('\r\n', '\n')
    .trim()

/** Truncates a text for a prompt without splitting an emoji, and collapses several empty lines into one. */
export function clipPromptText(value: unknown, maxLength: number): string {
  const text = normalizeLineBreaks(value).replace(/\n{3,}/g, '\n\n')
  if (text.length <= maxLength) return text
  // Counts an emoji as two, unlike `firstCharacters`: the length of a prompt is what matters.
  return `${firstCodeUnits(text, maxLength).trimEnd()}…`
}

/** The first message of a chat in which an agent continues from the AI answer to a search. */
export const buildFollowUpPrompt = ({ query, aiAnswer }: { query: string; aiAnswer: string }) =>
  [
    `${FOLLOW_UP_START}${clipPromptText(query, MAX_QUERY_LENGTH)}`,
    '',
    'AI 答案摘要：',
    clipPromptText(withoutMarkdown(aiAnswer), MAX_ANSWER_LENGTH),
  ].join('\n')

/** The search query in a message from `buildFollowUpPrompt`; `undefined` for other messages. */
export const getFollowUpQuery = (message: string) =>
  message.startsWith(FOLLOW_UP_START) ? message.slice(FOLLOW_UP_START.length).split('\n', 1)[0] : undefined
