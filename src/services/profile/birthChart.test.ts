import { expect, test } from 'vitest'
import { formatDay } from '@/utils/days'
import { computePillars } from './birthChart'
import { resolveChartLongitude } from './birthFacts'
import { computeSolarBirth, formatSolarBirthTime } from './birthMoment'

const at = (longitude?: number) => ({ birthPlace: { city: '', longitude } })

test('computes the solar time and pillars of a birth, also in summer time and around midnight', () => {
  for (const [birthday, birthTime, longitude, solar, pillars] of [
    ['1990-01-27', '08:30', 121.49, '1990-01-27 08:23', '己巳 丁丑 壬辰 甲辰'],
    // During China's summer time. From 23:00 on, the next day determines the stem of the hour pillar.
    ['1990-05-01', '23:55', 121.5, '1990-05-01 23:03', '庚午 庚辰 丙寅 庚子'],
    ['1990-11-01', '23:55', 121.5, '1990-11-02 00:17', '庚午 丙戌 辛未 戊子'],
    ['2000-02-29', '', undefined, '2000-02-29 11:46', '庚辰 戊寅 丁巳 丙午'],
  ] as const) {
    const birth = { birthday, birthTime, ...at(longitude) }
    const moment = computeSolarBirth(birth)!
    expect(`${formatDay(moment)} ${moment.formattedTime}`).toBe(solar)
    expect(computePillars(birth)?.pillars.join(' ')).toBe(pillars)
  }
  expect(computePillars({ birthday: '' })).toBeUndefined()
})

test('without a birth place, uses the longitude of the residence unless that is 0', () => {
  for (const [birth, residence, longitude] of [
    [104.07, 121.5, 104.07],
    [0, 121.5, 0],
    [undefined, 121.5, 121.5],
    [undefined, 0, 120],
  ]) {
    const places = { birthPlace: { city: '', longitude: birth }, residencePlace: { city: '', longitude: residence } }
    expect(resolveChartLongitude(places)).toBe(longitude)
  }
})

test('the solar time in the keys of stored charts ignores summer time', () => {
  expect(formatSolarBirthTime({ birthday: '1990-05-01', birthTime: '23:55', ...at(121.5) })).toBe('00:03')
})
