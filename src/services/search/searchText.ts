/** Small rules for the texts that people search with, and for what of them goes into a prompt. */

/** Lower case, and one blank for every run of white space, that of the ideographic keyboard included. */
export const normalizeSearchText = (text: string | undefined) => (text ?? '').toLowerCase().replace(/\s+/g, ' ').trim()

/** How well a normalised text matches a normalised query. */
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

/** Cuts a text for a prompt, never through the middle of a character. */
export function clipPromptText(value: unknown, length: number): string {
  const text = normalizeLineBreaks(value).replace(/\n{3,}/g, '\n\n')
  if (text.length <= length) return text
  const start = text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '')
  return `${start.trimEnd()}…`
}

/** Where Markdown is not drawn, its marks would only be in the way. */
export const withoutMarks = (text: string) => text.replace(/^\s*#+\s|\*\*|`/gm, '')

const FOLLOW_UP = '请基于以下搜索问题与 AI 答案摘要继续给出更具体、可执行的建议：\n\n搜索关键词：'

/** The opening message of a chat with an agent that goes on from an answered search. */
export const buildFollowUpPrompt = ({ query, aiAnswer }: { query: string; aiAnswer: string }) =>
  [`${FOLLOW_UP}${clipPromptText(query, 120)}`, '', 'AI 答案摘要：', clipPromptText(withoutMarks(aiAnswer), 600)].join(
    '\n',
  )

/** What was searched for, when a message is such an opening. */
export const getFollowUpQuery = (message: string) =>
  message.startsWith(FOLLOW_UP) ? message.slice(FOLLOW_UP.length).split('\n', 1)[0] : undefined

const SAMPLE_ITEMS = 6
const KEPT_KEYS = 24

/** Keeps a value small enough for a prompt, one level deep. */
export function summarizeForPrompt(value: unknown): unknown {
  if (Array.isArray(value)) return { _type: 'array', length: value.length, sample: value.slice(0, SAMPLE_ITEMS) }
  if (typeof value !== 'object' || value === null) return value
  const entries = Object.entries(value)
  if (entries.length <= KEPT_KEYS) return value
  return { ...Object.fromEntries(entries.slice(0, KEPT_KEYS)), _moreKeys: entries.length - KEPT_KEYS }
}
