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

export function buildWidgetPayload({ totalIndex, ...indices }: EnergyMetrics, date: Date): WidgetPayload {
  const { dos, donts } = energyMetricsService.getCelestialGuidance()
  const { year, month, day } = toCalendarDay(date)
  const { lunarMonthStr, lunarDayStr } = LunarCalendar.solarToLunar(year, month, day)
  return {
    score: totalIndex,
    yi: dos,
    ji: donts,
    date: date.toLocaleDateString('zh-CN', { month: 'long', day: 'numeric', weekday: 'short' }),
    lunar: lunarMonthStr + lunarDayStr,
    element: getDayElement(date),
    biorhythm: { total: totalIndex, ...indices },
  }
}

const MIN_INTERVAL_MS = 5000
let lastSent: string | undefined
let pending: string | undefined
let timer: ReturnType<typeof setTimeout> | undefined

/** Sends data to the widget if it has changed, throttled to `MIN_INTERVAL_MS`. The last change is always sent. */
export function syncWidgetData(payload: WidgetPayload) {
  const data = JSON.stringify(payload)
  pending = data === lastSent ? undefined : data
  if (timer === undefined) sendPending()
}

function sendPending() {
  clearTimeout(timer)
  timer = undefined
  if (pending === undefined) return
  const data = pending
  lastSent = data
  pending = undefined
  timer = setTimeout(sendPending, MIN_INTERVAL_MS)
  updateWidget(data).then(
    () => console.log('Widget data synced successfully'),
    (error: unknown) => {
      if (lastSent === data) lastSent = undefined
      console.warn('Widget sync skipped or failed (likely not on Android or plugin not found):', error)
    },
  )
}

// Sends at once when the app is hidden: the user may look at the widget next, and timers may no longer run.
globalThis.document?.addEventListener('visibilitychange', () => {
  if (document.hidden) sendPending()
})
