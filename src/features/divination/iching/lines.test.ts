import { expect, test } from 'vitest'
import { HEXAGRAMS } from '@/services/catalogue/hexagrams'
import { DESCRIPTIONS } from './descriptions'
import { findMovingLines, formHexagrams, type LineValue, recoverLines } from './lines'

test.each<[lines: LineValue[], primary: string, changed: string | undefined, moving: number[]]>([
  [[8, 8, 8, 8, 8, 8], '坤', undefined, []],
  [[6, 6, 6, 6, 6, 6], '坤', '乾', [0, 1, 2, 3, 4, 5]],
  [[9, 8, 8, 8, 8, 8], '复', '坤', [0]],
  [[7, 7, 8, 8, 8, 8], '临', undefined, []],
  [[7, 8, 8, 6, 7, 8], '屯', '随', [3]],
])('the lines %j form %s and turn into %s', (lines, primary, changed, moving) => {
  const hexagrams = formHexagrams(lines)
  expect([hexagrams.primary.name, hexagrams.changed?.name]).toEqual([primary, changed])
  expect(findMovingLines(lines)).toEqual(moving)
  expect(recoverLines(hexagrams.primary, hexagrams.changed)).toEqual(lines)
})

/** Printed in large type under the hexagram, so it is one short sentence without a full stop. */
const COMMENTARY = /^(?=.{9,25}$)[^，。；]+(，[^，。；]+)+$/

test('each hexagram has its own short commentary, which names it', () => {
  expect(new Set(DESCRIPTIONS).size).toBe(64)
  for (const [index, description] of DESCRIPTIONS.entries()) {
    expect(description).toMatch(COMMENTARY)
    // The first one (乾) says 健 instead of its name.
    if (index > 0) expect(description).toContain(HEXAGRAMS[index]!.name)
  }
})
