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

const SHORT_SLEEP = 6.5
const ENOUGH_STEPS = 4000
const LOW_ENERGY = 55
const HIGH_SPIRIT = 75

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
type Shift = readonly [tired: number, anxious: number, calm: number, joy: number]

const START: Shift = [22, 22, 28, 28]
const SMALLEST = 2

const MOOD_SHIFTS: Readonly<Partial<Record<MoodType, Shift>>> = {
  calm: [-6, -8, 20, -6],
  happy: [-6, -8, -6, 20],
  excited: [-6, 4, -16, 18],
  anxious: [-6, 20, -8, -6],
  angry: [-4, 16, -8, -4],
  sad: [16, 8, -14, -10],
  tired: [22, -4, -10, -8],
}

export function computeFrequencyBands({ moodType, sleepHours, energy }: DayFacts): FrequencyBand[] {
  const shifts: (Shift | false | undefined)[] = [
    START,
    moodType && MOOD_SHIFTS[moodType],
    isBelow(sleepHours, SHORT_SLEEP) && [10, 0, -5, -5],
    energy.mental < LOW_ENERGY && [0, 8, -4, -4],
    energy.emotional < LOW_ENERGY && [0, 6, 0, -6],
    energy.spiritual >= HIGH_SPIRIT && [-5, -5, 6, 4],
  ]
  const values = BANDS.map((_, band) =>
    Math.max(SMALLEST, sum(shifts.map((shift) => (shift ? (shift[band] ?? 0) : 0)))),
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

const SMALLEST_NOISE = 8

export function findEnergyLeaks(day: DayFacts): EnergyLeak[] {
  const leaks = [findSleepLeak(day), findActivityLeak(day), day.moodType && MOOD_LEAKS[day.moodType], findNoise(day)]
  const found = leaks.filter((leak) => leak !== undefined)
  return found.length > 0 ? found : [CALM_DAY]
}

function findSleepLeak({ sleepHours }: DayFacts): EnergyLeak | undefined {
  if (!isBelow(sleepHours, SHORT_SLEEP)) return undefined
  return {
    title: '睡眠不足',
    detail: '抑制灵性能量恢复，建议优先补回睡眠债。',
    impactPct: clamp0to100((SHORT_SLEEP - sleepHours) * 12 + 8),
    tone: 'warn',
  }
}

/** Today's steps are still few in the morning, so yesterday's count, unless today's are already enough. */
function findActivityLeak({ stepsYesterday, stepsToday = 0 }: DayFacts): EnergyLeak | undefined {
  if (!isBelow(stepsYesterday, ENOUGH_STEPS) || stepsToday >= ENOUGH_STEPS) return undefined
  return {
    title: '久坐/缺运动',
    detail: '体力与情绪更容易“滞住”，建议做 10 分钟轻运动。',
    impactPct: clamp0to100((ENOUGH_STEPS - stepsYesterday) / 200 + 6),
    tone: 'info',
  }
}

function findNoise({ energy }: DayFacts): EnergyLeak | undefined {
  const impactPct = clamp0to100((60 - energy.mental) * 0.35)
  if (impactPct < SMALLEST_NOISE) return undefined
  return {
    title: '过度刷屏/信息噪音',
    detail: `消耗脑力能量约 ${impactPct}%：建议关掉 1 个通知源，留出 30 分钟深度时间。`,
    impactPct,
    tone: 'warn',
  }
}
