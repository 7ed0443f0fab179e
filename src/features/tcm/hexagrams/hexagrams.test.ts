import { expect, test } from 'vitest'
import { PALACE_HEXAGRAMS } from './palaceHexagrams'
import { getDayPracticePlan } from './practice'
import { getCurrentSovereignHexagram, getSovereignLines, SOVEREIGN_HEXAGRAMS } from './sovereignHexagrams'

test.each([
  ['2026-02-16', '临'],
  ['2026-02-17', '泰'],
  ['2026-12-22', '复'],
  // The Chinese calendar of `Intl` begins this lunar year a day late, on February 7.
  ['2027-02-05', '临'],
  ['2027-02-06', '泰'],
  // The last day of a leap sixth month.
  ['2025-08-22', '遁'],
  ['2025-08-23', '否'],
])('%s is in the month of %s', (dateKey, name) => {
  expect(getCurrentSovereignHexagram(new Date(`${dateKey}T23:30`)).name).toBe(name)
})

const toFigure = (lines: readonly boolean[]) => lines.map((isUnbroken) => (isUnbroken ? '1' : '0')).join('')
const turn = (figure: string) => [...figure].reverse().join('')

const palaces = PALACE_HEXAGRAMS.map((hexagram) => ({ ...hexagram, figure: toFigure(hexagram.lines) }))

test('the 36 palaces contain each of the 64 hexagrams once', () => {
  expect(palaces).toHaveLength(36)
  expect(new Set(palaces.flatMap(({ figure }) => [figure, turn(figure)])).size).toBe(64)
  const singles = palaces.filter(({ type }) => type === '皆')
  expect(singles.map(({ name }) => name)).toEqual(['乾', '坤', '颐', '大过', '坎', '离', '中孚', '小过'])
})

test.each(SOVEREIGN_HEXAGRAMS)('$name has the same lines as in its palace', (hexagram) => {
  const { name, figure } = palaces.find((palace) => [palace.name, palace.pair].includes(hexagram.name))!
  expect(toFigure(getSovereignLines(hexagram))).toBe(name === hexagram.name ? figure : turn(figure))
})

test('plans the practice of a weekday, for an unknown id with the first hexagram', () => {
  expect(getDayPracticePlan('unknown', new Date('2026-12-25T12:00'))).toEqual({
    hexagram: SOVEREIGN_HEXAGRAMS[0],
    plan: { day: '周五', organ: '三焦', exercise: '静坐调息' },
  })
})
