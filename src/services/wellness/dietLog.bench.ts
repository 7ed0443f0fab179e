import { getDateKeyRange } from '@/utils/days'
import { dietLogStore } from './dietLog'

const THREE_YEARS = getDateKeyRange('2026-12-23', 1095)
const meals = Array.from({ length: 5000 }, (_, index) => ({
  dateKey: THREE_YEARS[index % THREE_YEARS.length],
  name: `food ${index}`,
  grams: 150,
}))
void dietLogStore.saveAll(meals)
const MONTH = getDateKeyRange('2026-12-23', 30)

export const benchmarks = {
  'month of figures out of 5,000 meals': { operations: 1, run: () => MONTH.map(dietLogStore.summarizeDay) },
}
