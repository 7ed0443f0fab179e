/** Computes energy scores from the four pillars of a birth: for each decade of life, a year, and today. */

import { array, type InferOutput, number, object, string } from 'valibot'
import { readCached, writeCached } from '@/services/cachedValue'
import { computeFortuneOf } from '@/services/day/fortune'
import { computePillars } from '@/services/profile/birthChart'
import type { UserProfile } from '@/services/profile/userProfile'
import { type FiveElement, getPillarElements } from '@/utils/calendar/elements'
import { pillarAt } from '@/utils/calendar/pillars'
import { type SimpleBazi, SimpleBaziCalculator } from '@/utils/calendar/simpleBaziCalculator'
import { type CalendarDay, formatDay, getDateKey, parseClock, parseDateKey, toCalendarDay } from '@/utils/days'
import { clamp } from '@/utils/numbers'
import { fnv1a32, mulberry32 } from '@/utils/random'

export type LifeCurvePoint = { age: number; score: number }

export type AnnualLuck = {
  year: number
  pillar: string
  /** The luck pillar (大运), which covers ten years of life. */
  daYunPillar: string
  overallScore: number
  radarData: { label: string; value: number }[]
}

type Birth = Pick<UserProfile, 'birthday' | 'birthTime' | 'gender'> &
  Partial<Pick<UserProfile, 'birthPlace' | 'residencePlace'>>

const NOON = { hour: 12, minute: 0 }

/** Throws an error with a message for the user if the birthday is missing or invalid. */
export function computeLifeEnergyData(profile: Birth, today: Date) {
  const { birthday, birthTime, gender } = profile
  if (!birthday) throw new Error('用户数据不完整，无法计算')
  const birth = parseBirthday(birthday)
  if (!birth) throw new Error(`无效的生日格式: ${birthday}`)
  const { hour, minute } = parseClock(birthTime) ?? NOON
  // By clock time, while the fortune of the day uses solar time.
  const bazi = SimpleBaziCalculator.calculateBazi(birth.year, birth.month, birth.day, hour, minute)
  return {
    birth,
    bazi,
    curve: computeLifeCurve(bazi, gender),
    dailyEnergy: getDailyEnergy({ ...profile, birthday: formatDay(birth) }, today),
  }
}

/** Parses 1990-05-12 and 1990/5/12, and leaves all other texts to `Date`. */
export function parseBirthday(birthday: string): CalendarDay | undefined {
  const parts = birthday.split(/[-/]/).map(Number)
  if (parts.length === 3 && parts.every(Number.isInteger)) {
    const [year = 0, month = 0, day = 0] = parts
    return parseDateKey(formatDay({ year, month, day }))
  }
  const date = new Date(birthday)
  return Number.isNaN(date.getTime()) ? undefined : toCalendarDay(date)
}

const LIFE_BASE_SCORE = 60
/** Per element of the luck pillar. */
const FAVOURABLE_POINTS = 15
const UNFAVOURABLE_POINTS = 10
const MAX_RANDOM_POINTS = 10

const DECADES = Array.from({ length: 10 }, (_, index) => (index + 1) * 10)

/** Energy scores from 30 to 100, for the ages 10, 20 … 100. */
export function computeLifeCurve(bazi: SimpleBazi, gender: string): LifeCurvePoint[] {
  const { favorableElements, unfavorableElements } = SimpleBaziCalculator.analyzeBazi(bazi)
  return DECADES.map((age) => {
    const pillar = findLuckPillar(bazi, gender, age)
    const bonus = FAVOURABLE_POINTS * countElements(pillar, favorableElements)
    const penalty = UNFAVOURABLE_POINTS * countElements(pillar, unfavorableElements)
    const score = LIFE_BASE_SCORE + bonus - penalty + MAX_RANDOM_POINTS * randomFor(bazi, age)
    return { age, score: clamp(score, 30, 100) }
  })
}

/** How far the score of each area of life can deviate from that of the year. */
const RADAR_RANGES = [
  { label: '事业', from: -5, to: 5 },
  { label: '财运', from: -10, to: 10 },
  { label: '感情', from: -15, to: 0 },
  { label: '健康', from: -5, to: 5 },
  { label: '人际', from: -10, to: 5 },
]

const YEAR_BASE_SCORE = 70
/** Per favourable element of the year's pillar. */
const YEAR_POINTS = 10
/** The year 4 began a cycle of sixty pillars. */
const FIRST_CYCLE_YEAR = 4

export function computeAnnualLuck(bazi: SimpleBazi, gender: string, birthYear: number, year: number): AnnualLuck {
  const { favorableElements } = SimpleBaziCalculator.analyzeBazi(bazi)
  const pillar = pillarAt(year - FIRST_CYCLE_YEAR).full
  const overallScore = YEAR_BASE_SCORE + YEAR_POINTS * countElements(pillar, favorableElements)
  return {
    year,
    pillar,
    daYunPillar: findLuckPillar(bazi, gender, year - birthYear),
    overallScore,
    radarData: RADAR_RANGES.map(({ label, from, to }) => ({
      label,
      value: overallScore + from + (to - from) * randomFor(bazi, year, label),
    })),
  }
}

/** The luck pillar at an age. The first one also covers all earlier years, the last one all later years. */
function findLuckPillar(bazi: SimpleBazi, gender: string, age: number) {
  const pillars = SimpleBaziCalculator.calculateDaYun(bazi, gender)
  return (pillars.findLast(({ startAge }) => startAge <= age) ?? pillars[0]!).pillar
}

/** How many of a pillar's two elements are among the given ones. */
function countElements(pillar: string, elements: readonly FiveElement[]) {
  const { stemElement, branchElement } = getPillarElements(pillar)
  return [stemElement, branchElement].filter((element) => element && elements.includes(element)).length
}

/** A random number from 0 up to 1, always the same for the same birth and subject. */
const randomFor = ({ pillars }: SimpleBazi, ...subject: (string | number)[]) =>
  mulberry32(fnv1a32([...pillars, ...subject].join(' ')))()

export const DAILY_ENERGY_STATS_KEY = 'solvane_daily_energy_stats_v1'

const Advice = array(object({ icon: string(), label: string() }))
const DailyEnergySchema = object({
  dateKey: string(),
  /** The four pillars of the birth, in solar time. */
  baziSignature: string(),
  data: object({
    overallScore: number(),
    loveScore: number(),
    workScore: number(),
    careerScore: number(),
    healthScore: number(),
    wealthScore: number(),
    description: string(),
    suggestions: Advice,
    attentions: Advice,
  }),
})

type DailyEnergy = InferOutput<typeof DailyEnergySchema>

/** Returns the cached fortune, if it is that of today and of this birth, and otherwise computes it. */
function getDailyEnergy(birth: Birth, today: Date): DailyEnergy {
  const dateKey = getDateKey(today)
  // In solar time, like the fortune, which also changes with the place of birth.
  const baziSignature = computePillars(birth)?.pillars.join('-') ?? ''
  const known = readCached(DAILY_ENERGY_STATS_KEY, DailyEnergySchema)
  const isCurrent = known?.dateKey === dateKey && known.baziSignature === baziSignature
  return isCurrent ? known : { dateKey, baziSignature, data: computeFortuneOf(birth, today) }
}

export const cacheDailyEnergy = (energy: DailyEnergy) => writeCached(DAILY_ENERGY_STATS_KEY, energy)
