/** Computes the energy indices of a day from measurements, biorhythm, chakras, constitution, mood and cycle. */

import { getBiorhythmScores } from '@/utils/calendar/biorhythm'
import { WESTERN_ZODIAC_SIGNS } from '@/utils/calendar/zodiacSigns'
import { addDays, noonOf, parseDateKey, toCalendarDay } from '@/utils/days'
import { clamp, mean } from '@/utils/numbers'
import { getProfile } from '../profile/profileStore'
import { hasSampleBirth, withoutSamplePerson } from '../profile/samplePerson'
import type { UserProfile } from '../profile/userProfile'
import { DEFAULT_CHAKRA_OVERALL_SCORE } from './chakras'
import { normalizeConstitutionId } from './constitutions'
import { getMeasuredDay, type PhysiologicalDay } from './measurements'
import { type MoodEntry, type MoodType, moodDiaryService } from './moodDiary'
import { hasRecentPeriod, type PeriodPhase, periodTrackerService } from './periodTracker'

export type EnergyMetrics = {
  physical: number
  mental: number
  emotional: number
  spiritual: number
  totalIndex: number
}
export type EnergyMetricsInput = { date?: Date; heartRate?: number; sleepHours?: number; steps?: number }
export type DashboardSummaryData = {
  mood: MoodEntry | null
  /** `undefined` for male users, and if no period was recorded in the last 60 days. */
  period?: PeriodPhase
  stats: Omit<PhysiologicalDay, 'date'>
  energy: EnergyMetrics
}

export const clamp0to100 = (value: number) => (Number.isFinite(value) ? clamp(Math.round(value), 0, 100) : 0)

export const normalizeBiorhythmScore = (score: number) => clamp0to100((score + 100) / 2)

const isMeasured = (value: number | undefined): value is number => Number.isFinite(value) && value! > 0

/** Best at seven and a half hours. */
export const computeSleepScore = (hours: number | undefined) =>
  isMeasured(hours) ? clamp0to100(100 - Math.abs(hours - 7.5) * 15) : 55

export const computeActivityScore = (steps: number | undefined) =>
  isMeasured(steps) ? clamp0to100(Math.min(1, Math.sqrt(steps / 10_000)) * 100) : 55

export function computeHeartRateScore(rate: number | undefined) {
  if (!isMeasured(rate)) return 70
  const tooSlow = Math.max(0, 55 - rate) * 1.2
  const tooFast = Math.max(0, rate - 85) * 1.1 + (rate >= 100 ? 8 : 0)
  return clamp0to100(92 - tooSlow - tooFast)
}

export function computeChakraOverall({ chakraOverallScore, chakraStatus }: Partial<UserProfile>): number {
  if (Number.isFinite(chakraOverallScore)) return clamp0to100(chakraOverallScore!)
  const shares = Object.values(chakraStatus ?? {})
    .filter((value) => Number.isFinite(value))
    .map((value) => clamp((value + 100) / 2, 0, 100))
  return shares.length > 0 ? clamp0to100(mean(shares)) : DEFAULT_CHAKRA_OVERALL_SCORE
}

type Adjustment = readonly [physical: number, mental: number, emotional: number, spiritual: number]

const CONSTITUTION_ADJUSTMENTS: Readonly<Record<string, Adjustment>> = {
  pinghe: [6, 6, 4, 3],
  qixu: [-10, -5, -3, 0],
  yangxu: [-12, -4, -2, 0],
  yinxu: [-6, -8, -4, -2],
  tanshi: [-8, -4, -2, 0],
  shire: [-4, -6, -3, -1],
  xueyu: [-7, -5, -2, -1],
  qiyu: [-3, -10, -6, -2],
  tebing: [-5, -5, -3, -1],
}

/** The points that a constitution adds to each index. */
export function computeBodyTypeAdjustments(bodyType: string | undefined) {
  const id = normalizeConstitutionId(bodyType) ?? ''
  const known = Object.hasOwn(CONSTITUTION_ADJUSTMENTS, id) ? CONSTITUTION_ADJUSTMENTS[id] : undefined
  const [physical, mental, emotional, spiritual] = known ?? [0, 0, 0, 0]
  return { physical, mental, emotional, spiritual }
}

const MOOD_POINTS: Readonly<Partial<Record<MoodType, number>>> = {
  happy: 14,
  excited: 18,
  calm: 6,
  sad: -14,
  tired: -18,
  angry: -10,
  anxious: -12,
}
const PHASE_POINTS: Readonly<Record<PeriodPhase, number>> = { menstrual: -10, follicular: 6, ovulatory: 10, luteal: -4 }

/** Values in the input override the stored measurements. */
function resolveMeasurements({ date = new Date(), ...given }: EnergyMetricsInput) {
  const { date: _date, ...measured } = getMeasuredDay(date)
  const known = Object.fromEntries(Object.entries(given).filter(([, value]) => typeof value === 'number'))
  return { ...measured, ...known } as Omit<PhysiologicalDay, 'date'>
}

function getEnergyMetrics(input: EnergyMetricsInput = {}): EnergyMetrics {
  const date = input.date ?? new Date()
  const profile = getProfile()
  const { heartRate, sleepHours, steps } = resolveMeasurements(input)
  const sleep = computeSleepScore(sleepHours)
  const heart = computeHeartRateScore(heartRate)
  const body = clamp0to100(0.45 * sleep + 0.35 * computeActivityScore(steps) + 0.2 * heart)

  const isBirthKnown = parseDateKey(profile.birthday) && !hasSampleBirth(profile)
  const rhythms = isBirthKnown ? getBiorhythmScores(profile.birthday, date) : []
  const [rhythmBody = 50, rhythmHeart = 50, rhythmMind = 50] = rhythms.map(({ score }) =>
    normalizeBiorhythmScore(score),
  )
  const chakras = computeChakraOverall(profile)
  const constitution = Number.isFinite(profile.bodyConstitutionScore) ? clamp0to100(profile.bodyConstitutionScore!) : 70
  const adjustments = computeBodyTypeAdjustments(profile.bodyType)
  const mood = MOOD_POINTS[moodDiaryService.getEntryByDate(date)?.moodType as MoodType] ?? 0
  const phase = PHASE_POINTS[periodTrackerService.getPhaseForDate(date)]

  const physical = clamp0to100(0.42 * rhythmBody + 0.42 * body + 0.16 * constitution + adjustments.physical + phase)
  const mental = clamp0to100(
    0.5 * rhythmMind + 0.25 * sleep + 0.1 * heart + 0.15 * constitution + adjustments.mental + 0.2 * mood,
  )
  const emotional = clamp0to100(
    0.58 * rhythmHeart + 0.25 * chakras + 0.17 * clamp0to100(70 + mood) + adjustments.emotional,
  )
  const spiritual = clamp0to100(
    0.68 * chakras + 0.11 * (rhythmHeart + rhythmMind) + 0.1 * sleep + adjustments.spiritual,
  )
  const totalIndex = clamp0to100((physical + mental + emotional + spiritual) / 4)
  return { physical, mental, emotional, spiritual, totalIndex }
}

/** The last seven days, with today as the last one. */
function getPhysiologicalTrends(): PhysiologicalDay[] {
  const today = toCalendarDay(new Date())
  return Array.from({ length: 7 }, (_, index) => getMeasuredDay(noonOf(addDays(today, index - 6))))
}

const GUIDANCE_COLORS = ['淡蓝色', '草绿色', '明黄色', '丁香紫', '珊瑚橙']

function getCelestialGuidance() {
  const day = new Date().getDate()
  const sign = day % WESTERN_ZODIAC_SIGNS.length
  return {
    zodiac: WESTERN_ZODIAC_SIGNS[sign]!.name,
    luckyColor: GUIDANCE_COLORS[sign % GUIDANCE_COLORS.length]!,
    luckyNumber: ((day * 7) % 10) + 1,
    summary: '今日星象显示，木星进入你的交流宫位，这将为你带来极佳的表达欲与社交机会。保持开放的心态，你会发现惊喜。',
    dos: ['深度沟通', '户外运动', '整理办公环境'],
    donts: ['冲动消费', '深夜熬夜', '过度纠结细节'],
  }
}

function getDashboardSummaryData(input: EnergyMetricsInput = {}): DashboardSummaryData {
  const date = input.date ?? new Date()
  const tracksPeriod =
    withoutSamplePerson(getProfile()).gender !== 'male' && hasRecentPeriod(periodTrackerService.getAllRecords(), date)
  return {
    mood: moodDiaryService.getEntryByDate(date),
    ...(tracksPeriod && { period: periodTrackerService.getPhaseForDate(date) }),
    stats: resolveMeasurements(input),
    energy: getEnergyMetrics(input),
  }
}

export const energyMetricsService = {
  getEnergyMetrics,
  getPhysiologicalTrends,
  getCelestialGuidance,
  getDashboardSummaryData,
}
