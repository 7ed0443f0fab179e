import { array, fallback, type InferOutput, number, object, string } from 'valibot'
import { DateKey } from '@/platform/storedValue'
import { addDays, daysBetween, formatDay, getDateKey, parseDateKey, toCalendarDay } from '@/utils/days'
import { hueLabel } from '@/utils/hues'
import { createId } from '@/utils/ids'
import { mean } from '@/utils/numbers'
import { diaryList } from './diaryList'

export const PERIOD_PHASES = {
  menstrual: { label: '月经期', ...hueLabel('rose'), description: '子宫内膜脱落，建议保暖，避免剧烈运动。' },
  follicular: { label: '卵泡期', ...hueLabel('emerald'), description: '卵泡发育期，精力渐升，适合尝新。' },
  ovulatory: { label: '排卵期', ...hueLabel('amber'), description: '受孕机会最高，可能感到更有魅力和自信。' },
  luteal: { label: '黄体期', ...hueLabel('purple'), description: '黄体形成，可能出现经前综合症，建议放松。' },
}
export type PeriodPhase = keyof typeof PERIOD_PHASES

const DEFAULT_CYCLE_DAYS = 28
const DEFAULT_DURATION_DAYS = 5

const PeriodRecordSchema = object({
  id: fallback(string(), () => createId()),
  startDate: DateKey,
  duration: fallback(number(), DEFAULT_DURATION_DAYS),
  symptoms: fallback(array(string()), []),
  mood: fallback(string(), ''),
  notes: fallback(string(), ''),
  /**
   * Days since the previous period. The first one has the default length, which also counts in the averages. May be
   * below 1 in records that earlier versions saved out of order.
   */
  cycleLength: fallback(number(), DEFAULT_CYCLE_DAYS),
})
export type PeriodRecord = InferOutput<typeof PeriodRecordSchema>

export type PeriodStats = {
  averageCycleLength: number
  averageDuration: number
  regularity: 'very_regular' | 'regular' | 'irregular'
}

export type PeriodPrediction = {
  nextPeriodStart: string
  ovulationDate: string
  fertileWindow: { start: string; end: string }
  confidence: number
}

/** How long after a period `hasRecentPeriod` returns `true`. */
export const RECENT_DAYS = 60
const OVULATION_BEFORE_PERIOD_DAYS = 14
/** The ovulatory phase begins this many days before ovulation, and has twice as many days. */
const OVULATORY_MARGIN_DAYS = 3
const FERTILE_DAYS_BEFORE_OVULATION = 5
const FERTILE_DAYS_AFTER_OVULATION = 1
const MANY_RECORDS = 4
const HIGH_CONFIDENCE = 0.9
const LOW_CONFIDENCE = 0.7

const getStartDay = ({ startDate }: Pick<PeriodRecord, 'startDate'>) => parseDateKey(startDate)!

/** Sorts records by start date, and computes the length of each cycle. */
const sortWithCycleLengths = (records: readonly PeriodRecord[]): PeriodRecord[] =>
  records
    .toSorted((a, b) => daysBetween(getStartDay(b), getStartDay(a)))
    .map((record, index, sorted) => {
      const before = sorted[index - 1]
      return {
        ...record,
        cycleLength: before ? daysBetween(getStartDay(before), getStartDay(record)) : DEFAULT_CYCLE_DAYS,
      }
    })

/** Stores periods, earliest first, and computes statistics and predictions from them. */
export class PeriodTrackerService {
  readonly storageKey = 'period-tracker-data'
  readonly records = diaryList<PeriodRecord>(this.storageKey, PeriodRecordSchema, {
    unreadable: '获取经期数据失败:',
    unsaved: '保存经期数据失败:',
  })

  getAllRecords = (): PeriodRecord[] => this.records.read()

  /**
   * Saves a period. If one with this start date exists, only changes its duration, as the form has no other fields.
   * Resolves to `null` if saving fails.
   */
  async saveRecord(record: Omit<PeriodRecord, 'id' | 'cycleLength'>): Promise<PeriodRecord | null> {
    const existing = this.getAllRecords().find(({ startDate }) => startDate === record.startDate)
    const saved = existing
      ? { ...existing, duration: record.duration }
      : { ...record, id: createId(), cycleLength: DEFAULT_CYCLE_DAYS }
    const isSaved = await this.setRecord(saved.id, saved)
    if (!isSaved) return null
    return this.getAllRecords().find(({ id }) => id === saved.id) ?? saved
  }

  deleteRecord = (id: string): Promise<boolean> => this.setRecord(id, undefined)

  /** Replaces the record with this id, or adds a new one. If `record` is `undefined`, deletes the old one. */
  setRecord(id: string, record?: PeriodRecord): Promise<boolean> {
    return this.records.change((records) => {
      const others = records.filter((other) => other.id !== id)
      return sortWithCycleLengths(record ? [...others, record] : others)
    })
  }

  // Screens subscribe to `records`, and pass them to the functions below.
  getStats = (): PeriodStats => getPeriodStats(this.getAllRecords())
  getPrediction = (): PeriodPrediction | null => predictPeriod(this.getAllRecords())
  getPhaseForDate = (date = new Date()): PeriodPhase => getPeriodPhase(this.getAllRecords(), date)

  /** The form of `startDate` in the records. */
  formatDate = (date: Date): string => getDateKey(date)
}

/** Sorted as they are stored: earliest first. */
type Records = readonly PeriodRecord[]

export function getPeriodStats(records: Records): PeriodStats {
  if (records.length === 0)
    return { averageCycleLength: DEFAULT_CYCLE_DAYS, averageDuration: DEFAULT_DURATION_DAYS, regularity: 'regular' }
  const cycles = records.map(({ cycleLength }) => cycleLength).filter((length) => length > 0)
  return {
    averageCycleLength: cycles.length > 0 ? Math.round(mean(cycles)) : DEFAULT_CYCLE_DAYS,
    averageDuration: Math.round(mean(records.map(({ duration }) => duration))),
    regularity: judgeRegularity(cycles),
  }
}

export function predictPeriod(records: Records): PeriodPrediction | null {
  const latest = records.at(-1)
  if (!latest) return null
  const next = addDays(getStartDay(latest), getPeriodStats(records).averageCycleLength)
  const ovulation = addDays(next, -OVULATION_BEFORE_PERIOD_DAYS)
  return {
    nextPeriodStart: formatDay(next),
    ovulationDate: formatDay(ovulation),
    fertileWindow: {
      start: formatDay(addDays(ovulation, -FERTILE_DAYS_BEFORE_OVULATION)),
      end: formatDay(addDays(ovulation, FERTILE_DAYS_AFTER_OVULATION)),
    },
    confidence: records.length >= MANY_RECORDS ? HIGH_CONFIDENCE : LOW_CONFIDENCE,
  }
}

/** Counts from the latest period that began on or before the date; `follicular` if there is none. */
export function getPeriodPhase(records: Records, date: Date): PeriodPhase {
  const today = toCalendarDay(date)
  const current = records.findLast((record) => daysBetween(getStartDay(record), today) >= 0)
  if (!current) return 'follicular'
  const cycleDay = daysBetween(getStartDay(current), today) + 1
  // Cycle days count from 1, so ovulation is predicted for the day after this one.
  const dayBeforeOvulation = getPeriodStats(records).averageCycleLength - OVULATION_BEFORE_PERIOD_DAYS
  if (cycleDay <= current.duration) return 'menstrual'
  if (cycleDay <= dayBeforeOvulation - OVULATORY_MARGIN_DAYS) return 'follicular'
  return cycleDay <= dayBeforeOvulation + OVULATORY_MARGIN_DAYS ? 'ovulatory' : 'luteal'
}

/** Whether a period began recently enough to derive the phase of the date from it. */
export function hasRecentPeriod(records: Records, date: Date): boolean {
  const today = toCalendarDay(date)
  return records.some((record) => {
    const days = daysBetween(getStartDay(record), today)
    return days >= 0 && days <= RECENT_DAYS
  })
}

function judgeRegularity(cycles: number[]): PeriodStats['regularity'] {
  // Too few to judge.
  if (cycles.length <= 2) return 'regular'
  const average = mean(cycles)
  const deviationDays = Math.sqrt(mean(cycles.map((length) => (length - average) ** 2)))
  if (deviationDays < 2) return 'very_regular'
  return deviationDays > 5 ? 'irregular' : 'regular'
}

export const periodTrackerService = new PeriodTrackerService()
