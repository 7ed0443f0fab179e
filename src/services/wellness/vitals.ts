/** The user's blood pressure and blood glucose readings. */

import { fallback, finite, type InferOutput, number, object, picklist, pipe, string } from 'valibot'
import { type StoredValue, saveRecord, storedList } from '@/platform/storedValue'
import { toDatetimeLocalValue } from '@/utils/days'
import { randomCharacters } from '@/utils/ids'
import { compareTexts, oncePerList } from '@/utils/lists'

const createReadingId = () => randomCharacters(9)

const Value = pipe(number(), finite())
const Id = fallback(string(), () => createReadingId())
/** The local day, and the time on a 24-hour clock. */
const Moment = { dateKey: string(), time: string() }

const BloodPressureSchema = object({ ...Moment, systolic: Value, diastolic: Value, pulse: Value, id: Id })
export type BloodPressureRecord = InferOutput<typeof BloodPressureSchema>

const GlucoseTypeSchema = picklist(['fasting', 'before_meal', 'after_meal', 'before_sleep', 'other'])
export type GlucoseType = InferOutput<typeof GlucoseTypeSchema>

const BloodGlucoseSchema = object({ ...Moment, value: Value, type: fallback(GlucoseTypeSchema, 'other'), id: Id })
export type BloodGlucoseRecord = InferOutput<typeof BloodGlucoseSchema>

type Reading = { dateKey: string; time: string; id: string }

/**
 * Earliest first; of two in the same minute, the one that was entered first. Cached, as the energy page reads the list
 * ten times after each change of any stored value.
 */
export const sortByMoment = oncePerList(<Item extends Reading>(records: readonly Item[]): readonly Item[] => {
  const toMoment = ({ dateKey, time }: Item) => `${dateKey} ${time}`
  return records.toSorted((a, b) => compareTexts(toMoment(a), toMoment(b)))
})

/** The newest of sorted readings. Prefers past times: after a flight to the west, old readings may be in the future. */
export function findNewest<Item extends Reading>(records: readonly Item[]): Item | undefined {
  const now = toDatetimeLocalValue(new Date())
  return records.findLast(({ dateKey, time }) => `${dateKey}T${time}` <= now) ?? records.at(-1)
}

/** Resolves to the id of the record; `undefined` if saving fails. */
async function add<Item extends Reading>(records: StoredValue<Item[]>, record: Item) {
  const isSaved = await saveRecord(records, record, 'last')
  return isSaved ? record.id : undefined
}

/** In the order in which they were entered. */
const bloodPressures = storedList('solvane_bp_records_v1', BloodPressureSchema)
const bloodGlucoses = storedList('solvane_bg_records_v1', BloodGlucoseSchema)

export const vitalsStore = {
  bloodPressures,
  getBPRecords: () => sortByMoment(bloodPressures.read()),
  getLatestBP: () => findNewest(vitalsStore.getBPRecords()),
  addBPRecord: (record: Omit<BloodPressureRecord, 'id'>) => add(bloodPressures, { ...record, id: createReadingId() }),

  bloodGlucoses,
  getBGRecords: () => sortByMoment(bloodGlucoses.read()),
  getLatestBG: () => findNewest(vitalsStore.getBGRecords()),
  addBGRecord: (record: Omit<BloodGlucoseRecord, 'id'>) => add(bloodGlucoses, { ...record, id: createReadingId() }),
}
