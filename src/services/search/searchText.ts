/**
 * Normalises and matches search texts, shortens texts and records for prompts, and writes the first message of a chat
 * that continues from an AI search.
 */

/** Lower case, with a single space for each run of white space. Full-width spaces count as white space, too. */
export const normalizeSearchText = (text: string | undefined) => (text ?? '').toLowerCase().replace(/\s+/g, ' ').trim()

/** Scores a match from 0 (none) to 10 (equal). Both texts must be normalised. */
export function scoreTextMatch(text: string, query: string): number {
  if (!query) return 0
  if (text === query) return 10
  if (text.startsWith(query)) return 8
  return text.includes(query) ? 4 : 0
}

/** Also removes white space at both ends. */
const normalizeLineBreaks = (text: string) => text.replaceAll('\r\n', '\n').trim()

/** Truncates a text for a prompt without splitting an emoji, and collapses several empty lines into one. */
export function clipPromptText(longText: string, maxLength: number): string {
  const text = normalizeLineBreaks(longText).replace(/\n{3,}/g, '\n\n')
  if (text.length <= maxLength) return text
  // Counts an emoji as two, unlike `firstCharacters`: the length of a prompt is what matters.
  const start = text.slice(0, maxLength).replace(/[\uD800-\uDBFF]$/, '')
  return `${start.trimEnd()}…`
}

/** Removes the Markdown of headings, bold text and code, for places that show plain text. */
export const withoutMarkdown = (text: string) => text.replace(/^\s*#+\s|\*\*|`/gm, '')

const FOLLOW_UP_START = '请基于以下搜索问题与 AI 答案摘要继续给出更具体、可执行的建议：\n\n搜索关键词：'

const MAX_QUERY_LENGTH = 120
const MAX_ANSWER_LENGTH = 600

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

const MAX_ITEMS = 6
const MAX_KEYS = 24

/** For prompts: replaces a list by its length and first items, and shortens a large object. Nested values stay. */
export function summarizeForPrompt(value: unknown): unknown {
  if (Array.isArray(value)) return { _type: 'array', length: value.length, sample: value.slice(0, MAX_ITEMS) }
  if (typeof value !== 'object' || value === null) return value
  const entries = Object.entries(value)
  if (entries.length <= MAX_KEYS) return value
  return { ...Object.fromEntries(entries.slice(0, MAX_KEYS)), _moreKeys: entries.length - MAX_KEYS }
}
