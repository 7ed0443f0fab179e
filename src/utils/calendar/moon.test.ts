import { expect, test } from 'vitest'
import { getLuckyHints, getMoonEnergy, getMoonPhase, getMoonSign } from './moon'

// Published moments; eclipses happen at new and full moon, and their places among the signs are known.
test.each([
  ['2024-04-08T18:21:00Z', '新月', 0, '白羊座'],
  ['2025-03-14T06:55:00Z', '满月', 100, '处女座'],
  ['2024-01-04T03:30:00Z', '下弦月', 50, '天秤座'],
  ['2000-01-06T18:14:00Z', '新月', 0, '摩羯座'],
])('at %s the moon was a %s, lit to %i percent, in %s', (instant, phase, illumination, sign) => {
  expect(getMoonPhase(new Date(instant))).toMatchObject({ name: phase, illumination })
  expect(getMoonSign(new Date(instant))).toBe(sign)
})

test('age and way through the cycle say the same', () => {
  expect(getMoonPhase(new Date('2025-03-14T06:55:00Z'))).toMatchObject({ ageDays: 14.8, cyclePercent: 0.5 })
})

test('the energy score joins light and sign, and carries the local date', () => {
  const full = getMoonEnergy(new Date('2025-03-13T23:00:00Z'))
  expect(full).toMatchObject({ dateYMD: '2025-03-14', moonSign: { sign: '处女座' }, energyScore: 71 })
  // A new moon has no light, and a bonus of 10 instead; 摩羯座 adds 4
  expect(getMoonEnergy(new Date('2000-01-06T18:14:00Z')).energyScore).toBe(14)
})

test('lucky hints depend on the texts of the caller', () => {
  const noon = new Date(2024, 3, 8, 12)
  const hints = ['白羊座', '金牛座', '双子座', '巨蟹座'].map((sign) => JSON.stringify(getLuckyHints(noon, [sign])))
  expect(new Set(hints).size).toBeGreaterThan(1)
  expect(getLuckyHints(noon, ['白羊座'])).toEqual(getLuckyHints(new Date(2024, 3, 8, 12), ['白羊座']))
})
