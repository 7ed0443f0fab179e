import { FURTHER_INDEX, SEARCH_INDEX, type SearchIndexEntry } from './searchIndex'

const MAX_RESULTS = 12
/** Puts a part of a feature before a feature that matches equally well. */
const POINT_BONUS = 6

const compact = (text: string) => text.toLowerCase().replace(/\s+/g, '')

/** Scores how well an entry matches the query; 0 if it doesn't. */
export function scoreSearchEntry(entry: SearchIndexEntry, query: string): number {
  const wanted = compact(query)
  if (!wanted) return 0
  const label = compact(entry.label)
  const keywords = entry.keywords.map(compact)
  const words = query.trim().split(/\s+/).map(compact)
  const score = scoreLabel(label, wanted) + scoreKeywords(keywords, wanted) + scoreWords(label, keywords, words)
  return score > 0 && entry.kind === 'point' ? score + POINT_BONUS : score
}

function scoreLabel(label: string, wanted: string) {
  if (label === wanted) return 100
  if (label.startsWith(wanted)) return 80
  return label.includes(wanted) ? 60 : 0
}

function scoreKeywords(keywords: readonly string[], wanted: string) {
  if (keywords.includes(wanted)) return 55
  if (keywords.some((keyword) => keyword.startsWith(wanted))) return 45
  return keywords.some((keyword) => keyword.includes(wanted)) ? 35 : 0
}

/** Several words only score if each of them is found. */
function scoreWords(label: string, keywords: readonly string[], words: readonly string[]) {
  if (words.length < 2) return 0
  let score = 20
  for (const word of words) {
    if (label.includes(word)) score += 10
    else if (keywords.some((keyword) => keyword.includes(word))) score += 8
    else return 0
  }
  return score
}

const NAMES = [...SEARCH_INDEX, ...FURTHER_INDEX].flatMap(({ label, keywords }) => [label, ...keywords])
/** Names and keywords to look for inside a longer query; single characters would match too often. */
const WORDS = [...new Set(NAMES.map(compact))].filter((word) => word.length > 1)

/** If nothing matches the whole query, searches for the names and keywords that it contains. */
export function findFeatures(query: string): SearchIndexEntry[] {
  const found = findAny([query])
  if (found.length > 0) return found
  const text = compact(query)
  return findAny(WORDS.filter((word) => text.includes(word)))
}

/** Sorted by score; of equal scores, the shorter name comes first. */
function findAny(queries: readonly string[]): SearchIndexEntry[] {
  const found = findIn(SEARCH_INDEX, queries)
  const foundFeatures = new Set(found.map(({ entry }) => entry.parentKey ?? entry.key))
  const further = findIn(FURTHER_INDEX, queries).filter(({ entry }) => !foundFeatures.has(entry.key))
  return [...found, ...further]
    .sort((a, b) => b.score - a.score || a.entry.label.length - b.entry.label.length)
    .slice(0, MAX_RESULTS)
    .map(({ entry }) => entry)
}

const findIn = (index: readonly SearchIndexEntry[], queries: readonly string[]) =>
  index
    .map((entry) => ({ entry, score: queries.reduce((sum, query) => sum + scoreSearchEntry(entry, query), 0) }))
    .filter(({ score }) => score > 0)
