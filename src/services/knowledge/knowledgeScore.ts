/** Scores how well an entry of the knowledge base matches a question. */

/** The texts of an entry in lower case. */
export type ComparedEntry = { primaryKey: string; keywords: readonly string[]; content: string }
/** A question in lower case, as a whole and split at its spaces, with the titles of the entries that it mentions. */
export type ComparedQuestion = { text: string; words: readonly string[]; titles: readonly string[] }

/** `titles`: those of all entries, in lower case. */
export function toComparedQuestion(question: string, titles: readonly string[] = []): ComparedQuestion {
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

export const toComparedEntry = ({ primaryKey, keywords, content }: ComparedEntry): ComparedEntry => ({
  primaryKey: primaryKey.toLowerCase(),
  keywords: keywords.map((keyword) => keyword.toLowerCase()),
  content: content.toLowerCase(),
})

export function scoreEntry(entry: ComparedEntry, question: ComparedQuestion): number {
  const named = scoreKey(entry, question) + scoreKeywords(entry, question)
  return (named || scoreMentions(entry, question)) + scoreContent(entry, question)
}

function scoreKey({ primaryKey }: ComparedEntry, { text }: ComparedQuestion) {
  if (primaryKey === text) return 100
  return primaryKey.includes(text) ? 50 : 0
}

function scoreKeywords({ keywords }: ComparedEntry, { text, words }: ComparedQuestion) {
  let score = 0
  for (const keyword of keywords) {
    if (keyword === text) score += 30
    else if (words.some((word) => keyword.includes(word))) score += 10
  }
  return score
}

/** Chinese questions have no spaces to split at, so they are searched for the key and keywords of the entry. */
function scoreMentions({ primaryKey, keywords }: ComparedEntry, { text, titles }: ComparedQuestion) {
  // Occurrences within a longer title don't count.
  const isMentioned = (word: string) => {
    if (!mentions(text, word)) return false
    const longer = titles.filter((title) => title.length > word.length && title.includes(word))
    const rest = longer.reduce((left, title) => left.replaceAll(title, '\n'), text)
    return mentions(rest, word)
  }
  return (isMentioned(primaryKey) ? 50 : 0) + keywords.filter(isMentioned).length * 10
}

function scoreContent({ content }: ComparedEntry, { text, words }: ComparedQuestion) {
  if (content.includes(text)) return 20
  const found = words.filter((word) => content.includes(word))
  const score = found.filter(({ length }) => length > 1).length * 2
  if (words.length < 2) return score
  return score + (found.length * 2 >= words.length ? 10 : 0) + (found.length === words.length ? 10 : 0)
}
