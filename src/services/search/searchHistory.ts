import { pipe, transform, unknown } from 'valibot'
import { storedValue } from '@/platform/storedValue'

/** Recent searches, newest first: queries that opened a feature (`app`), and questions to the AI (`ai`). */
export type SearchHistory = { version: 1; app: string[]; ai: string[] }

export const SEARCH_HISTORY_KEY = 'solvane_home_search_history_v1'
const SEARCH_HISTORY_LIMIT = 20

const EMPTY_HISTORY: SearchHistory = { version: 1, app: [], ai: [] }

export function normalizeSearchHistory(value: unknown): SearchHistory {
  const { app, ai } = (value ?? {}) as Partial<Record<keyof SearchHistory, unknown>>
  return { version: 1, app: selectTexts(app), ai: selectTexts(ai) }
}

const selectTexts = (list: unknown): string[] =>
  Array.isArray(list) ? list.filter((item) => typeof item === 'string').slice(0, SEARCH_HISTORY_LIMIT) : []

export const searchHistory = storedValue(
  SEARCH_HISTORY_KEY,
  pipe(unknown(), transform(normalizeSearchHistory)),
  () => EMPTY_HISTORY,
)

export const loadSearchHistory = searchHistory.read
export const saveSearchHistory = (history: SearchHistory) => void searchHistory.write(history)

/** Adds a text at the front of a list, or moves it there. Blank texts are ignored. */
export function pushRecentItem(list: readonly string[], text: string, limit: number): string[] {
  const item = text.trim()
  const others = list.filter((other) => other !== item)
  return (item ? [item, ...others] : [...list]).slice(0, limit)
}

export const rememberSearch = (kind: 'app' | 'ai', text: string) =>
  void searchHistory.change((history) => ({
    ...history,
    [kind]: pushRecentItem(history[kind], text, SEARCH_HISTORY_LIMIT),
  }))

/** Returns a function that restores the history, behind any newer searches. */
export function clearSearchHistory(): () => void {
  const before = loadSearchHistory()
  saveSearchHistory(EMPTY_HISTORY)
  const restore = (now: SearchHistory) =>
    normalizeSearchHistory({
      app: [...new Set([...now.app, ...before.app])],
      ai: [...new Set([...now.ai, ...before.ai])],
    })
  return () => void searchHistory.change(restore)
}
