/** Text similarity by shared words, for AI models without embeddings. */

const MIN_SHARE = 0.25
const MIN_SHARED_WORDS = 3

/** Each pair of neighbouring Chinese characters, and each Latin word, without duplicates. */
export function listWords(text: string): string[] {
  const lower = text.toLowerCase()
  const pairs = (lower.match(/\p{Script=Han}+/gu) ?? []).flatMap((run) => {
    const characters = [...run]
    return characters.slice(1).map((character, index) => characters[index] + character)
  })
  return [...new Set([...pairs, ...(lower.match(/[a-z]{2,}/g) ?? [])])]
}

/** The share of the words that occur in the text; `undefined` if it is too low, unless `acceptAll`. */
export function compareWords(words: readonly string[], text: string, acceptAll = false): number | undefined {
  const lower = text.toLowerCase()
  const shared = words.filter((word) => lower.includes(word)).length
  const share = shared / Math.max(words.length, 1)
  const isSimilar = shared >= MIN_SHARED_WORDS && share >= MIN_SHARE
  return acceptAll || isSimilar ? share : undefined
}
