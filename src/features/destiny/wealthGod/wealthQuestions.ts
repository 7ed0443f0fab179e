import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { cachedAnswer } from '@/services/cachedValue'
import { computeSolarBirth } from '@/services/profile/birthMoment'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import {
  generateSevenGovernorsChart,
  type SevenGovernorsReading,
  SevenGovernorsSchema,
} from '@/services/prompts/sevenGovernors'
import { generateWealthReading, WealthAnalysisSchema, WealthTipsSchema } from '@/services/prompts/wealth'
import { ZiWeiCalculator, type ZiWeiPalace } from '@/utils/calendar/ziweiCalculator'
import { stampBirth, stampChart, useStoredAnswer } from '../useStoredAnswer'

/** The user's wealth palace, computed in solar time. */
export function findWealthPalace(profile: UserProfile): ZiWeiPalace | undefined {
  const solar = computeSolarBirth(profile)
  if (!solar) return undefined
  const { palaces } = ZiWeiCalculator.calculateZiWei(solar.year, solar.month, solar.day, solar.hour, solar.minute)
  return palaces.find(({ name }) => name === '财帛宫')
}

export const getQuarterSeason = (date: Date) => '春夏秋冬'.charAt(Math.floor(date.getMonth() / 3))

const joinKey = (kind: string, { birthday, birthTime }: UserProfile) => `caishen_${kind}_${birthday}_${birthTime}`

/**
 * Saved separately from the chart of `SevenGovernorsScreen`: if the user requests that one again, the direction and
 * score of their wealth stay.
 */
export const useWealthChart = (profile: UserProfile) =>
  useStoredAnswer({
    // Not 'zhengyu', or saved charts would be lost.
    key: joinKey('zhenyu', profile),
    stamp: stampBirth(profile),
    schema: SevenGovernorsSchema,
    profile,
    ask: () => generateSevenGovernorsChart(profile),
  })

type WealthQuestion = {
  profile: UserProfile
  chart: SevenGovernorsReading
  palace: ZiWeiPalace | undefined
  palaceDescription: string
  now: Date
  /** The user requested the chart, so its reading is requested, too. */
  asked: boolean
}

/** One AI answer contains the analysis of the chart and the tips for the season, so each season needs a new one. */
export function useWealthReading({ profile, chart, palace, palaceDescription, now, asked }: WealthQuestion) {
  const season = getQuarterSeason(now)
  const stamp = stampChart(chart)
  // Saved answers consist of two parts, each under its own key.
  const analysisKey = joinKey('analysis', profile)
  const tipsKey = `${joinKey('tips', profile)}_${now.getFullYear()}`
  const cachedAnalysis = cachedAnswer(analysisKey, WealthAnalysisSchema, stamp)
  const cachedTips = cachedAnswer(tipsKey, WealthTipsSchema, { ...stamp, season })
  return useAiAnswer({
    id: `${tipsKey}|${JSON.stringify({ ...stamp, season })}`,
    ask: () => generateWealthReading({ reading: chart, palace, palaceDescription, season, now }),
    read: () => {
      const analysis = cachedAnalysis.read()
      const tips = cachedTips.read()
      return analysis && tips && { analysis, tips }
    },
    keep: ({ analysis, tips }) => {
      cachedAnalysis.keep(analysis)
      cachedTips.keep(tips)
    },
    auto: !hasSampleBirth(profile),
    asked,
  })
}
