import { expect, test } from 'vitest'
import { findHexagram, getHexagramLines, HEXAGRAMS } from './hexagrams'

test.each([
  ['100010', '屯'],
  ['010001', '蒙'],
  ['100000', '复'],
  ['011111', '姤'],
  ['110000', '临'],
  ['101010', '既济'],
])('the lines %s form %s', (lines, name) => {
  expect(findHexagram([...lines].map((line) => line === '1')).name).toBe(name)
})

test('no two hexagrams have the same lines', () => {
  expect(HEXAGRAMS.map((hexagram) => findHexagram(getHexagramLines(hexagram)))).toEqual(HEXAGRAMS)
  expect(HEXAGRAMS).toHaveLength(64)
})
