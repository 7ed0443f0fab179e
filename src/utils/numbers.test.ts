import { expect, test } from 'vitest'
import { readNumber } from './numbers'

test.each([
  ['172.5', 172.5],
  ['172,5', 172.5],
  [' １２．５ ', 12.5],
  ['1,200', undefined],
  ['1,234.5', 1234.5],
  ['-12,345,678.90', -12_345_678.9],
  ['1,23.4', undefined],
  ['1,200,50', undefined],
  ['12kg', undefined],
  ['', undefined],
])('%j reads as %s', (text, value) => expect(readNumber(text)).toBe(value))
