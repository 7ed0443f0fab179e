import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { readText, writeRenewableText } from '@/platform/keyValueStore'
import { readCached, writeCached } from '@/services/cachedValue'
import type { DailyFortune } from '@/services/day/fortune'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import {
  BaziDailyAnalysisSchema,
  generateBaziDailyAnalysis,
  generateMonthlyBaziFortune,
  generateYearlyBaziFortune,
} from '@/services/prompts/baziReadings'
import type { SimpleBazi } from '@/utils/calendar/simpleBaziCalculator'
import type { MonthlyLuck } from './monthlyLuck'

/** What the readings of a day, a month and a year rest on. */
export type FortuneBasis = {
  profile: UserProfile
  /** The pillars of birth. */
  pillars: readonly string[]
  luck: MonthlyLuck
  fortune: DailyFortune
  /** The day on the screen, and its pillars. */
  dateKey: string
  day: SimpleBazi
}

const getKey = (kind: 'daily' | 'monthly' | 'yearly', { dateKey, profile }: FortuneBasis) =>
  ['solvane_bazi_ai_v1', kind, dateKey, profile.birthday, profile.birthTime || '1200'].join('_')

export function useDailyAnalysis(basis: FortuneBasis) {
  const { profile, pillars, luck, fortune } = basis
  const key = getKey('daily', basis)
  return useAiAnswer({
    id: key,
    ask: () =>
      generateBaziDailyAnalysis({
        pillars,
        dayMaster: luck.dayMaster,
        masterElement: luck.masterElement,
        overallScore: fortune.overallScore,
        suggestions: fortune.suggestions.map(({ label }) => label),
      }),
    read: () => readCached(key, BaziDailyAnalysisSchema),
    keep: (analysis) => writeCached(key, analysis),
    auto: !hasSampleBirth(profile),
  })
}

export const useMonthlyReading = (basis: FortuneBasis) =>
  useTextReading('monthly', basis, () =>
    generateMonthlyBaziFortune({ ...describePerson(basis), monthGanzhi: basis.day.month }),
  )

export const useYearlyReading = (basis: FortuneBasis) =>
  useTextReading('yearly', basis, () =>
    generateYearlyBaziFortune({ ...describePerson(basis), yearGanzhi: basis.day.year }),
  )

const describePerson = ({ profile: { nickname, gender, age }, pillars, luck: { masterElement } }: FortuneBasis) => ({
  nickname,
  gender,
  age,
  pillars,
  masterElement,
})

function useTextReading(kind: 'monthly' | 'yearly', basis: FortuneBasis, ask: () => Promise<string>) {
  const key = getKey(kind, basis)
  return useAiAnswer({
    id: key,
    ask,
    read: () => readText(key) || undefined,
    keep: (text) => writeRenewableText(key, text),
    auto: !hasSampleBirth(basis.profile),
  })
}
