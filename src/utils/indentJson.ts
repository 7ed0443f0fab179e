/** Deeply nested, a short text would fill the memory with blanks. */
const LONGEST = 50_000_000

/** Only an empty list or object leaves a line feed between its brackets: strings have none. */
const EMPTY = /([[{])\n\s*([\]}])/g

/**
 * Lays out a JSON text with one member a line, or answers nothing when it is none. Numbers stay as they are written: the
 * last digits of a card number would be lost by reading it.
 */
export function indentJson(text: string): string | undefined {
  if (!isJson(text)) return undefined
  const tokens = /["[\]{},:]|[^\s"[\]{},:]+/g
  let indented = ''
  let line = '\n'
  for (let found = tokens.exec(text); found; found = tokens.exec(text)) {
    const [token] = found
    if (token === '"') {
      tokens.lastIndex = findStringEnd(text, found.index)
      indented += withoutNeedlessEscapes(text.slice(found.index, tokens.lastIndex))
    } else if (token === '[' || token === '{') {
      line += '  '
      indented += token + line
    } else if (token === ']' || token === '}') {
      line = line.slice(0, -2)
      indented += line + token
    } else if (token === ',') indented += token + line
    else indented += token === ':' ? ': ' : token
    if (indented.length > LONGEST) return text
  }
  return indented.replace(EMPTY, '$1$2')
}

function isJson(text: string): boolean {
  try {
    JSON.parse(text)
    return true
  } catch {
    return false
  }
}

/** Regular expressions give up on a string with millions of escapes. */
function findStringEnd(text: string, start: number): number {
  let end = start + 1
  while (text[end] !== '"') end += text[end] === '\\' ? 2 : 1
  return end + 1
}

/** Many programs escape all that is not English. */
const withoutNeedlessEscapes = (string: string) => (string.includes('\\') ? JSON.stringify(JSON.parse(string)) : string)
