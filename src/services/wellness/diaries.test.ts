import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, storedKeys, writeText } from '@/platform/keyValueStore'
import { moodDiaryService } from './moodDiary'
import { periodTrackerService } from './periodTracker'

const disk = vi.hoisted(() => ({ isFull: false }))

vi.mock('@/platform/keyValueStore', async (importOriginal) => {
  const store = await importOriginal<typeof import('@/platform/keyValueStore')>()
  return {
    ...store,
    writeText: async (key: string, text: string) => (await store.writeText(key, text)) && !disk.isFull,
  }
})

beforeEach(() => {
  resetStoreForTests()
  disk.isFull = false
})
afterEach(() => void vi.restoreAllMocks())

const savePeriods = async (...startDates: string[]) => {
  for (const startDate of startDates)
    await periodTrackerService.saveRecord({ startDate, duration: 5, symptoms: [], mood: '', notes: '' })
  return periodTrackerService.getAllRecords()
}

test('a day has one mood: saving another replaces all fields but the id and the creation time', async () => {
  const first = await moodDiaryService.saveMood('happy', '早', new Date(2024, 2, 5, 8), 'warm')
  const second = await moodDiaryService.saveMood('tired', '晚', new Date(2024, 2, 5, 23, 59))
  await moodDiaryService.saveMood('tired', '', new Date(2024, 3, 1))

  expect(moodDiaryService.getAllEntries()).toHaveLength(2)
  expect(moodDiaryService.getEntryByDate('2024-03-05')).toEqual(second)
  expect(second).toMatchObject({ id: first?.id, createdAt: first?.createdAt, moodType: 'tired', sensation: undefined })
})

test('counts the moods of a month', async () => {
  await moodDiaryService.saveMood('tired', '', new Date(2024, 2, 31))
  await moodDiaryService.saveMood('tired', '', new Date(2024, 3, 1))
  const march = moodDiaryService.getMonthlyStats(2024, 2)
  expect(march).toMatchObject({ moodCounts: { happy: 0, tired: 1 }, totalDays: 1 })
  await moodDiaryService.saveEntries([])
  expect(moodDiaryService.getMonthlyStats(2024, 2).totalDays).toBe(0)
})

test('reads an invalid diary as empty, logs an error, and saves its text under another key', async () => {
  const consoleError = vi.spyOn(console, 'error').mockImplementation(() => {})
  void writeText('mood-diary-data', '[{"id":')
  expect(moodDiaryService.getAllEntries()).toEqual([])
  expect(consoleError.mock.calls[0]?.[0]).toBe('获取心情数据失败:')
  await moodDiaryService.saveMood('calm', '')
  // The new diary, and the text of the old one.
  expect(storedKeys()).toHaveLength(2)
})

test('loads records with an invalid field', () => {
  void writeText('mood-diary-data', '[{"moodType":"calm","description":null,"date":"2024-03-05"}]')
  void writeText('period-tracker-data', '[{"id":"a","startDate":"2024-03-01","duration":"5","cycleLength":28}]')
  expect(moodDiaryService.getEntryByDate('2024-03-05')).toMatchObject({ moodType: 'calm', description: '' })
  expect(periodTrackerService.getAllRecords()).toMatchObject([{ startDate: '2024-03-01', duration: 5, notes: '' }])
})

test('computes cycles from one period to the next, in whatever order they were saved', async () => {
  const records = await savePeriods('2024-03-01', '2024-03-31', '2024-04-30', '2024-02-02')
  expect(records.map(({ startDate, cycleLength }) => [startDate, cycleLength])).toEqual([
    ['2024-02-02', 28],
    ['2024-03-01', 28],
    ['2024-03-31', 30],
    ['2024-04-30', 30],
  ])
  expect(periodTrackerService.getStats()).toEqual({
    averageCycleLength: 29,
    averageDuration: 5,
    regularity: 'very_regular',
  })
})

test('saving a known start date changes only the duration, and can be undone', async () => {
  const [first, second] = await savePeriods('2024-03-01', '2024-03-31')
  const saved = await periodTrackerService.saveRecord({ ...second!, duration: 7, notes: '别的' })
  expect(periodTrackerService.getAllRecords()).toEqual([first, { ...second, duration: 7 }])
  await periodTrackerService.setRecord(saved!.id, second)
  expect(periodTrackerService.getAllRecords()).toEqual([first, second])
})

test('deleting a period updates the cycle length of the next one', async () => {
  const [first, second] = await savePeriods('2024-03-01', '2024-03-31')
  expect(second?.cycleLength).toBe(30)
  await periodTrackerService.deleteRecord(first!.id)
  expect(periodTrackerService.getAllRecords()).toEqual([{ ...second, cycleLength: 28 }])
})

test('a retry after a failed save does not add the period twice', async () => {
  const consoleError = vi.spyOn(console, 'error').mockImplementation(() => {})
  disk.isFull = true
  expect(await savePeriods('2024-03-01')).toEqual([])
  disk.isFull = false
  expect(await savePeriods('2024-03-01')).toHaveLength(1)
  expect(consoleError).toHaveBeenCalledOnce()
})

test('predicts the next period, ovulation and fertile days from the latest start', async () => {
  expect(periodTrackerService.getPrediction()).toBeNull()
  await savePeriods('2024-05-01')
  expect(periodTrackerService.getPrediction()).toEqual({
    nextPeriodStart: '2024-05-29',
    ovulationDate: '2024-05-15',
    fertileWindow: { start: '2024-05-10', end: '2024-05-16' },
    confidence: 0.7,
  })
  // In a longer cycle, only the time before ovulation is longer.
  await savePeriods('2024-03-20')
  expect(periodTrackerService.getPrediction()).toMatchObject({
    nextPeriodStart: '2024-06-05',
    ovulationDate: '2024-05-22',
  })
})

test('computes the phase of a date from the last period before it, not from later ones', async () => {
  await savePeriods('2024-05-01', '2024-06-05')
  const phases = [
    ['2024-04-30', 'follicular'],
    ['2024-05-01', 'menstrual'],
    ['2024-05-05', 'menstrual'],
    ['2024-05-06', 'follicular'],
    ['2024-05-15', 'follicular'],
    ['2024-05-16', 'ovulatory'],
    ['2024-05-21', 'ovulatory'],
    ['2024-05-22', 'luteal'],
    ['2024-06-05', 'menstrual'],
    ['2024-08-01', 'luteal'],
  ]
  const found = phases.map(([day]) => [day, periodTrackerService.getPhaseForDate(new Date(`${day}T23:30:00`))])
  expect(found).toEqual(phases)
})
