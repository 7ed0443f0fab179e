import { expect, test } from 'vitest'
import { parseCsvText } from './csv'

test.each([
  ['a,b\r\nc', [['a', 'b'], ['c']]],
  ['"x, y\n""z""",2\n', [['x, y\n"z"', '2'], ['']]],
  ['"a","b""b","c\nd"', [['a', 'b"b', 'c\nd']]],
  ['mid"dle, part"', [['middle, part']]],
  ['', [['']]],
])('parses %j', (text, rows) => {
  expect(parseCsvText(text)).toEqual(rows)
})
