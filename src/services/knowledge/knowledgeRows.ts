/** Converts CSV tables to entries of the knowledge base. */

import { parseCsvText } from '@/utils/csv'

/** Cells by column name, in the order of the columns. An object would sort numeric names such as 2024 first. */
export type CsvRow = Map<string, string>

export type KnowledgeEntryInput = {
  /** The subject of the entry. */
  primaryKey: string
  /** The row as text: 名称：紫水晶。功效：安神 */
  content: string
  /** The primary key first. */
  keywords: string[]
  metadata: CsvRow
}

const DELIMITERS = [',', '\t', ';', '|']
const BETWEEN_KEYWORDS = /[,，/、\s]+/

/** The rows below the header, by column name. (`parseCsvText` only splits a text into cells.) */
export const parseCSV = (text = ''): CsvRow[] => parseCSVWithRepeats(text).rows

/**
 * Like `parseCSV`, but also tells which names several columns share (`repeated`): each row has only the last cell of
 * these columns.
 */
export function parseCSVWithRepeats(text: string): { rows: CsvRow[]; repeated: string[] } {
  const table = text.replace(/^\uFEFF/, '')
  const rows = parseCsvText(table, findDelimiter(table)).map((row) => row.map((cell) => cell.trim()))
  const [header = [], ...body] = rows.filter((row) => row.some(Boolean))
  const columns = header.map((name, index) => name || `col_${index + 1}`)
  return {
    rows: body
      .map((row) => new Map(columns.map((column, index) => [column, row[index] ?? ''])))
      .filter((row) => [...row.values()].some(Boolean)),
    repeated: [...new Set(columns.filter((column, index) => columns.indexOf(column) < index))],
  }
}

/** The most frequent delimiter in the first line; in a tie, the first of `DELIMITERS`. */
function findDelimiter(text: string): string {
  const [line = ''] = text.split('\n', 1)
  const counts = DELIMITERS.map((delimiter) => line.split(delimiter).length)
  return DELIMITERS[counts.indexOf(Math.max(...counts))]!
}

/**
 * Converts each row of a CSV table to an entry of the knowledge base. Its subject is the cell in `keyColumn`; its
 * keywords are the subject, and the words in `keywordColumns` that are longer than one character.
 */
export const processCSVData = (
  rows: readonly CsvRow[],
  keyColumn: string,
  keywordColumns: readonly string[],
): KnowledgeEntryInput[] =>
  rows.map((row) => {
    const primaryKey = row.get(keyColumn) || 'Unknown'
    const words = keywordColumns.flatMap((column) => (row.get(column) ?? '').split(BETWEEN_KEYWORDS))
    const cells = [...row].filter(([, cell]) => cell)
    return {
      primaryKey,
      content: cells.map(([column, cell]) => `${column}：${cell}`).join('。'),
      keywords: [...new Set([primaryKey, ...words.filter(({ length }) => length > 1)])],
      metadata: row,
    }
  })
