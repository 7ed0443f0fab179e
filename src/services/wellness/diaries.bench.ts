import { getDateKeyRange } from '@/utils/days'
import { dietLogStore } from './dietLog'
import { teaLogStore } from './teaLog'

const THREE_YEARS = getDateKeyRange('2026-12-23', 1095)
const createThreeYears = (entry: object) =>
  Array.from({ length: 5000 }, (_, index) => ({ dateKey: THREE_YEARS[index % THREE_YEARS.length], ...entry }))
void dietLogStore.saveAll(createThreeYears({ name: 'food', grams: 150 }))
void teaLogStore.saveAll(createThreeYears({ drinkId: 'americano_black_coffee' }))
const MONTH = getDateKeyRange('2026-12-23', 30)

export const benchmarks = {
  'daily totals of a month from 5,000 meals': { operations: 1, run: () => MONTH.map(dietLogStore.summarizeDay) },
  'daily totals of a month from 5,000 drinks': { operations: 1, run: () => MONTH.map(teaLogStore.summarizeDay) },
}
