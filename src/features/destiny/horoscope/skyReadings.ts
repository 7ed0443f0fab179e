/**
 * The AI texts of the horoscope. If AI interpretation is switched on, the report on Mercury is requested at once, and
 * the others while `auto` is set. None is saved: each lasts until the screen closes or asks another question, such as
 * for another sign.
 */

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

export function useMonthText(sign: string, today: CalendarDay, auto: boolean) {
  const month = `${today.year}年${today.month}月`
  return useAiAnswer({
    id: `horoscope_month:${sign}:${month}`,
    ask: () => generateZodiacMonthlyFortune({ zodiac: sign, month }),
    auto,
  })
}

export const useYearText = (sign: string, { year }: CalendarDay, auto: boolean) =>
  useAiAnswer({
    id: `horoscope_year:${sign}:${year}`,
    ask: () => generateZodiacAnnualFortune({ zodiac: sign, year }),
    auto,
  })

export function useForecast(span: ForecastSpan, today: CalendarDay, auto: boolean) {
  const date = formatDayZh(today)
  return useAiAnswer({
    id: `sky_forecast:${span}:${date}`,
    ask: () => generateSkyForecast({ period: span, date }),
    auto,
  })
}

/** The prompt for the year asks for this heading. */
const SUMMARY_MARK = '【年度综述】'
const EXCERPT_LENGTH = 200

/** The summary section of a yearly reading or, if it has none, its first 200 characters. */
export function excerptYearText(text: string) {
  const [, summary] = text.split(SUMMARY_MARK)
  return summary === undefined ? `${text.slice(0, EXCERPT_LENGTH)}...` : summary.split('【')[0]!.trim()
}
