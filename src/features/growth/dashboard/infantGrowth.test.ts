import { expect, test } from 'vitest'
import { moveDay } from '@/utils/days'
import { compareWithStandard } from './infantGrowth'

const BIRTH = '2025-03-31'

/** Lists the compared measurements, each as "month of the standard: age in days". */
const listCompared = (days: readonly number[], birthDate = BIRTH) =>
  compareWithStandard({
    gender: 'male',
    birthDate,
    growthRecords: days.map((day) => ({ id: `${day}`, date: moveDay(BIRTH, day), height_cm: 60, weight_kg: 6 })),
  }).flatMap(({ standard, measured }) => (measured ? `${standard.month}: ${measured.id}` : []))

test.each([
  ['compares a measurement after 45 days with the standard at birth', [45], ['0: 45']],
  ['compares a measurement after 46 days with the standard at 3 months', [46], ['3: 46']],
  ['ignores measurements after more than 410 days', [411, 410], ['12: 410']],
  ['uses the measurement closest to each month', [95, 90, 30, 0], ['0: 0', '3: 90']],
])('%s', (_, days, compared) => {
  expect(listCompared(days)).toEqual(compared)
})

test('uses the last measurement added on a day', () => {
  const measure = (id: string, weight_kg: number) => ({ id, date: BIRTH, height_cm: 50, weight_kg })
  const growthRecords = [measure('mistyped', 21), measure('corrected', 2.1)]
  const [atBirth] = compareWithStandard({ gender: 'male', birthDate: BIRTH, growthRecords })
  expect(atBirth!.measured?.id).toBe('corrected')
})

test('requires a valid birth date, and compares girls with the standard for girls', () => {
  expect(listCompared([90], '2025-02-30')).toEqual([])
  const [, girls] = compareWithStandard({ gender: 'female', birthDate: BIRTH, growthRecords: [] })
  expect(girls!.standard).toEqual({ month: 3, height_cm: 59.8, weight_kg: 5.8 })
})
