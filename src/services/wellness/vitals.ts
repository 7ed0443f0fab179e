import { fallback, finite, type InferOutput, number, object, picklist, pipe, string } from 'valibot'
import { keepRecord, type StoredValue, storedList } from '@/platform/storedValue'
import { toDatetimeLocalValue } from '@/utils/days'
import { randomCharacters } from '@/utils/ids'
import { compareTexts } from '@/utils/lists'

/** Blood pressure and blood glucose, as the person measured them. */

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

/** The earliest first; of two in the same minute, the one that was entered first. */
export function sortByMoment<Record extends Reading>(records: readonly Record[]): Record[] {
  const read = ({ dateKey, time }: Record) => `${dateKey} ${time}`
  return records.toSorted((one, other) => compareTexts(read(one), read(other)))
}

/** The newest of sorted readings. After a flight to the west, earlier ones may carry a moment that is still to come. */
export function findNewest<Record extends Reading>(records: readonly Record[]): Record | undefined {
  const now = toDatetimeLocalValue(new Date())
  return records.findLast(({ dateKey, time }) => `${dateKey}T${time}` <= now) ?? records.at(-1)
}

/** Sorts a list once after each of its changes: a day's energy reads it ten times, also when anything else changed. */
function sortedOnce<Record extends Reading>(list: StoredValue<Record[]>) {
  let known: { records: readonly Record[]; sorted: readonly Record[] } | undefined
  return () => {
    const records = list.read()
    if (known?.records !== records) known = { records, sorted: sortByMoment(records) }
    return known.sorted
  }
}

/** Answers the id, or nothing when the record was not kept. */
async function add<Record extends Reading>(records: StoredValue<Record[]>, record: Record) {
  return (await keepRecord(records, record, 'last')) ? record.id : undefined
}

/** In the order in which they were entered. */
const bloodPressures = storedList('solvane_bp_records_v1', BloodPressureSchema)
const bloodGlucoses = storedList('solvane_bg_records_v1', BloodGlucoseSchema)

export const vitalsStore = {
  bloodPressures,
  getBPRecords: sortedOnce(bloodPressures),
  getLatestBP: () => findNewest(vitalsStore.getBPRecords()),
  addBPRecord: (record: Omit<BloodPressureRecord, 'id'>) => add(bloodPressures, { ...record, id: createReadingId() }),

  bloodGlucoses,
  getBGRecords: sortedOnce(bloodGlucoses),
  getLatestBG: () => findNewest(vitalsStore.getBGRecords()),
  addBGRecord: (record: Omit<BloodGlucoseRecord, 'id'>) => add(bloodGlucoses, { ...record, id: createReadingId() }),
}
