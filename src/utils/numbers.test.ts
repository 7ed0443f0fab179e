import { expect, test } from 'vitest'
import { readNumber } from './numbers'

test.each([
  ['172.5', 172.5],
  ['172,5', 172.5],
  [' １２．５ ', 12.5],
  ['1,200', undefined],
  ['1,200,50', undefined],
  ['12kg', undefined],
  ['', undefined],
])('%j reads as %s', (text, value) => expect(readNumber(text)).toBe(value))
