import { readCached, writeCached } from '@/services/cachedValue'
import type { DailyFortune } from '@/services/day/fortune'
import type { UserProfile } from '@/services/profile/userProfile'
import {
  BaziDailyAnalysisSchema,
  generateBaziDailyAnalysis,
  generateMonthlyBaziFortune,
  generateYearlyBaziFortune,
} from '@/services/prompts/baziReadings'
import type { SimpleBazi } from '@/utils/calendar/simpleBaziCalculator'
import { PLAIN_TEXT, useDayReading } from '../useDayReading'
import type { MonthlyLuck } from './monthlyLuck'

/** The data on which the daily, monthly and yearly readings are based. */
export type FortuneBasis = {
  profile: UserProfile
  /** The pillars of birth. */
  pillars: readonly string[]
  luck: MonthlyLuck
  fortune: DailyFortune
  /** The current day, and its pillars. */
  dateKey: string
  day: SimpleBazi
}

const BAZI_READING_PREFIX = 'solvane_bazi_ai_v1'

/**
 * The options of `useDayReading` that all three readings share. Those of the month and the year are also new each day,
 * but only if the user opens their tabs.
 */
const getSharedOptions = (kind: 'daily' | 'monthly' | 'yearly', { dateKey, profile, pillars }: FortuneBasis) => ({
  prefix: BAZI_READING_PREFIX,
  // Saved readings have 1200 in their keys if the time of birth is unknown.
  key: [BAZI_READING_PREFIX, kind, dateKey, profile.birthday, profile.birthTime || '1200'].join('_'),
  days: [dateKey],
  profile,
  pillars,
})

export const useDailyAnalysis = (basis: FortuneBasis) =>
  useDayReading({
    ...getSharedOptions('daily', basis),
    ask: () => {
      const { profile, pillars, luck, fortune } = basis
      return generateBaziDailyAnalysis({
        birthTime: profile.birthTime,
        pillars,
        dayMaster: luck.dayMaster,
        masterElement: luck.masterElement,
        overallScore: fortune.overallScore,
        suggestions: fortune.suggestions.map(({ label }) => label),
      })
    },
    read: (key) => readCached(key, BaziDailyAnalysisSchema),
    keep: writeCached,
  })

export const useMonthlyReading = (basis: FortuneBasis) =>
  useDayReading({
    ...getSharedOptions('monthly', basis),
    ...PLAIN_TEXT,
    ask: () => generateMonthlyBaziFortune({ ...describePerson(basis), monthGanzhi: basis.day.month }),
  })

export const useYearlyReading = (basis: FortuneBasis) =>
  useDayReading({
    ...getSharedOptions('yearly', basis),
    ...PLAIN_TEXT,
    ask: () => generateYearlyBaziFortune({ ...describePerson(basis), yearGanzhi: basis.day.year }),
  })

const describePerson = ({
  profile: { nickname, gender, age, birthTime },
  pillars,
  luck: { masterElement },
}: FortuneBasis) => ({
  birthTime,
  nickname,
  gender,
  age,
  pillars,
  masterElement,
})
