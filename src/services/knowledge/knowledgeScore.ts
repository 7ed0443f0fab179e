/** Scores how well an entry of the knowledge base matches a question. */

/**
 * Points for a match. The key counts more than the keywords, and these more than the content. The content gets points
 * for the whole question or else for each of its words, and more if it contains at least half of them, or even all.
 */
const KEY_EQUAL = 100
const KEY_CONTAINED = 50
const KEYWORD_EQUAL = 30
const KEYWORD_CONTAINED = 10
const CONTENT_HAS_QUESTION = 20
const CONTENT_HAS_WORD = 2
const CONTENT_HAS_HALF_THE_WORDS = 10
const CONTENT_HAS_ALL_WORDS = 10

type EntryTexts = { primaryKey: string; keywords: readonly string[]; content: string }
/** The texts of an entry in lower case. */
export type NormalizedEntry = EntryTexts
/** A question in lower case, as a whole and split at its spaces, with the titles of the entries that it mentions. */
export type NormalizedQuestion = { text: string; words: readonly string[]; titles: readonly string[] }

/** `titles`: those of all entries, in lower case. */
export function normalizeQuestion(question: string, titles: readonly string[] = []): NormalizedQuestion {
  const text = question.toLowerCase().trim()
  return {
    text,
    words: text.split(/\s+/).filter(Boolean),
    titles: [...new Set(titles.filter((title) => mentions(text, title)))],
  }
}

/** Whether a text contains a word of at least two characters. B12 doesn't mention B1. */
function mentions(text: string, word: string) {
  if (word.length < 2 || !text.includes(word)) return false
  const [, ...rests] = text.split(word)
  return !/\d$/.test(word) || rests.some((rest) => !/^\d/.test(rest))
}

export const normalizeEntry = ({ primaryKey, keywords, content }: EntryTexts): NormalizedEntry => ({
  primaryKey: primaryKey.toLowerCase(),
  keywords: keywords.map((keyword) => keyword.toLowerCase()),
  content: content.toLowerCase(),
})

export function scoreEntry(entry: NormalizedEntry, question: NormalizedQuestion): number {
  const named = scoreKey(entry, question) + scoreKeywords(entry, question)
  return (named || scoreMentions(entry, question)) + scoreContent(entry, question)
}

function scoreKey({ primaryKey }: NormalizedEntry, { text }: NormalizedQuestion) {
  if (primaryKey === text) return KEY_EQUAL
  return primaryKey.includes(text) ? KEY_CONTAINED : 0
}

function scoreKeywords({ keywords }: NormalizedEntry, { text, words }: NormalizedQuestion) {
  let score = 0
  for (const keyword of keywords) {
    if (keyword === text) score += KEYWORD_EQUAL
    else if (words.some((word) => keyword.includes(word))) score += KEYWORD_CONTAINED
  }
  return score
}

/** Chinese questions have no spaces to split at, so they are searched for the key and keywords of the entry. */
function scoreMentions({ primaryKey, keywords }: NormalizedEntry, { text, titles }: NormalizedQuestion) {
  // Occurrences within a longer title don't count.
  const isMentioned = (word: string) => {
    if (!mentions(text, word)) return false
    const longer = titles.filter((title) => title.length > word.length && title.includes(word))
    const rest = longer.reduce((left, title) => left.replaceAll(title, '\n'), text)
    return mentions(rest, word)
  }
  return (isMentioned(primaryKey) ? KEY_CONTAINED : 0) + keywords.filter(isMentioned).length * KEYWORD_CONTAINED
}

function scoreContent({ content }: NormalizedEntry, { text, words }: NormalizedQuestion) {
  if (content.includes(text)) return CONTENT_HAS_QUESTION
  const found = words.filter((word) => content.includes(word))
  const score = found.filter(({ length }) => length > 1).length * CONTENT_HAS_WORD
  if (words.length < 2) return score
  const hasHalf = found.length * 2 >= words.length
  const hasAll = found.length === words.length
  return score + (hasHalf ? CONTENT_HAS_HALF_THE_WORDS : 0) + (hasAll ? CONTENT_HAS_ALL_WORDS : 0)
}
