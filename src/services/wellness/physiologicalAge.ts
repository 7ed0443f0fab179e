import {
  fallback,
  type InferOutput,
  looseObject,
  maxValue,
  minValue,
  nullable,
  number,
  optional,
  pipe,
  record,
  string,
  transform,
  union,
} from 'valibot'
import { keepValue, storedList } from '@/platform/storedValue'
import { createTestId } from '@/utils/ids'

/** The results of the fitness test, one a day. */

/** Ten for each of the five items. */
const MOST_YEARS = 50

const TestSchema = looseObject({
  id: pipe(union([string(), number()]), transform(String)),
  date: string(),
  /** What the test adds to the age in years. Records of earlier versions may lack it. */
  totalDeltaYears: fallback(optional(pipe(number(), minValue(0), maxValue(MOST_YEARS))), undefined),
  physiologicalAge: pipe(number(), minValue(0), maxValue(120 + MOST_YEARS)),
  inputs: fallback(optional(record(string(), nullable(number()))), undefined),
})
export type PhysiologicalAgeRecord = InferOutput<typeof TestSchema>

const KEPT_TESTS = 24

const records = storedList('physiological_age_test_records_v1', TestSchema)

const sortNewestFirst = (tests: readonly PhysiologicalAgeRecord[]) =>
  tests.toSorted((a, b) => b.date.localeCompare(a.date) || b.id.localeCompare(a.id, 'en', { numeric: true }))

export const getLatestPhysAgeRecord = (): PhysiologicalAgeRecord | undefined => sortNewestFirst(records.read())[0]

/** Keeps a test in place of an earlier one of the same day. Answers whether it was kept. */
export function savePhysAgeRecord(test: { date: string; totalDeltaYears: number; physiologicalAge: number }) {
  const others = records.read().filter(({ date }) => date !== test.date)
  return keepValue(records, sortNewestFirst([{ ...test, id: createTestId() }, ...others]).slice(0, KEPT_TESTS))
}

/** From here on the result needs a word beside it. */
export const SENIOR_AGE = 60
export const SENIOR_NOTE = '生理年龄自测的目标是按较年轻的成年人定的，60岁以后很多人都达不到。'

/** The age in years, 0 while unknown, with what the newest test adds to it; without a test, the age itself. */
export function resolvePhysiologicalAge(age: number): number {
  const newest = getLatestPhysAgeRecord()
  if (!newest) return age
  return age && newest.totalDeltaYears !== undefined ? age + newest.totalDeltaYears : newest.physiologicalAge
}
