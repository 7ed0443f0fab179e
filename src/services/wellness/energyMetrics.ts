/** Computes the energy indices of a day from measurements, biorhythm, chakras, constitution, mood and cycle. */

import { type BiorhythmCycle, getBiorhythmScores } from '@/utils/calendar/biorhythm'
import { addDays, noonOf, parseDateKey, toCalendarDay } from '@/utils/days'
import { clamp, mean } from '@/utils/numbers'
import { getProfile } from '../profile/profileStore'
import { hasSampleBirth, withoutSamplePerson } from '../profile/samplePerson'
import type { UserProfile } from '../profile/userProfile'
import { getCelestialGuidance } from './celestialGuidance'
import { DEFAULT_CHAKRA_OVERALL_SCORE } from './chakras'
import { type ConstitutionId, findConstitutionId } from './constitutions'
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

const UNKNOWN_SLEEP_SCORE = 55
const UNKNOWN_ACTIVITY_SCORE = 55
const UNKNOWN_HEART_RATE_SCORE = 70

const BEST_SLEEP_HOURS = 7.5
const SLEEP_POINTS_PER_HOUR = 15

export const computeSleepScore = (hours: number | undefined) =>
  isMeasured(hours)
    ? clamp0to100(100 - Math.abs(hours - BEST_SLEEP_HOURS) * SLEEP_POINTS_PER_HOUR)
    : UNKNOWN_SLEEP_SCORE

/** From this number on, the activity score is 100. */
const BEST_STEPS = 10_000

export const computeActivityScore = (steps: number | undefined) =>
  isMeasured(steps) ? clamp0to100(Math.min(1, Math.sqrt(steps / BEST_STEPS)) * 100) : UNKNOWN_ACTIVITY_SCORE

/** Heart rates between these two, in beats per minute, get the best score. */
const LOW_HEART_RATE = 55
const RAISED_HEART_RATE = 85
const BEST_HEART_RATE_SCORE = 92
const POINTS_PER_SLOW_BEAT = 1.2
const POINTS_PER_FAST_BEAT = 1.1
const HIGH_HEART_RATE = 100
const HIGH_HEART_RATE_PENALTY = 8

export function computeHeartRateScore(rate: number | undefined) {
  if (!isMeasured(rate)) return UNKNOWN_HEART_RATE_SCORE
  const slowPenalty = Math.max(0, LOW_HEART_RATE - rate) * POINTS_PER_SLOW_BEAT
  const highPenalty = rate >= HIGH_HEART_RATE ? HIGH_HEART_RATE_PENALTY : 0
  const fastPenalty = Math.max(0, rate - RAISED_HEART_RATE) * POINTS_PER_FAST_BEAT + highPenalty
  return clamp0to100(BEST_HEART_RATE_SCORE - slowPenalty - fastPenalty)
}

/**
 * The stored overall score, or else the mean of the stored chakras. Missing ones don't count here, but count as
 * balanced in `computeChakraOverallScore`.
 */
export function computeChakraOverall({ chakraOverallScore, chakraStatus }: Partial<UserProfile>): number {
  if (Number.isFinite(chakraOverallScore)) return clamp0to100(chakraOverallScore!)
  const shares = Object.values(chakraStatus ?? {})
    .filter((value) => Number.isFinite(value))
    .map((value) => clamp((value + 100) / 2, 0, 100))
  return shares.length > 0 ? clamp0to100(mean(shares)) : DEFAULT_CHAKRA_OVERALL_SCORE
}

type Adjustment = readonly [physical: number, mental: number, emotional: number, spiritual: number]

const CONSTITUTION_ADJUSTMENTS: Readonly<Record<ConstitutionId, Adjustment>> = {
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
  const id = findConstitutionId(bodyType)
  const [physical, mental, emotional, spiritual] = id ? CONSTITUTION_ADJUSTMENTS[id] : [0, 0, 0, 0]
  return { physical, mental, emotional, spiritual }
}

const MOOD_POINTS: Readonly<Record<MoodType, number>> = {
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
function resolveMeasurements({ date = new Date(), ...overrides }: EnergyMetricsInput) {
  const { date: _date, ...measured } = getMeasuredDay(date)
  const validOverrides = Object.fromEntries(Object.entries(overrides).filter(([, value]) => typeof value === 'number'))
  return { ...measured, ...validOverrides } as Omit<PhysiologicalDay, 'date'>
}

/** The biorhythm without a birthday. */
const NEUTRAL_RHYTHM = 50
const UNKNOWN_CONSTITUTION_SCORE = 70
const NEUTRAL_MOOD_SCORE = 70

/** Each index is a weighted mean of scores from 0 to 100, to which points for constitution, mood or cycle are added. */
function getEnergyMetrics(input: EnergyMetricsInput = {}): EnergyMetrics {
  const date = input.date ?? new Date()
  const profile = getProfile()
  const { heartRate, sleepHours, steps } = resolveMeasurements(input)
  const sleepScore = computeSleepScore(sleepHours)
  const heartRateScore = computeHeartRateScore(heartRate)
  const bodyScore = clamp0to100(0.45 * sleepScore + 0.35 * computeActivityScore(steps) + 0.2 * heartRateScore)

  const isBirthKnown = parseDateKey(profile.birthday) && !hasSampleBirth(profile)
  const rhythms = isBirthKnown ? getBiorhythmScores(profile.birthday, date) : []
  const getRhythm = (cycle: BiorhythmCycle['key']) => {
    const rhythm = rhythms.find(({ key }) => key === cycle)
    return rhythm ? normalizeBiorhythmScore(rhythm.score) : NEUTRAL_RHYTHM
  }
  const emotionRhythm = getRhythm('emotional')
  const mindRhythm = getRhythm('intellectual')
  const chakraScore = computeChakraOverall(profile)
  const constitutionScore = Number.isFinite(profile.bodyConstitutionScore)
    ? clamp0to100(profile.bodyConstitutionScore!)
    : UNKNOWN_CONSTITUTION_SCORE
  const adjustments = computeBodyTypeAdjustments(profile.bodyType)
  const moodPoints = MOOD_POINTS[moodDiaryService.getEntryByDate(date)?.moodType as MoodType] ?? 0
  // Without a recorded period, the phase is `follicular`, also for men.
  const phasePoints = PHASE_POINTS[periodTrackerService.getPhaseForDate(date)]

  const physical = clamp0to100(
    0.42 * getRhythm('physical') + 0.42 * bodyScore + 0.16 * constitutionScore + adjustments.physical + phasePoints,
  )
  const mental = clamp0to100(
    0.5 * mindRhythm +
      0.25 * sleepScore +
      0.1 * heartRateScore +
      0.15 * constitutionScore +
      adjustments.mental +
      0.2 * moodPoints,
  )
  const emotional = clamp0to100(
    0.58 * emotionRhythm +
      0.25 * chakraScore +
      0.17 * clamp0to100(NEUTRAL_MOOD_SCORE + moodPoints) +
      adjustments.emotional,
  )
  const spiritual = clamp0to100(
    0.68 * chakraScore + 0.11 * (emotionRhythm + mindRhythm) + 0.1 * sleepScore + adjustments.spiritual,
  )
  const totalIndex = clamp0to100((physical + mental + emotional + spiritual) / 4)
  return { physical, mental, emotional, spiritual, totalIndex }
}

/** The last seven days, with today as the last one. */
function getPhysiologicalTrends(): PhysiologicalDay[] {
  const today = toCalendarDay(new Date())
  return Array.from({ length: 7 }, (_, index) => getMeasuredDay(noonOf(addDays(today, index - 6))))
}

function getDashboardSummaryData(input: EnergyMetricsInput = {}): DashboardSummaryData {
  const date = input.date ?? new Date()
  const hasPeriodData =
    withoutSamplePerson(getProfile()).gender !== 'male' && hasRecentPeriod(periodTrackerService.getAllRecords(), date)
  return {
    mood: moodDiaryService.getEntryByDate(date),
    ...(hasPeriodData && { period: periodTrackerService.getPhaseForDate(date) }),
    stats: resolveMeasurements(input),
    energy: getEnergyMetrics(input),
  }
}

/** The data of the energy dashboard, which also has a short horoscope. */
export const energyMetricsService = {
  getEnergyMetrics,
  getPhysiologicalTrends,
  getCelestialGuidance,
  getDashboardSummaryData,
}
