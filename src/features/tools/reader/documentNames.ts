/** Derives the format, MIME type and collection name from a file name. */

export const FORMATS = ['markdown', 'json', 'csv', 'text'] as const
export type DocumentFormat = (typeof FORMATS)[number]

const FORMAT_OF: Readonly<Record<string, DocumentFormat>> = {
  md: 'markdown',
  markdown: 'markdown',
  json: 'json',
  csv: 'csv',
}

const TYPE_OF: Readonly<Record<DocumentFormat, string>> = {
  markdown: 'text/markdown;charset=utf-8',
  json: 'application/json;charset=utf-8',
  csv: 'text/csv;charset=utf-8',
  text: 'text/plain;charset=utf-8',
}

/** The extension of a file name or URL in lower case, or an empty string. Cuts both at `?` and `#`. */
export function getFileExtension(name: string): string {
  const file = name.split(/[?#]/, 1)[0]!.split('/').at(-1)!
  return file.includes('.') ? file.split('.').at(-1)!.toLowerCase() : ''
}

export function getDocumentFormat(name: string): DocumentFormat {
  const extension = getFileExtension(name)
  return Object.hasOwn(FORMAT_OF, extension) ? FORMAT_OF[extension]! : 'text'
}

export const getMimeType = (name: string) => TYPE_OF[getDocumentFormat(name)]

/** The name of a CSV file without its extension. */
export function getCollectionName(name: string): string {
  const whole = name.trim() || 'CSV导入'
  const end = whole.toLowerCase().lastIndexOf('.csv')
  const stem = end > 0 && whole.slice(0, end).trim()
  return stem || whole
}
