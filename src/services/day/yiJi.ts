/** The day's favourable (宜) and unfavourable (忌) activities, computed once a day and cached. */

import { array, type InferOutput, object, picklist, string } from 'valibot'
import { removeOtherDays } from '@/platform/keyValueStore'
import { getDominantElement } from '@/utils/calendar/dayElement'
import { FIVE_ELEMENTS, getPillarElements } from '@/utils/calendar/elements'
import { seededShuffle } from '@/utils/random'
import { wait } from '@/utils/wait'
import { readCached, writeCached } from '../cachedValue'
import type { PhysiologicalDay } from '../wellness/measurements'
import { ELEMENT_YI_JI, getYiJiShortLabel } from './activities'

type Measurements = Omit<PhysiologicalDay, 'date'>

export type DailyYiJiRequest = {
  dateKey: string
  dayPillar: string
  /** The year, month, day and hour pillars of the day. */
  pillars: readonly string[]
  /** Identifies the pillars: those of year, month and day, joined by "|". */
  signature: string
  /** Last night's sleep and yesterday's steps: in the morning, today's are always few. */
  physioMetrics?: Measurements
}

const ElementSchema = picklist(FIVE_ELEMENTS)
const StoredYiJiSchema = object({
  dateKey: string(),
  yi: array(string()),
  ji: array(string()),
  meta: object({ dominantElement: ElementSchema, dayStemElement: ElementSchema, signature: string() }),
})
type StoredYiJi = InferOutput<typeof StoredYiJiSchema>

export type DailyYiJi = Omit<StoredYiJi, 'meta'> & {
  meta: StoredYiJi['meta'] & { source: 'default' | 'computed' | 'cache' }
}

export const DAILY_YIJI_CACHE_PREFIX = 'dailyYiji_v2:'
/** An artificial delay, during which the card of a new day shows the default activities. */
const DEFAULTS_VISIBLE_MS = 260
const DEFAULT_ACTIVITY_COUNT = 2
const MAX_ACTIVITY_COUNT = 4

/** Shown until `computeDailyYiJi` resolves. */
export function getDefaultDailyYiJi({ dateKey, dayPillar, pillars, signature }: DailyYiJiRequest): DailyYiJi {
  const dayStemElement = getPillarElements(dayPillar).stemElement ?? '土'
  const dominantElement = getDominantElement(pillars, dayStemElement)
  const { yi, ji } = ELEMENT_YI_JI[dominantElement]
  return {
    dateKey,
    yi: yi.slice(0, DEFAULT_ACTIVITY_COUNT),
    ji: ji.slice(0, DEFAULT_ACTIVITY_COUNT),
    meta: { dominantElement, dayStemElement, signature, source: 'default' },
  }
}

/** Resolves to the full lists, which also consider the user's sleep and steps. */
export async function computeDailyYiJi(request: DailyYiJiRequest): Promise<DailyYiJi> {
  await wait(DEFAULTS_VISIBLE_MS)
  return chooseActivities(request)
}

function chooseActivities(request: DailyYiJiRequest): DailyYiJi {
  const { dateKey, dayPillar, signature, physioMetrics = {} } = request
  const { meta } = getDefaultDailyYiJi(request)
  const branchElement = getPillarElements(dayPillar).branchElement ?? meta.dayStemElement
  const sources = [ELEMENT_YI_JI[meta.dominantElement], ELEMENT_YI_JI[branchElement], ...adviseBody(physioMetrics)]
  const choose = (kind: 'yi' | 'ji') => {
    const candidates = new Set(sources.flatMap((source) => source[kind]))
    return seededShuffle([...candidates], `${dateKey}-${signature}`).slice(0, MAX_ACTIVITY_COUNT)
  }
  return { dateKey, yi: choose('yi'), ji: choose('ji'), meta: { ...meta, source: 'computed' } }
}

function adviseBody({ sleepHours, steps }: Measurements) {
  const isTired = sleepHours !== undefined && sleepHours < 6
  const hardlyMoved = steps !== undefined && steps < 3000
  return [
    ...(isTired ? [{ yi: ['补觉', '午休', '减少用眼'], ji: ['高强度运动', '长途驾驶', '复杂计算'] }] : []),
    ...(hardlyMoved ? [{ yi: ['散步', '拉伸'], ji: ['久坐'] }] : []),
  ]
}

/** The first activity of each list, shortened to two characters. Only an invalid cached record has empty lists. */
export const getYiJiHeadline = ({ yi, ji }: Pick<DailyYiJi, 'yi' | 'ji'>) => ({
  yi: getYiJiShortLabel(yi[0] ?? '交际'),
  ji: getYiJiShortLabel(ji[0] ?? '决策'),
})

export function readDailyYiJiCache(dateKey: string): DailyYiJi | undefined {
  const stored = readCached(DAILY_YIJI_CACHE_PREFIX + dateKey, StoredYiJiSchema)
  if (stored?.dateKey !== dateKey) return undefined
  return { ...stored, meta: { ...stored.meta, source: 'cache' } }
}

export function writeDailyYiJiCache(day: DailyYiJi) {
  removeOtherDays(DAILY_YIJI_CACHE_PREFIX, day.dateKey)
  writeCached(DAILY_YIJI_CACHE_PREFIX + day.dateKey, day)
}
