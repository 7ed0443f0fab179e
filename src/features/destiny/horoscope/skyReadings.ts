/** AI texts, requested when their tab opens. They are not saved, but stay until the screen closes. */

import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import {
  analyzeMercuryRetrograde,
  generateSkyForecast,
  generateZodiacAnnualFortune,
  generateZodiacMonthlyFortune,
} from '@/services/prompts/astrology'
import type { CalendarDay } from '@/utils/days'

export type ForecastSpan = 'week' | 'month'

const formatDayZh = ({ year, month, day }: CalendarDay) => `${year}年${month}月${day}日`

export function useMercury(today: CalendarDay) {
  const date = formatDayZh(today)
  return useAiAnswer({ id: `mercury:${date}`, ask: () => analyzeMercuryRetrograde(date), auto: true }).answer
}

export function useMonthText(sign: string, today: CalendarDay, isOpen: boolean) {
  const month = `${today.year}年${today.month}月`
  return useAiAnswer({
    id: `horoscope_month:${sign}:${month}`,
    ask: () => generateZodiacMonthlyFortune({ zodiac: sign, month }),
    auto: isOpen,
  })
}

export const useYearText = (sign: string, { year }: CalendarDay, isOpen: boolean) =>
  useAiAnswer({
    id: `horoscope_year:${sign}:${year}`,
    ask: () => generateZodiacAnnualFortune({ zodiac: sign, year }),
    auto: isOpen,
  })

export function useForecast(period: ForecastSpan, today: CalendarDay, isOpen: boolean) {
  const date = formatDayZh(today)
  return useAiAnswer({
    id: `sky_forecast:${period}:${date}`,
    ask: () => generateSkyForecast({ period, date }),
    auto: isOpen,
  })
}

const SUMMARY_MARK = '【年度综述】'
const EXCERPT_LENGTH = 200

/** The summary section of a yearly reading or, if it has none, its first 200 characters. */
export function excerptYearText(text: string) {
  const [, summary] = text.split(SUMMARY_MARK)
  return summary === undefined ? `${text.slice(0, EXCERPT_LENGTH)}...` : summary.split('【')[0]!.trim()
}
