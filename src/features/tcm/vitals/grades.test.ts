import { expect, test } from 'vitest'
import { countBloodPressures, gradeBloodPressure, gradeGlucose } from './grades'

test.each([
  [119, 79, '正常'],
  [90, 60, '正常'],
  [89, 60, '低血压'],
  [110, 59, '低血压'],
  [120, 79, '正常高值'],
  [125, 80, '血压偏高'],
  [130, 70, '血压偏高'],
  [139, 89, '血压偏高'],
  [150, 85, '高血压'],
  [115, 90, '高血压'],
])('grades %s/%s as %s', (systolic, diastolic, label) => {
  expect(gradeBloodPressure(systolic, diastolic).label).toBe(label)
})

test.each([
  [3.9, 'fasting', '正常'],
  [3.8, 'fasting', '偏低'],
  [6.2, 'fasting', '偏高'],
  [7.8, 'after_meal', '正常'],
  [7.9, 'after_meal', '偏高'],
  [7, 'before_sleep', '偏高'],
  [7, 'other', '正常'],
] as const)('grades %s mmol/L (%s) as %s', (value, type, label) => {
  expect(gradeGlucose(value, type).label).toBe(label)
})

test('counts the readings of a week, which includes today and the six days before, by their grade', () => {
  const readings = [
    // A week ago, so the day before the period begins.
    ['2026-12-16', 118, 76],
    ['2026-12-17', 118, 76],
    ['2026-12-18', 124, 76],
    // Only the diastolic value is raised.
    ['2026-12-19', 128, 84],
    ['2026-12-23', 150, 95],
  ] as const
  const records = readings.map(([dateKey, systolic, diastolic]) => ({
    id: dateKey,
    dateKey,
    time: '08:00',
    systolic,
    diastolic,
    pulse: 70,
  }))
  const countsOfWeek = { normal: 1, highNormal: 1, raised: 1, onlyDiastolic: 1 }
  expect(countBloodPressures(records, 'week', '2026-12-23')).toEqual(countsOfWeek)
  expect(countBloodPressures(records, 'month', '2026-12-23')).toEqual({ ...countsOfWeek, normal: 2 })
})
