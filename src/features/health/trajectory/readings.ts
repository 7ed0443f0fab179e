/**
 * Caches the newest AI tip for the day and the newest AI reading of a year. `cachedAnswer` would save them with other
 * fields, and not find those that are already stored.
 */

import { number, object, string } from 'valibot'
import { removeText } from '@/platform/keyValueStore'
import { readCached, writeCached } from '@/services/cachedValue'
import type { DailyFortune } from '@/services/day/fortune'
import { NonEmptyText } from '@/services/prompts/answerFields'
import {
  EnergyAdviceSchema,
  type EnergyTip,
  fetchDailyEnergyTip,
  fetchTrendRadarAnalysis,
} from '@/services/prompts/lifeEnergy'
import type { AnnualLuck } from './lifeEnergy'

type Pillars = readonly string[]

export const DAILY_ENERGY_TIP_CACHE_KEY = 'solvane_daily_energy_tip_cache_v2'

const CachedTipSchema = object({
  dateKey: string(),
  signature: string(),
  value: NonEmptyText,
  suggestions: EnergyAdviceSchema,
  attentions: EnergyAdviceSchema,
})

/** Options of `useAiAnswer` for the tip of a day. */
export function dailyEnergyTipFor(dateKey: string, pillars: Pillars, fortune: DailyFortune) {
  const signature = [pillars.join(' '), fortune.overallScore, fortune.description].join('|')
  return {
    id: `energy tip ${dateKey} ${signature}`,
    read: () => readEnergyTip(dateKey, signature),
    // A plain text is shown, but not cached, so that the next visit asks for the lists again.
    keep: ({ tip, suggestions, attentions }: EnergyTip) => {
      if (!suggestions) return
      const cached = { dateKey, signature, cachedAt: Date.now(), value: tip, suggestions, attentions }
      writeCached(DAILY_ENERGY_TIP_CACHE_KEY, cached)
    },
    ask: () => fetchDailyEnergyTip(pillars, fortune),
  }
}

/** Also removes a tip of another day, which is never shown again. */
function readEnergyTip(dateKey: string, signature: string): EnergyTip | undefined {
  const cached = readCached(DAILY_ENERGY_TIP_CACHE_KEY, CachedTipSchema)
  if (!cached) return undefined
  if (cached.dateKey !== dateKey) {
    void removeText(DAILY_ENERGY_TIP_CACHE_KEY)
    return undefined
  }
  if (cached.signature !== signature) return undefined
  return { tip: cached.value, suggestions: cached.suggestions, attentions: cached.attentions }
}

export const TREND_ANALYSIS_CACHE_KEY = 'solvane_trend_analysis_cache_v1'

const CachedReadingSchema = object({ year: number(), signature: string(), content: NonEmptyText })

/** Options of `useAiAnswer` for the reading of a year. */
export function trendReadingFor(pillars: Pillars, luck: AnnualLuck) {
  const { year, overallScore } = luck
  const signature = [pillars.join(''), year, overallScore].join('-')
  return {
    id: `trend ${signature}`,
    read: () => {
      const cached = readCached(TREND_ANALYSIS_CACHE_KEY, CachedReadingSchema)
      return cached?.year === year && cached.signature === signature ? cached.content : undefined
    },
    keep: (content: string) =>
      writeCached(TREND_ANALYSIS_CACHE_KEY, { year, signature, content, timestamp: Date.now() }),
    ask: () => fetchTrendRadarAnalysis(pillars, luck),
  }
}
