import { expect, test } from 'vitest'
import { computeBirthSolarTime, computeTrueSolarTime, getClockMeridian, getEquationOfTime } from './trueSolarTime'

test('the sun is behind clocks in February and ahead in November', () => {
  expect(getEquationOfTime(2024, 2, 11)).toBeCloseTo(-14.5, 0)
  expect(getEquationOfTime(2024, 11, 3)).toBeCloseTo(16.4, 0)
})

test.each([
  [{ year: 2023, month: 3, day: 22, hour: 12, minute: 0, longitude: 120 }, '2023-3-22 11:52', 0],
  [{ year: 2024, month: 1, day: 1, hour: 0, minute: 10, longitude: 100 }, '2023-12-31 22:46', -1],
  [{ year: 2024, month: 12, day: 31, hour: 23, minute: 50, longitude: 135 }, '2025-1-1 00:46', 1],
])('the true solar time of %j is %s', (moment, solar, dayShift) => {
  const result = computeTrueSolarTime(moment)
  expect(`${result.year}-${result.month}-${result.day} ${result.formattedTime}`).toBe(solar)
  expect(result.dayShift).toBe(dayShift)
})

test('assumes the meridian of China if that of the clocks is not a number', () => {
  const moment = { year: 2023, month: 3, day: 22, hour: 12, minute: 0, longitude: 120 }
  expect(computeTrueSolarTime({ ...moment, standardLongitude: Number.NaN })).toEqual(computeTrueSolarTime(moment))
})

const at = (year: number, month: number, day: number, hour: number) => ({ year, month, day, hour, minute: 30 })

test.each([
  ['in China', at(2000, 6, 21, 12), 87.6, 120],
  ['in China during summer time', at(1988, 7, 1, 12), 121.5, 135],
  ['just before summer time began', at(1988, 4, 17, 1), 121.5, 120],
  ['just after summer time began', at(1988, 4, 17, 3), 121.5, 135],
  ['just before summer time ended', at(1988, 9, 11, 0), 121.5, 135],
  ['just after summer time ended', at(1988, 9, 11, 2), 121.5, 120],
  // `Date` would take the year 19 for 1919, when Shanghai had summer time.
  ['in the year 19, before standard time', at(19, 7, 1, 12), 121.5, getClockMeridian(at(1800, 7, 1, 12), 121.5)],
  ['in Europe', at(1988, 7, 1, 12), 13.4, 15],
  ['in America', at(1988, 7, 1, 12), -74, -75],
])('finds the meridian of the clocks for a birth %s', (_, moment, longitude, meridian) => {
  expect(getClockMeridian(moment, longitude)).toBe(meridian)
})

test.each([
  ['2000-06-21', '12:00', 121.49, '12:04'],
  ['2024-01-01', '00:05', 100, '22:41'],
  ['1988-07-01', '12:00', 120, '10:56'],
  ['2000-06-21', '9:30', 121.49, undefined],
  ['2000-02-30', '09:30', 121.49, undefined],
  ['2000-06-21', '09:30', Number.NaN, undefined],
])('for a birth on %s at %s, longitude %d, the true solar time is %s', (birthday, birthTime, longitude, solarTime) => {
  expect(computeBirthSolarTime(birthday, birthTime, longitude)).toBe(solarTime)
})
