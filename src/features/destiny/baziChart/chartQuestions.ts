import { resolveChartLongitude } from '@/services/profile/birthFacts'
import { formatSolarBirthTime } from '@/services/profile/birthMoment'
import type { UserProfile } from '@/services/profile/userProfile'
import {
  type BaziChartData,
  type BaziChartKind,
  BaziChartSchema,
  type BaziYearlyChartData,
  BaziYearlyChartSchema,
  generateBaziChartData,
  generateBaziChartReading,
  generateBaziYearlyChartData,
} from '@/services/prompts/baziChart'
import { useToday } from '@/ui/hooks/useToday'
import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import { noonOf, parseDateKey } from '@/utils/days'
import { stampBirth, useStoredAnswer, useStoredReading } from '../useStoredAnswer'

const createVersionedKey = (...parts: (string | number)[]) => [...parts, 'v3'].join('_')

/** Part of the keys, so that users who go back to an earlier birthplace find its charts again. */
const getLongitudeKey = (profile: UserProfile) => resolveChartLongitude(profile).toFixed(2)

export function useBirthChart(profile: UserProfile) {
  const longitude = getLongitudeKey(profile)
  return useStoredAnswer({
    key: createVersionedKey('solvane_bazi_birth_chart', profile.birthday, formatSolarBirthTime(profile), longitude),
    stamp: stampBirth(profile),
    schema: BaziChartSchema,
    ask: () => generateBaziChartData(profile),
    profile,
  })
}

/** The chart of the current year. It also describes the current month, so each month needs a new one. */
export function useYearlyChart(profile: UserProfile) {
  const today = noonOf(parseDateKey(useToday())!)
  const longitude = getLongitudeKey(profile)
  const time = formatSolarBirthTime(profile)
  return useStoredAnswer({
    key: createVersionedKey('solvane_bazi_flow_chart', profile.birthday, time, today.getFullYear(), longitude),
    stamp: { ...stampBirth(profile), month: LunarCalendar.getFullGanzhi(today).month },
    schema: BaziYearlyChartSchema,
    ask: () => generateBaziYearlyChartData(profile, today),
    profile,
  })
}

export type ReadingQuestion = {
  kind: BaziChartKind
  chart: BaziChartData | BaziYearlyChartData
  profile: UserProfile
  asked: boolean
}

export const useChartReading = ({ kind, chart, profile, asked }: ReadingQuestion) =>
  useStoredReading({
    key: createVersionedKey('solvane_bazi_analysis', kind, profile.birthday, formatSolarBirthTime(profile)),
    chart,
    profile,
    ask: () => generateBaziChartReading(kind, chart, profile),
    asked,
  })
