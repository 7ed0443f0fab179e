/** Truncates a text to a number of UTF-16 code units, dropping half an emoji (a lone surrogate) at the end. */
export const firstCodeUnits = (text: string, count: number) => text.slice(0, count).replace(/[\uD800-\uDBFF]$/, '')

/** The most UTF-16 code units in one visible character, such as an emoji. Avoids segmenting all of a long text. */
const LONGEST_CHARACTER = 40

/** Truncates a text to `count` visible characters. An emoji counts as one, and is never split. */
export function firstCharacters(text: string, count: number): string {
  const beginning = [...new Intl.Segmenter().segment(text.slice(0, count * LONGEST_CHARACTER))]
  return beginning
    .slice(0, count)
    .map(({ segment }) => segment)
    .join('')
}
