/** No character is longer than this, and a text may be long. */
const LONGEST_CHARACTER = 40

/** The beginning of a text in characters as people see them: an emoji is one, and never cut. */
export function firstCharacters(text: string, count: number): string {
  const beginning = [...new Intl.Segmenter().segment(text.slice(0, count * LONGEST_CHARACTER))]
  return beginning
    .slice(0, count)
    .map(({ segment }) => segment)
    .join('')
}
