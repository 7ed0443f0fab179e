import { parseTable } from '@/services/knowledge/knowledgeRows'

/** A table that was read, and what its columns are for. */
export type ReadTable = ReturnType<typeof parseTable> & {
  headers: string[]
  keyColumn: string
  keywordColumns: string[]
}

/** No text holds this character, but almost every other file does when it is read as one. */
const NO_TEXT = '\0'

/** Nothing when the text holds no table. */
export function readTable(text: string): ReadTable | undefined {
  if (text.includes(NO_TEXT)) return undefined
  const { rows, repeated } = parseTable(text)
  const headers = [...(rows[0]?.keys() ?? [])]
  const [keyColumn, ...keywordColumns] = headers
  return keyColumn === undefined ? undefined : { rows, repeated, headers, keyColumn, keywordColumns }
}
