import { expect, test } from 'vitest'
import { sum } from '../numbers'
import { fnv1a32 } from '../random'
import { ZiWeiCalculator } from './ziweiCalculator'

const { calculateZiWei, getStrengthLabel } = ZiWeiCalculator

test('lunar month and double-hour determine the branch of the life palace', () => {
  for (const [[year, month, day, hour, minute], branch] of [
    [[2024, 12, 10, 8, 30], '申'],
    [[2024, 12, 10, 23, 30], '子'],
    [[2024, 2, 10, 0, 10], '寅'],
    [[2024, 2, 10, 4, 0], '子'],
    // In 闰二月, the leap month of 2023.
    [[2023, 4, 1, 0, 0], '卯'],
  ] as const) {
    expect(calculateZiWei(year, month, day, hour, minute).mingGong.ganzhi).toBe(branch)
  }
  expect(calculateZiWei(2023, 4, 1, 0).metadata).toMatchObject({ lunarMonthUsed: 2, lunarIsLeapUsed: true })
})

test('scores palaces by a hash of the birth, and summarises the strongest and the weakest', () => {
  const { palaces, summary } = calculateZiWei(2024, 12, 10, 8, 30)
  // Hashed: pillars, time, lunar month, double-hour, and the name, index and branch of the palace.
  const score = 45 + (fnv1a32('甲辰-丙子-戊申-08:30-11-4-命宫-0-申|score') % 51)
  expect(palaces[0]!.strength).toEqual({ score, strength: '偏弱', element: '木' })
  expect(Math.floor(sum(palaces.map(({ strength }) => strength.score)) / 12)).toBe(69)
  expect(summary).toMatchObject({
    overallStrength: '格局中正，五行停匀',
    strongestPalace: { name: '父母宫' },
    weakestPalace: { name: '部属宫' },
  })
  expect(summary.advice.map(({ title }) => title)).toEqual(['借势用力', '补短策略', '财帛宫加强建议'])
  expect([49, 50, 60, 89, 90].map(getStrengthLabel)).toEqual(['弱', '偏弱', '中', '偏强', '强'])
  expect(ZiWeiCalculator.getPalaceDescription('兄弟宫', '中')).toBe('兄弟宫运势中。')
})

test('with a longitude, date and lunar month follow true solar time', () => {
  const { metadata } = calculateZiWei(2024, 2, 10, 0, 10, { longitude: 100 })
  expect(metadata).toMatchObject({
    used: { year: 2024, month: 2, day: 9, time: '22:35' },
    trueSolarDayShift: -1,
    longitudeCorrectionMinutes: -80,
    lunarMonthUsed: 12,
  })
})
