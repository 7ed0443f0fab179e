/** Longer results are not indented: the indentation of a short but deeply nested text could fill the memory. */
const MAX_CHARACTERS = 50_000_000

/** An empty list or object after indenting. Strings can't match, as they contain no line feeds. */
const EMPTY = /([[{])\n\s*([\]}])/g

/**
 * Indents JSON; `undefined` if it is invalid. Numbers are copied as text, because parsing would change the last digits
 * of long ones, such as card numbers.
 */
export function indentJson(text: string): string | undefined {
  if (!isJson(text)) return undefined
  /** A quote or other punctuation mark, or a number or word. */
  const tokens = /["[\]{},:]|[^\s"[\]{},:]+/g
  let indented = ''
  let lineStart = '\n'
  for (let found = tokens.exec(text); found; found = tokens.exec(text)) {
    const [token] = found
    if (token === '"') {
      tokens.lastIndex = findStringEnd(text, found.index)
      indented += withoutNeedlessEscapes(text.slice(found.index, tokens.lastIndex))
    } else if (token === '[' || token === '{') {
      lineStart += '  '
      indented += token + lineStart
    } else if (token === ']' || token === '}') {
      lineStart = lineStart.slice(0, -2)
      indented += lineStart + token
    } else if (token === ',') indented += token + lineStart
    else indented += token === ':' ? ': ' : token
    if (indented.length > MAX_CHARACTERS) return text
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

/** A loop, because regular expressions fail on strings with millions of escapes. */
function findStringEnd(text: string, start: number): number {
  let end = start + 1
  while (text[end] !== '"') end += text[end] === '\\' ? 2 : 1
  return end + 1
}

/** Shows Chinese characters that a program has escaped, such as `\u4e2d`. */
const withoutNeedlessEscapes = (string: string) => (string.includes('\\') ? JSON.stringify(JSON.parse(string)) : string)
