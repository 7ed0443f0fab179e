import { looseObject, maxValue, minValue, number, pipe, string, union } from 'valibot'
import { storedList } from '@/platform/storedValue'

const records = storedList(
  'physiological_age_test_records_v1',
  looseObject({
    id: union([string(), number()]),
    date: string(),
    physiologicalAge: pipe(number(), minValue(0), maxValue(150)),
  }),
)

/** The physiological age of the newest test, or the given age in years when none was taken. */
export function resolvePhysiologicalAge(age: number): number {
  const [newest] = [...records.read()].sort(
    (a, b) => b.date.localeCompare(a.date) || String(b.id).localeCompare(String(a.id), 'en', { numeric: true }),
  )
  return newest?.physiologicalAge ?? age
}
