import { array, type InferOutput, number, object, picklist, string } from 'valibot'
import { removeOtherDays } from '@/platform/keyValueStore'
import { BIORHYTHM_CYCLES, getBiorhythmValue, getDaysSinceBirth } from '@/utils/calendar/biorhythm'
import { getDateKey } from '@/utils/days'
import { readCached, writeCached } from '../cachedValue'

/** The curves of the small biorhythm chart, from 15 days ago to 15 days ahead; cached for one day. */
const ChartSchema = array(
  object({
    cycleKey: picklist(BIORHYTHM_CYCLES.map(({ key }) => key)),
    color: string(),
    points: array(object({ x: number(), y: number() })),
  }),
)
export type BiorhythmChart = InferOutput<typeof ChartSchema>

export const BIORHYTHM_CHART_CACHE_PREFIX = 'solvane_biorhythm_chart_v1_'
export const DAYS_EACH_WAY = 15

/** The curves on the home tab. */
export function getBiorhythmChart(birthDate: string, date: Date = new Date()): BiorhythmChart {
  const dateKey = getDateKey(date)
  const key = `${BIORHYTHM_CHART_CACHE_PREFIX}${birthDate}_${dateKey}`
  const stored = readCached(key, ChartSchema)
  if (stored) return stored

  const chart = computeBiorhythmChart(birthDate, date)
  removeOtherDays(BIORHYTHM_CHART_CACHE_PREFIX, dateKey)
  writeCached(key, chart)
  return chart
}

export function computeBiorhythmChart(birthDate: string, date: Date): BiorhythmChart {
  const today = getDaysSinceBirth(birthDate, date)
  return BIORHYTHM_CYCLES.map(({ key, color, period }) => ({
    cycleKey: key,
    color,
    points: Array.from({ length: DAYS_EACH_WAY * 2 + 1 }, (_, index) => {
      const x = index - DAYS_EACH_WAY
      return { x, y: getBiorhythmValue(today + x, period) }
    }),
  }))
}
