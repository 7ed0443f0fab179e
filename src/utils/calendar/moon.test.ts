import { expect, test } from 'vitest'
import { getLuckyHints, getMoonEnergy, getMoonPhase, getMoonSign } from './moon'

// Published times: a solar eclipse (new moon), a lunar eclipse (full moon), a last quarter and a new moon.
test.each([
  ['2024-04-08T18:21:00Z', '新月', 0, '白羊座'],
  ['2025-03-14T06:55:00Z', '满月', 100, '处女座'],
  ['2024-01-04T03:30:00Z', '下弦月', 50, '天秤座'],
  ['2000-01-06T18:14:00Z', '新月', 0, '摩羯座'],
])('at %s the moon was a %s, %i percent illuminated, in %s', (instant, phase, illumination, sign) => {
  expect(getMoonPhase(new Date(instant))).toMatchObject({ name: phase, illumination })
  expect(getMoonSign(new Date(instant))).toBe(sign)
})

test('returns the age in days and as a fraction of the cycle', () => {
  expect(getMoonPhase(new Date('2025-03-14T06:55:00Z'))).toMatchObject({ ageDays: 14.8, cyclePercent: 0.5 })
})

test('getMoonEnergy scores illumination and sign, and returns the local date', () => {
  const full = getMoonEnergy(new Date('2025-03-13T23:00:00Z'))
  expect(full).toMatchObject({ dateYMD: '2025-03-14', moonSign: { sign: '处女座' }, energyScore: 71 })
  // A new moon has no illumination, but a bonus of 10; 摩羯座 adds 4
  expect(getMoonEnergy(new Date('2000-01-06T18:14:00Z')).energyScore).toBe(14)
})

test('lucky hints vary with the given texts, and the same input gives the same hints', () => {
  const noon = new Date(2024, 3, 8, 12)
  const hints = ['白羊座', '金牛座', '双子座', '巨蟹座'].map((sign) => JSON.stringify(getLuckyHints(noon, [sign])))
  expect(new Set(hints).size).toBeGreaterThan(1)
  expect(getLuckyHints(noon, ['白羊座'])).toEqual(getLuckyHints(new Date(2024, 3, 8, 12), ['白羊座']))
})
