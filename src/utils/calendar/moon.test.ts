import { expect, test } from 'vitest'
import { getLuckyHints, getMoonEnergy, getMoonPhase, getMoonSign } from './moon'

// Eclipses happen at new and full moon, and their places among the signs are published.
test.each([
  ['2024-04-08T18:21:00Z', '新月', '白羊座'],
  ['2025-03-14T06:55:00Z', '满月', '处女座'],
])('at the eclipse of %s the moon was a %s in %s', (instant, phase, sign) => {
  expect(getMoonPhase(new Date(instant)).name).toBe(phase)
  expect(getMoonSign(new Date(instant))).toBe(sign)
})

test('phases are counted from a known new moon, also backwards', () => {
  expect(getMoonPhase(new Date('2000-01-06T18:14:00Z'))).toEqual({
    name: '新月',
    illumination: 0,
    ageDays: 0,
    cyclePercent: 0,
  })
  expect(getMoonPhase(new Date('2024-01-01T00:00:00Z'))).toEqual({
    name: '亏凸月',
    illumination: 79,
    ageDays: 19.2,
    cyclePercent: 0.65,
  })
  expect(getMoonPhase(new Date('1999-12-31T00:00:00Z'))).toMatchObject({ name: '下弦月', illumination: 43 })
})

test('the energy score joins light and sign, and carries the local date', () => {
  // 79 percent of light give 55, 处女座 adds 1
  const energy = getMoonEnergy(new Date('2023-12-31T23:59:00Z'))
  expect(energy).toMatchObject({ dateYMD: '2024-01-01', moonSign: { sign: '处女座' }, energyScore: 56 })
  // A new moon has no light, and a bonus of 10 instead; 摩羯座 adds 4
  expect(getMoonEnergy(new Date('2000-01-06T18:14:00Z'))).toMatchObject({
    moonSign: { sign: '摩羯座' },
    energyScore: 14,
  })
})

test('lucky hints depend on the texts of the caller', () => {
  const noon = new Date(2024, 3, 8, 12)
  const hints = ['白羊座', '金牛座', '双子座', '巨蟹座'].map((sign) => JSON.stringify(getLuckyHints(noon, [sign])))
  expect(new Set(hints).size).toBeGreaterThan(1)
  expect(getLuckyHints(noon, ['白羊座'])).toEqual(getLuckyHints(new Date(2024, 3, 8, 12), ['白羊座']))
})
