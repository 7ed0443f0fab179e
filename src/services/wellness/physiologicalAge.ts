/** The results of the fitness test, one for each day. */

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
import { saveValue, storedList } from '@/platform/storedValue'
import { createTimeId } from '@/utils/ids'

/** Each of the five items of the test adds at most ten years. */
const MAX_ADDED_YEARS = 50
const MAX_AGE = 120

const TestSchema = looseObject({
  id: pipe(union([string(), number()]), transform(String)),
  date: string(),
  /** Years that the test adds to the age. May be missing in records of earlier versions. */
  totalDeltaYears: fallback(optional(pipe(number(), minValue(0), maxValue(MAX_ADDED_YEARS))), undefined),
  physiologicalAge: pipe(number(), minValue(0), maxValue(MAX_AGE + MAX_ADDED_YEARS)),
  inputs: fallback(optional(record(string(), nullable(number()))), undefined),
})
export type PhysiologicalAgeRecord = InferOutput<typeof TestSchema>

const MAX_SAVED_TESTS = 24

const records = storedList('physiological_age_test_records_v1', TestSchema)

const sortNewestFirst = (tests: readonly PhysiologicalAgeRecord[]) =>
  tests.toSorted((a, b) => b.date.localeCompare(a.date) || b.id.localeCompare(a.id, 'en', { numeric: true }))

export const getLatestPhysAgeRecord = (): PhysiologicalAgeRecord | undefined => sortNewestFirst(records.read())[0]

/** All saved tests, also those of earlier versions, have a hyphen in their ids. */
const createTestId = () => createTimeId().replace('_', '-')

/** May have further fields, such as `inputs`, which are saved with it. */
type NewTest = { date: string; totalDeltaYears: number; physiologicalAge: number; [field: string]: unknown }

/** Saves a test, replacing an earlier one of the same day. Resolves to `false` if saving fails. */
export function savePhysAgeRecord(test: NewTest) {
  const others = records.read().filter(({ date }) => date !== test.date)
  return saveValue(records, sortNewestFirst([{ ...test, id: createTestId() }, ...others]).slice(0, MAX_SAVED_TESTS))
}

/** From this age on, screens show `SENIOR_NOTE` beside the result. */
export const SENIOR_AGE = 60
export const SENIOR_NOTE = '生理年龄自测的目标是按较年轻的成年人定的，60岁以后很多人都达不到。'

/** The age plus the years of the newest test, or the result of that test if the age is unknown (0). */
export function resolvePhysiologicalAge(age: number): number {
  const newest = getLatestPhysAgeRecord()
  if (!newest) return age
  return age && newest.totalDeltaYears !== undefined ? age + newest.totalDeltaYears : newest.physiologicalAge
}
