import { expect, test } from 'vitest'
import { indentJson } from './indentJson'

test.each([
  '{"a":[1,{"b":[true,null]}],"c":{}, "d" : [ ] ,"e":[[],[{}]]}',
  '["[ ]{\\n}, \\"a\\": \\\\",":","\\\\\\\\","{}"]',
  '{"\\u4e2d\\u6587":"\\ud83d\\ude00 http:\\/\\/a.example \\u0022"}',
  ' "[1, 2]" ',
  '\t-1.5e-7\n',
])('indents %s as JSON.stringify does', (text) => {
  expect(indentJson(text)).toBe(JSON.stringify(JSON.parse(text), null, 2))
})

test('keeps all digits of numbers, and duplicate keys', () => {
  expect(indentJson('{"card":6222021234567890123,"card":[1.0,1E400,-0]}')).toBe(
    '{\n  "card": 6222021234567890123,\n  "card": [\n    1.0,\n    1E400,\n    -0\n  ]\n}',
  )
})

test.each(['', '{', "{'a': 1}", '[1,]', '01'])('"%s" is invalid', (text) => expect(indentJson(text)).toBeUndefined())

test('returns a text unchanged if its indentation would fill the memory', () => {
  const deep = '['.repeat(100_000) + ']'.repeat(100_000)
  expect(indentJson(deep) === deep).toBe(true)
})

test('copies a string with millions of escapes', () => {
  const long = `"${'\\n\\"'.repeat(2_000_000)}"`
  expect(indentJson(long) === long).toBe(true)
})
