import { beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { bodyMetrics, enterBodyMetric } from './bodyMetrics'
import { adviseBodyMetric, getUrgentAdvice } from './criticalReadings'
import { savePhysAgeRecord } from './physiologicalAge'
import { vitalsStore } from './vitals'

beforeEach(() => {
  resetStoreForTests()
  vi.setSystemTime(new Date(2026, 11, 23, 9))
})

test.each([
  ['blood_pressure', ['180/80', '120／110', '205', '110/188'], ['179/109', '80/120', '1480/90', '']],
  ['fasting_glucose', ['3.8', '2,2', '13.9'], ['3.9', '13.8', '0']],
  ['temperature', ['39.1', '３９．８', '45'], ['39', '很热', '365']],
  ['heart_rate', ['121', '39'], ['120', '40', '3', '0']],
  ['uric_acid', [], ['900']],
])('%s: %j are critical, %j are not', (id, critical, others) => {
  for (const text of critical) expect(adviseBodyMetric(id, text), text).toMatch(/拨打120/)
  for (const text of others) expect(adviseBodyMetric(id, text), text).toBeUndefined()
})

test('checks only the newest value, wherever it was entered', async () => {
  const measure = (time: string, systolic: number, pulse: number) =>
    vitalsStore.addBPRecord({ dateKey: '2026-12-23', time, systolic, diastolic: 80, pulse })
  const [highPressure, fastPulse] = [expect.stringContaining('血压很高'), expect.stringContaining('心率很快')]

  // A value without a time is older than any reading.
  await bodyMetrics.write({ blood_pressure: '205/128' })
  expect(getUrgentAdvice()).toEqual([highPressure])
  await measure('08:00', 120, 170)
  expect(getUrgentAdvice()).toEqual([fastPulse])

  // Typed now, at 09:00.
  enterBodyMetric('blood_pressure', '190/100')
  enterBodyMetric('heart_rate', '72')
  expect(getUrgentAdvice()).toEqual([highPressure])

  vi.setSystemTime(new Date(2026, 11, 23, 10))
  const unmeasuredPulse = 0
  await measure('09:30', 125, unmeasuredPulse)
  expect(getUrgentAdvice()).toEqual([])

  const inputs = { restingHeartRate: 170 }
  await savePhysAgeRecord({ date: '2026-12-23', totalDeltaYears: 10, physiologicalAge: 45, inputs })
  expect(getUrgentAdvice()).toEqual([fastPulse])
  vi.setSystemTime(new Date(2026, 11, 23, 10, 5))
  await measure('10:05', 125, 75)
  expect(getUrgentAdvice()).toEqual([])
})

test('after a day, only lasting conditions still get advice, with the date of the reading', async () => {
  enterBodyMetric('temperature', '39.6')
  await vitalsStore.addBPRecord({ dateKey: '2026-12-23', time: '08:00', systolic: 205, diastolic: 128, pulse: 170 })
  await vitalsStore.addBGRecord({ dateKey: '2026-12-23', time: '08:00', value: 3.3, type: 'fasting' })
  // On the temperature, the blood pressure, the pulse and the glucose.
  expect(getUrgentAdvice()).toHaveLength(4)
  vi.setSystemTime(new Date(2026, 11, 24, 10))
  expect(getUrgentAdvice()).toEqual([expect.stringMatching(/^血压很高（2026-12-23）：/)])
})
