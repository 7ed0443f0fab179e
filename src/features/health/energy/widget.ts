/** The day's data for the widget on the phone's home screen. */

import { updateWidget } from '@/platform/widgetBridge'
import { type EnergyMetrics, energyMetricsService } from '@/services/wellness/energyMetrics'
import { getDayElement } from '@/utils/calendar/dayElement'
import type { FiveElement } from '@/utils/calendar/elements'
import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import { toCalendarDay } from '@/utils/days'

export type WidgetPayload = {
  score: number
  yi: string[]
  ji: string[]
  /** 12月19日周六 */
  date: string
  /** 冬月初一 */
  lunar: string
  element: FiveElement
  biorhythm: { total: number; physical: number; mental: number; emotional: number; spiritual: number }
}

export function buildWidgetPayload({ totalIndex, ...indices }: EnergyMetrics, now: Date): WidgetPayload {
  const { dos, donts } = energyMetricsService.getCelestialGuidance()
  const { year, month, day } = toCalendarDay(now)
  const { lunarMonthStr, lunarDayStr } = LunarCalendar.solarToLunar(year, month, day)
  return {
    score: totalIndex,
    yi: dos,
    ji: donts,
    date: now.toLocaleDateString('zh-CN', { month: 'long', day: 'numeric', weekday: 'short' }),
    lunar: lunarMonthStr + lunarDayStr,
    element: getDayElement(now),
    biorhythm: { total: totalIndex, ...indices },
  }
}

const REST_MS = 5000
let sent: string | undefined
let waiting: string | undefined
let rest: ReturnType<typeof setTimeout> | undefined

/** Sends data to the widget if it has changed, throttled to `REST_MS`. The last change is always sent. */
export function syncWidgetData(payload: WidgetPayload) {
  const data = JSON.stringify(payload)
  waiting = data === sent ? undefined : data
  if (rest === undefined) sendWaiting()
}

function sendWaiting() {
  clearTimeout(rest)
  rest = undefined
  if (waiting === undefined) return
  const data = waiting
  sent = data
  waiting = undefined
  rest = setTimeout(sendWaiting, REST_MS)
  updateWidget(data).then(
    () => console.log('Widget data synced successfully'),
    (error: unknown) => {
      if (sent === data) sent = undefined
      console.warn('Widget sync skipped or failed (likely not on Android or plugin not found):', error)
    },
  )
}

// Sends at once when the app is hidden: the user may look at the widget next, and timers may no longer run.
globalThis.document?.addEventListener('visibilitychange', () => document.hidden && sendWaiting())
