import { expect, test } from 'vitest'
import { parseNumber, readPriceText, readWholePrice } from './numbers'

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
])('parses %j as %s', (text, value) => expect(parseNumber(text)).toBe(value))

test.each([
  ['1,298', 1298],
  ['￥298.00', 298],
  ['¥ 1,234,567.5 元', 1_234_567.5],
  ['59,4', 59.4],
  ['1.298,00', 1298],
  ['80元', 80],
  ['59,90元', 59.9],
  ['1,298.50元', 1298.5],
  ['RMB 298', 298],
  ['CN¥1,298', 1298],
  ['人民币298元', 298],
  ['免费', undefined],
])('parses the price %j as %s', (text, price) => expect(readPriceText(text)).toBe(price))

test('readWholePrice rejects prices followed by other characters', () => {
  expect(['￥1,298.00', '3折', '80元'].map(readWholePrice)).toEqual([1298, undefined, undefined])
})
