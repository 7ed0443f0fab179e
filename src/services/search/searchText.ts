/** Lower case, with a single space for each run of white space. Full-width spaces count as white space, too. */
export const normalizeSearchText = (text: string | undefined) => (text ?? '').toLowerCase().replace(/\s+/g, ' ').trim()

/** Scores a match from 0 (none) to 10 (equal). Both texts must be normalised. */
export function scoreTextMatch(text: string, query: string): number {
  if (!query) return 0
  if (text === query) return 10
  if (text.startsWith(query)) return 8
  return text.includes(query) ? 4 : 0
}
