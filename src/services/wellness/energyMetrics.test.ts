import { beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { updateProfile } from '../profile/profileStore'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import {
  computeActivityScore,
  computeBodyTypeAdjustments,
  computeChakraOverall,
  computeHeartRateScore,
  computeSleepScore,
  energyMetricsService,
} from './energyMetrics'
import { getMorningMeasurements } from './measurements'

beforeEach(() => {
  resetStoreForTests()
  vi.setSystemTime(new Date(2026, 11, 23, 9))
  updateProfile((profile) => ({ ...profile, birthday: '', gender: 'male' }))
})
const save = (key: string, value: unknown) => void writeText(key, JSON.stringify(value))
const SLEEP = { date: '2026-12-23', sleepDuration: 6.5, bedtime: '', wakeup: '', isCalculated: true }

test.each([
  ['no birthday', ''],
  ["the sample person's birthday", DEFAULT_USER_PROFILE.birthday],
])('uses a neutral biorhythm with %s', (_name, birthday) => {
  updateProfile((profile) => ({ ...profile, birthday, birthTime: DEFAULT_USER_PROFILE.birthTime }))
  const measured = { heartRate: 70, sleepHours: 7.5, steps: 10_000 }
  const indices = { physical: 79, mental: 70, emotional: 58, spiritual: 67, totalIndex: 69 }
  // The biorhythm of a known birth would change them from day to day.
  for (const date of [new Date(2026, 11, 23), new Date(2026, 11, 28)])
    expect(energyMetricsService.getEnergyMetrics({ date, ...measured })).toEqual(indices)
})

test('omits missing measurements', () => {
  save('user_body_metrics', { heart_rate: '64' })
  save('pedometer_data_2026-12-22', { steps: 8200 })
  save('solvane_sleep_records', [SLEEP])
  expect(energyMetricsService.getDashboardSummaryData().stats).toEqual({ heartRate: 64, sleepHours: 6.5 })
  const yesterday = energyMetricsService.getPhysiologicalTrends().at(-2)
  expect(yesterday).toEqual({ date: '2026-12-22', steps: 8200 })
})

test("combines last night's sleep with yesterday's steps in the morning", () => {
  save('pedometer_data_2026-12-22', { steps: 8200 })
  save('solvane_sleep_records', [SLEEP])
  expect(getMorningMeasurements(new Date())).toEqual({ sleepHours: 6.5, steps: 8200 })
})

test('gives missing measurements a neutral score', () => {
  expect([computeSleepScore(undefined), computeActivityScore(0), computeHeartRateScore(undefined)]).toEqual([
    55, 55, 70,
  ])
})

test('shows the phase of a recorded period while the profile is that of the male sample person', () => {
  save('period-tracker-data', [{ id: 'p', startDate: '2026-12-21', duration: 5, cycleLength: 28 }])
  updateProfile(() => DEFAULT_USER_PROFILE)
  expect(energyMetricsService.getDashboardSummaryData().period).toBe('menstrual')
  updateProfile((profile) => ({ ...profile, birthday: '1992-08-01' }))
  expect(energyMetricsService.getDashboardSummaryData().period).toBeUndefined()
})

test('takes the heart rate of a day from its last blood pressure reading, or today from the body metrics', () => {
  const records = [
    ['2026-12-20', '08:00', 71],
    ['2026-12-20', '21:30', 66],
    ['2026-12-20', '12:00', 80],
  ].map(([dateKey, time, pulse]) => ({ dateKey, time, pulse, systolic: 118, diastolic: 76, id: time }))
  const readRates = () => energyMetricsService.getPhysiologicalTrends().map(({ heartRate }) => heartRate)
  save('user_body_metrics', { heart_rate: '64' })
  save('solvane_bp_records_v1', records)
  expect(readRates()).toEqual([undefined, undefined, undefined, 66, undefined, undefined, 64])
  save('solvane_bp_records_v1', [...records, { ...records[0], dateKey: '2026-12-23', time: '07:10', pulse: 59 }])
  expect(readRates().at(-1)).toBe(59)
})

test('ignores a half-typed heart rate', () => {
  save('user_body_metrics', { heart_rate: '7' })
  expect(energyMetricsService.getDashboardSummaryData().stats).toEqual({})
})

test('computes scores of extreme and unknown values', () => {
  expect([50, 90, 100, 120].map(computeHeartRateScore)).toEqual([86, 87, 68, 46])
  expect([2500, 40_000].map(computeActivityScore)).toEqual([50, 100])
  expect(computeChakraOverall({ chakraOverallScore: 120 })).toBe(100)
  // A stored constitution may be any text, even the name of a property that every object has.
  expect(computeBodyTypeAdjustments('constructor')).toEqual(computeBodyTypeAdjustments(undefined))
})
