import { beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { classifyBmi, classifyBodyMetric, NOT_JUDGED } from './bodyMetricStatus'
import { bodyMetrics, calcBodyMetricsBmi, getBloodType, getBodySize } from './bodyMetrics'
import { clearDeletedWeight, copyNewestWeight, weightTrendStore } from './weightTrend'

beforeEach(() => {
  resetStoreForTests()
  vi.setSystemTime(new Date(2026, 11, 23, 9))
})

test.each([
  [49.9, 175, 16.3, '偏瘦'],
  [53.5, 170, 18.5, '标准'],
  [70, 170, 24.2, '过重'],
  [71.7, 160, 28, '肥胖'],
  [65, undefined, 0, '待输入'],
])('%s kg at %s cm is a BMI of %s: %s', (weight, height, bmi, label) => {
  expect(calcBodyMetricsBmi(weight, height)).toBe(bmi)
  expect(classifyBmi(bmi).label).toBe(label)
})

test.each([
  ['blood_pressure', '120/80', '正常'],
  ['blood_pressure', '118 / 88', '正常高值'],
  ['blood_pressure', '180／110', '高血压'],
  ['blood_pressure', '85/55', '低血压'],
  ['blood_pressure', '120', '格式有误'],
  ['blood_pressure', '120/80/72', '格式有误'],
  ['heart_rate', '１０１', '范围外'],
  ['heart_rate', '0', '范围外'],
  ['heart_rate', '六十', '格式有误'],
  ['temperature', '37.3', '正常'],
  ['fasting_glucose', '6.5', '范围外'],
  ['temperature', '37,4', '范围外'],
  ['fasting_glucose', '7 mmol', '严重异常'],
  ['weight', '很重', '格式有误'],
] as const)('%s of %s is %s', (id, value, label) => {
  expect(classifyBodyMetric(id, value, 'male').label).toBe(label)
})

test('calls only a blood pressure up to 120/80 ideal', () => {
  const advice = ['120/80', '121/80', '120/81'].map((value) => classifyBodyMetric('blood_pressure', value).advice)
  expect(advice).toEqual(['血压理想', '各项指标在正常范围内', '各项指标在正常范围内'])
})

test('does not judge values without a normal range', () => {
  const judged = [classifyBodyMetric('weight', '120'), classifyBodyMetric('blood_type', 'O型')]
  expect(judged).toEqual([NOT_JUDGED, NOT_JUDGED])
})

test('if the gender is unknown, accepts values in the range of either', () => {
  const judge = (value: string) =>
    ['female', 'male', ''].map((gender) => classifyBodyMetric('uric_acid', value, gender).label)
  expect(judge('400')).toEqual(['范围外', '正常', '正常'])
  expect(judge('900')).toEqual(['范围外', '范围外', '范围外'])
})

test('ignores only the invalid values of a record', () => {
  void writeText('user_body_metrics', JSON.stringify({ height: 170, weight: {}, bloodType: null, blood_type: 'O型' }))
  const record = bodyMetrics.read()
  expect(getBodySize(record)).toEqual({ heightCm: 170 })
  expect(getBloodType(record, { bloodType: 'A型' })).toBe('O型')
})

test('the newest weight is the last entry of the latest day, in whatever order the days were entered', async () => {
  await weightTrendStore.add({ weightKg: 71, dateKey: '2026-12-22' })
  await weightTrendStore.add({ weightKg: 70, dateKey: '2026-12-22' })
  await weightTrendStore.add({ weightKg: 72, dateKey: '2026-12-01' })
  expect(weightTrendStore.readLatestWeight()).toBe(70)
})

test('rounds the weight to one decimal and the height to whole centimetres; the height may be missing', async () => {
  expect(await weightTrendStore.add({ weightKg: 69.96, heightCm: 170.4 })).toMatchObject({
    weightKg: 70,
    heightCm: 170,
  })
  expect(await weightTrendStore.add({ weightKg: 70 })).toMatchObject({ heightCm: null })
})

test('ignores a weight with a future date until that day', async () => {
  await weightTrendStore.add({ weightKg: 70 })
  await weightTrendStore.add({ weightKg: 60, dateKey: '2026-12-25' })
  copyNewestWeight()
  expect(bodyMetrics.read().weight).toBe('70')
  vi.setSystemTime(new Date(2026, 11, 25, 9))
  copyNewestWeight()
  expect(bodyMetrics.read().weight).toBe('60')
})

test.each([
  // Only typed weights have a time.
  ['clears its copy in the body metrics', undefined, ''],
  ['leaves a weight that the user typed there', '2026-12-23T08:00:00.000Z', '70'],
])('deleting the only diary entry %s', async (_name, weightUpdatedAt, weight) => {
  const entry = await weightTrendStore.add({ weightKg: 70 })
  await bodyMetrics.write({ weight: '70', weightUpdatedAt })
  clearDeletedWeight(entry!)
  // The entry still exists.
  expect(bodyMetrics.read().weight).toBe('70')
  await weightTrendStore.entries.write([])
  clearDeletedWeight(entry!)
  expect(bodyMetrics.read().weight).toBe(weight)
})

test('rejects implausible weights', async () => {
  expect(await weightTrendStore.add({ weightKg: 0 })).toBeUndefined()
  expect(await weightTrendStore.setTargetWeight(301)).toBe(false)
  expect(weightTrendStore.exportPayload()).toMatchObject({ entries: [], targetWeight: null })
})

test('imports only the valid entries of a file, and can undo the import', async () => {
  const existing = await weightTrendStore.add({ weightKg: 70 })
  const undo = await weightTrendStore.importFromJson({
    entries: [
      { id: existing?.id, dateKey: '2026-12-20', weightKg: '68.5' },
      { dateKey: '2026/12/1', weightKg: 71 },
      { dateKey: '昨天', weightKg: 71 },
      { dateKey: '2026-12-02', weightKg: 0 },
      null,
    ],
  })
  const read = () => weightTrendStore.entries.read().map(({ dateKey, weightKg }) => [dateKey, weightKg])
  expect(read()).toEqual([
    ['2026-12-01', 71],
    ['2026-12-20', 68.5],
  ])
  undo?.()
  expect(read()).toEqual([['2026-12-23', 70]])
  const withoutDate = { weightKg: 70 }
  expect(await weightTrendStore.importFromJson([withoutDate])).toBeUndefined()
  expect(await weightTrendStore.importFromJson({ entries: {} })).toBeUndefined()
})

test.each([
  ['replaces a weight without a time', undefined, '70'],
  ['replaces a weight typed the day before', new Date(2026, 11, 22, 23), '70'],
  ['replaces a weight typed earlier that day', new Date(2026, 11, 23, 8), '70'],
  ['leaves a weight typed later that day', new Date(2026, 11, 23, 10), '65'],
  ['leaves a weight typed the day after', new Date(2026, 11, 24, 0, 1), '65'],
])('copying the newest diary weight to the body metrics %s', async (_name, typedAt, weight) => {
  await bodyMetrics.write({ weight: '65', weightUpdatedAt: typedAt?.toISOString(), waist: '80' })
  await weightTrendStore.add({ weightKg: 70 })
  copyNewestWeight()
  expect(bodyMetrics.read()).toMatchObject({ weight, waist: '80' })
})

test('undoing an import also restores the weight of the body metrics', async () => {
  const typed = { weight: '65', weightUpdatedAt: new Date(2026, 11, 22, 9).toISOString() }
  await bodyMetrics.write({ ...typed, waist: '80' })
  const undo = await weightTrendStore.importFromJson([{ dateKey: '2026-12-23', weightKg: 90 }])
  copyNewestWeight()
  expect(bodyMetrics.read().weight).toBe('90')
  undo?.()
  expect(bodyMetrics.read()).toEqual({ ...typed, waist: '80' })
})
