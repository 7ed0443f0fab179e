import { expect, test } from 'vitest'
import { mod } from '../numbers'
import { getLastSolarTerm, getSeason, getSolarTerms } from './solarTerms'
import { getSunLongitude } from './sun'

// Published dates: two ordinary years, the century years, and years in which a term is close to midnight.
test.each([
  [2024, '小寒', 1, 6],
  [2024, '立春', 2, 4],
  [2024, '惊蛰', 3, 5],
  [2024, '夏至', 6, 21],
  [2024, '冬至', 12, 21],
  [2025, '立春', 2, 3],
  [1900, '立春', 2, 4],
  [1900, '冬至', 12, 22],
  [2000, '立春', 2, 4],
  [2000, '冬至', 12, 21],
  [2100, '立春', 2, 4],
  [2100, '春分', 3, 20],
  [2021, '冬至', 12, 21],
  [2026, '雨水', 2, 18],
])('in %i %s falls on %i-%i', (year, name, month, day) => {
  expect(getSolarTerms(year).find((term) => term.name === name)).toEqual({ name, month, day })
})

test.each([
  [new Date(2024, 0, 1), '冬'],
  [new Date(2024, 1, 3, 23, 59), '冬'],
  [new Date(2024, 1, 4), '春'],
  [new Date(2024, 4, 4), '春'],
  [new Date(2024, 4, 5), '夏'],
  [new Date(2024, 7, 7), '秋'],
  [new Date(2024, 10, 7), '冬'],
])('the season on %s is %s', (date, season) => {
  expect(getSeason(date)).toBe(season)
})

test('in early January, the last solar term is in the previous year', () => {
  expect(getLastSolarTerm(new Date(2025, 0, 2, 23))).toEqual({ name: '冬至', daysDiff: 12 })
  expect(getLastSolarTerm(new Date(2025, 0, 5))).toEqual({ name: '小寒', daysDiff: 0 })
  expect(getLastSolarTerm(new Date(2025, 0, 10, 1))).toEqual({ name: '小寒', daysDiff: 5 })
})

test.each([
  ['2000-02-04T20:40+08:00', 315],
  ['2024-12-21T17:20+08:00', 270],
  ['2025-03-20T17:01+08:00', 0],
  ['1900-12-22T14:41+08:00', 270],
])('at %s the sun was at %i degrees', (instant, degrees) => {
  const away = mod(getSunLongitude(Date.parse(instant)) - degrees + 180, 360) - 180
  // The sun moves this far in a minute.
  expect(Math.abs(away)).toBeLessThan(0.0007)
})
