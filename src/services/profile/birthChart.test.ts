import { expect, test } from 'vitest'
import { formatDay } from '@/utils/days'
import { computePillars } from './birthChart'
import { resolveChartLongitude } from './birthFacts'
import { computeSolarBirth, formatSolarBirthTime } from './birthMoment'

const at = (longitude?: number) => ({ birthPlace: { city: '', longitude } })

test.each([
  ['in the morning', '1990-01-27', '08:30', 121.49, '1990-01-27 08:23', '己巳 丁丑 壬辰 甲辰'],
  // From 23:00 on, the next day determines the stem of the hour pillar.
  ["in China's summer time", '1990-05-01', '23:55', 121.5, '1990-05-01 23:03', '庚午 庚辰 丙寅 庚子'],
  ['that is after midnight in solar time', '1990-11-01', '23:55', 121.5, '1990-11-02 00:17', '庚午 丙戌 辛未 戊子'],
  ['without a time and place', '2000-02-29', '', undefined, '2000-02-29 11:46', '庚辰 戊寅 丁巳 丙午'],
])('computes the solar time and pillars of a birth %s', (_name, birthday, birthTime, longitude, solar, pillars) => {
  const birth = { birthday, birthTime, ...at(longitude) }
  const moment = computeSolarBirth(birth)!
  expect(`${formatDay(moment)} ${moment.formattedTime}`).toBe(solar)
  expect(computePillars(birth)?.pillars.join(' ')).toBe(pillars)
})

test('computes no pillars without a birthday', () => {
  expect(computePillars({ birthday: '' })).toBeUndefined()
})

test.each([
  ['the birth place', 104.07, 121.5, 104.07],
  ['a birth place on the prime meridian', 0, 121.5, 0],
  ['the residence without a birth place', undefined, 121.5, 121.5],
  ["China's standard time if the residence has no coordinates", undefined, 0, 120],
])('uses the longitude of %s', (_name, birth, residence, longitude) => {
  const places = { birthPlace: { city: '', longitude: birth }, residencePlace: { city: '', longitude: residence } }
  expect(resolveChartLongitude(places)).toBe(longitude)
})

test('the solar time in the keys of stored charts ignores summer time', () => {
  expect(formatSolarBirthTime({ birthday: '1990-05-01', birthTime: '23:55', ...at(121.5) })).toBe('00:03')
})
