/** Normalises and matches search texts, and shortens texts and records for prompts. */

/** Lower case, with a single space for each run of white space. Full-width spaces count as white space, too. */
export const normalizeSearchText = (text: string | undefined) => (text ?? '').toLowerCase().replace(/\s+/g, ' ').trim()

/** Scores a match from 0 (none) to 10 (equal). Both texts must be normalised. */
export function scoreTextMatch(text: string, query: string): number {
  if (!query) return 0
  if (text === query) return 10
  if (text.startsWith(query)) return 8
  return text.includes(query) ? 4 : 0
}

export const normalizeLineBreaks = (value: unknown) =>
  String(value ?? '')
    .replaceAll('\r\n', '\n')
    .trim()

/** Truncates a text for a prompt without splitting an emoji, and collapses several empty lines into one. */
export function clipPromptText(value: unknown, length: number): string {
  const text = normalizeLineBreaks(value).replace(/\n{3,}/g, '\n\n')
  if (text.length <= length) return text
  const start = text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '')
  return `${start.trimEnd()}…`
}

/** Removes the Markdown of headings, bold text and code, for places that show plain text. */
export const withoutMarks = (text: string) => text.replace(/^\s*#+\s|\*\*|`/gm, '')

const FOLLOW_UP = '请基于以下搜索问题与 AI 答案摘要继续给出更具体、可执行的建议：\n\n搜索关键词：'

/** The first message of a chat in which an agent continues from the AI answer to a search. */
export const buildFollowUpPrompt = ({ query, aiAnswer }: { query: string; aiAnswer: string }) =>
  [`${FOLLOW_UP}${clipPromptText(query, 120)}`, '', 'AI 答案摘要：', clipPromptText(withoutMarks(aiAnswer), 600)].join(
    '\n',
  )

/** The search query in a message from `buildFollowUpPrompt`; `undefined` for other messages. */
export const getFollowUpQuery = (message: string) =>
  message.startsWith(FOLLOW_UP) ? message.slice(FOLLOW_UP.length).split('\n', 1)[0] : undefined

const SAMPLE_ITEMS = 6
const KEPT_KEYS = 24

/** For prompts: replaces a list by its length and first items, and shortens a large object. Nested values stay. */
export function summarizeForPrompt(value: unknown): unknown {
  if (Array.isArray(value)) return { _type: 'array', length: value.length, sample: value.slice(0, SAMPLE_ITEMS) }
  if (typeof value !== 'object' || value === null) return value
  const entries = Object.entries(value)
  if (entries.length <= KEPT_KEYS) return value
  return { ...Object.fromEntries(entries.slice(0, KEPT_KEYS)), _moreKeys: entries.length - KEPT_KEYS }
}
