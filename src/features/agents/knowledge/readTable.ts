import { parseCSVWithRepeats } from '@/services/knowledge/knowledgeRows'

/** A parsed table, with the columns that contain the titles and the keywords of its entries. */
export type ParsedTable = ReturnType<typeof parseCSVWithRepeats> & {
  headers: string[]
  keyColumn: string
  keywordColumns: string[]
}

/** Occurs in almost every file that is not plain text. */
const NUL = '\0'

/** `undefined` if the text contains no table. */
export function readTable(text: string): ParsedTable | undefined {
  if (text.includes(NUL)) return undefined
  const { rows, repeated } = parseCSVWithRepeats(text)
  const headers = [...(rows[0]?.keys() ?? [])]
  const [keyColumn, ...keywordColumns] = headers
  return keyColumn === undefined ? undefined : { rows, repeated, headers, keyColumn, keywordColumns }
}
