/**
 * Parses CSV into rows of fields. Quoted fields may contain delimiters, line feeds and doubled quotes.
 * A final line feed begins another row, which has one empty field.
 */
export function parseCsvText(text: string, delimiter = ','): string[][] {
  const rows: string[][] = []
  let row: string[] = []
  let field = ''
  let isQuoted = false
  for (let index = 0; index < text.length; index++) {
    const character = text[index]!
    if (isQuoted) {
      if (character !== '"') field += character
      else if (text[index + 1] === '"') {
        field += '"'
        index++
      } else isQuoted = false
    } else if (character === '"') isQuoted = true
    else if (character === delimiter) {
      row.push(field)
      field = ''
    } else if (character === '\n') {
      rows.push([...row, field])
      row = []
      field = ''
    } else if (character !== '\r') field += character
  }
  return [...rows, [...row, field]]
}

type CsvCell = string | number | null | undefined

/** Quotes a cell if necessary; `null` and `undefined` become empty. */
export function escapeCsvCell(value: CsvCell): string {
  const text = String(value ?? '')
  return /[",\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text
}

export const toCsvText = (rows: readonly (readonly CsvCell[])[]) =>
  rows.map((row) => row.map(escapeCsvCell).join()).join('\n')
