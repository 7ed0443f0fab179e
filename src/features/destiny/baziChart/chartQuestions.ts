import { string } from 'valibot'
import { resolveChartLongitude } from '@/services/profile/birthFacts'
import { formatSolarBirthTime } from '@/services/profile/birthMoment'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import {
  type BaziChartData,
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
import { stampBirth, stampChart, useStoredAnswer } from '../useStoredAnswer'

const joinKey = (...parts: (string | number)[]) => [...parts, 'v3'].join('_')

export function useBirthChart(profile: UserProfile) {
  const longitude = resolveChartLongitude(profile).toFixed(2)
  return useStoredAnswer({
    key: joinKey('solvane_bazi_birth_chart', profile.birthday, formatSolarBirthTime(profile), longitude),
    stamp: stampBirth(profile),
    schema: BaziChartSchema,
    ask: () => generateBaziChartData(profile),
    auto: !hasSampleBirth(profile),
  })
}

/** The chart of the current year, which also names the luck of the current month. */
export function useFlowChart(profile: UserProfile) {
  const today = noonOf(parseDateKey(useToday())!)
  const longitude = resolveChartLongitude(profile).toFixed(2)
  const time = formatSolarBirthTime(profile)
  return useStoredAnswer({
    key: joinKey('solvane_bazi_flow_chart', profile.birthday, time, today.getFullYear(), longitude),
    stamp: { ...stampBirth(profile), month: LunarCalendar.getFullGanzhi(today).month },
    schema: BaziYearlyChartSchema,
    ask: () => generateBaziYearlyChartData(profile, today),
    auto: !hasSampleBirth(profile),
  })
}

type ReadingQuestion = {
  kind: 'birth' | 'flow'
  chart: BaziChartData | BaziYearlyChartData
  profile: UserProfile
  asked: boolean
}

export const useChartReading = ({ kind, chart, profile, asked }: ReadingQuestion) =>
  useStoredAnswer({
    key: joinKey('solvane_bazi_analysis', kind, profile.birthday, formatSolarBirthTime(profile)),
    stamp: stampChart(chart),
    schema: string(),
    ask: () => generateBaziChartReading(kind, chart, profile),
    auto: !hasSampleBirth(profile),
    asked,
  })
