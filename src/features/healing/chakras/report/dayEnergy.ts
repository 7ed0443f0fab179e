import { clamp0to100 } from '@/services/wellness/energyMetrics'
import type { MoodType } from '@/services/wellness/moodDiary'
import { sum } from '@/utils/numbers'

/** The data of a day from which its frequency bands and energy leaks are computed. */
export type DayFacts = {
  moodType?: MoodType
  /** Like the steps, `undefined` if it was not measured. */
  sleepHours?: number
  stepsYesterday?: number
  stepsToday?: number
  energy: { mental: number; emotional: number; spiritual: number }
}

const SHORT_SLEEP_HOURS = 6.5
const ENOUGH_STEPS = 4000
/** Limits of the energy indices, which range from 0 to 100. */
const LOW_ENERGY = 55
const HIGH_ENERGY = 75

const isBelow = (value: number | undefined, limit: number): value is number => value !== undefined && value < limit

// --- frequency bands ----------------------------------------------------------------------------------------------

const BANDS = [
  { id: 'tired', label: '疲惫（低频）', color: '#60a5fa' },
  { id: 'anxious', label: '焦虑（波动）', color: '#fb923c' },
  { id: 'calm', label: '平静（稳定）', color: '#34d399' },
  { id: 'joy', label: '喜悦（高频）', color: '#f472b6' },
] as const

export type FrequencyBand = (typeof BANDS)[number] & { pct: number }

/** Points for each band, in the order of `BANDS`. */
type BandPoints = readonly [tired: number, anxious: number, calm: number, joy: number]

const BASE_POINTS: BandPoints = [22, 22, 28, 28]
const MIN_POINTS = 2

const MOOD_POINTS: Readonly<Partial<Record<MoodType, BandPoints>>> = {
  calm: [-6, -8, 20, -6],
  happy: [-6, -8, -6, 20],
  excited: [-6, 4, -16, 18],
  anxious: [-6, 20, -8, -6],
  angry: [-4, 16, -8, -4],
  sad: [16, 8, -14, -10],
  tired: [22, -4, -10, -8],
}

export function computeFrequencyBands({ moodType, sleepHours, energy }: DayFacts): FrequencyBand[] {
  const contributions: (BandPoints | false | undefined)[] = [
    BASE_POINTS,
    moodType && MOOD_POINTS[moodType],
    isBelow(sleepHours, SHORT_SLEEP_HOURS) && [10, 0, -5, -5],
    energy.mental < LOW_ENERGY && [0, 8, -4, -4],
    energy.emotional < LOW_ENERGY && [0, 6, 0, -6],
    energy.spiritual >= HIGH_ENERGY && [-5, -5, 6, 4],
  ]
  const values = BANDS.map((_, band) =>
    Math.max(MIN_POINTS, sum(contributions.map((points) => (points ? (points[band] ?? 0) : 0)))),
  )
  return BANDS.map((band, index) => ({ ...band, pct: (values[index]! / sum(values)) * 100 }))
}

// --- energy leaks -------------------------------------------------------------------------------------------------

export type EnergyLeak = { title: string; detail: string; impactPct?: number; tone: 'warn' | 'info' }

const MOOD_LEAKS: Readonly<Partial<Record<MoodType, EnergyLeak>>> = {
  anxious: {
    title: '焦虑循环',
    detail: '注意力被反复拉走，建议用“呼气更长”的呼吸把系统拉回稳定。',
    impactPct: 12,
    tone: 'warn',
  },
  angry: { title: '情绪过载', detail: '压力荷尔蒙上升，建议短暂离开刺激源 3 分钟。', impactPct: 10, tone: 'warn' },
  sad: {
    title: '低落耗散',
    detail: '能量外泄到反刍与自责，建议做一次温柔的身体回归。',
    impactPct: 10,
    tone: 'warn',
  },
  tired: { title: '精力见底', detail: '大脑进入省电模式，建议先休息再做决定。', impactPct: 14, tone: 'warn' },
}

const CALM_DAY: EnergyLeak = {
  title: '今日能量很稳',
  detail: '暂未识别明显“黑洞”。保持当前节律，避免过度承诺。',
  tone: 'info',
}

/** For the impact of a leak: how much energy it costs, in percent. */
const MIN_SLEEP_IMPACT = 8
const SLEEP_IMPACT_PER_HOUR = 12
const MIN_ACTIVITY_IMPACT = 6
const MISSING_STEPS_PER_PERCENT = 200
const MIN_NOISE_IMPACT = 8
const NOISE_IMPACT_PER_POINT = 0.35
/** From this mental energy on, there is no noise. */
const CLEAR_MENTAL_ENERGY = 60

export function findEnergyLeaks(day: DayFacts): EnergyLeak[] {
  const leaks = [
    findSleepLeak(day),
    findActivityLeak(day),
    day.moodType && MOOD_LEAKS[day.moodType],
    findNoiseLeak(day),
  ]
  const found = leaks.filter((leak) => leak !== undefined)
  return found.length > 0 ? found : [CALM_DAY]
}

function findSleepLeak({ sleepHours }: DayFacts): EnergyLeak | undefined {
  if (!isBelow(sleepHours, SHORT_SLEEP_HOURS)) return undefined
  return {
    title: '睡眠不足',
    detail: '抑制灵性能量恢复，建议优先补回睡眠债。',
    impactPct: clamp0to100((SHORT_SLEEP_HOURS - sleepHours) * SLEEP_IMPACT_PER_HOUR + MIN_SLEEP_IMPACT),
    tone: 'warn',
  }
}

/** Today's steps are still few in the morning, so yesterday's count, unless today's are already enough. */
function findActivityLeak({ stepsYesterday, stepsToday = 0 }: DayFacts): EnergyLeak | undefined {
  if (!isBelow(stepsYesterday, ENOUGH_STEPS) || stepsToday >= ENOUGH_STEPS) return undefined
  return {
    title: '久坐/缺运动',
    detail: '体力与情绪更容易“滞住”，建议做 10 分钟轻运动。',
    impactPct: clamp0to100((ENOUGH_STEPS - stepsYesterday) / MISSING_STEPS_PER_PERCENT + MIN_ACTIVITY_IMPACT),
    tone: 'info',
  }
}

function findNoiseLeak({ energy }: DayFacts): EnergyLeak | undefined {
  const impactPct = clamp0to100((CLEAR_MENTAL_ENERGY - energy.mental) * NOISE_IMPACT_PER_POINT)
  if (impactPct < MIN_NOISE_IMPACT) return undefined
  return {
    title: '过度刷屏/信息噪音',
    detail: `消耗脑力能量约 ${impactPct}%：建议关掉 1 个通知源，留出 30 分钟深度时间。`,
    impactPct,
    tone: 'warn',
  }
}
