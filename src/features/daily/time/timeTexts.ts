/** Times and durations as text, for the home card and the time page. */

import { getDayEvent } from '@/utils/calendar/dayEvents'
import { formatClock, MINUTE_MS, WEEKDAYS } from '@/utils/days'
import { twoDigits } from '@/utils/numbers'
import { getDayProgress, getTimeUntil, splitDuration, toPercent } from './timeProgress'

export const describeDate = (now: Date) => `周${WEEKDAYS[now.getDay()]} · ${now.toLocaleDateString('zh-CN')}`

export const formatTime = (now: Date) => formatClock(now.getHours(), now.getMinutes())

export const formatTimeWithSeconds = (now: Date) => `${formatTime(now)}:${twoDigits(now.getSeconds())}`

/** 5小时7分钟 (21%) */
export function describeDayLeft(now: Date): string {
  const { remaining, pct } = getDayProgress(now)
  const minutesLeft = Math.floor(remaining / MINUTE_MS)
  const hours = Math.floor(minutesLeft / 60)
  return `${hours > 0 ? `${hours}小时` : ''}${minutesLeft % 60}分钟 (${toPercent(1 - pct)})`
}

type Part = readonly [value: number, unit: string]

/** Omits leading zeros, such as 0时 in 0时5分, but never the final part. */
function dropLeadingZeros(parts: readonly Part[]): string[] {
  const first = parts.findIndex(([value]) => value > 0)
  // If all are zero, `first` is -1, so that only the final part remains.
  return parts.slice(first).map(([value, unit]) => value + unit)
}

/** 12天3时, 7时12分, 12分; empty once the time is up. `toSecond` adds the seconds if less than a day is left. */
export function describeCountdown(ms: number, { toSecond = false } = {}): string {
  if (ms <= 0) return ''
  const { days, hours, minutes, seconds } = splitDuration(ms)
  if (days > 0) return `${days}天${hours}时`
  const clock: Part[] = [
    [hours, '时'],
    [minutes, '分'],
  ]
  return dropLeadingZeros(toSecond ? [...clock, [seconds, '秒']] : clock).join('')
}

/** 1天 2时 0分 0秒 */
export function describeTimeLeft(ms: number): string {
  const { days, hours, minutes, seconds } = splitDuration(ms)
  const parts: Part[] = [
    [days, '天'],
    [hours, '时'],
    [minutes, '分'],
    [seconds, '秒'],
  ]
  return dropLeadingZeros(parts).join(' ')
}

/** 2h 5m, 5m 12s, 12s */
export function describeDuration(ms: number): string {
  const { days, hours, minutes, seconds } = splitDuration(ms)
  const allHours = days * 24 + hours
  if (allHours > 0) return `${allHours}h ${minutes}m`
  return minutes > 0 ? `${minutes}m ${seconds}s` : `${seconds}s`
}

/** A greeting on the lunar new year, or if the next one is unknown; otherwise the countdown to it. */
export function greet(now: Date, nextLunarNewYear: Date | undefined): string {
  const event = getDayEvent(now)?.name
  if (event === '春节') return '新春快乐，万事胜意'
  const countdown = describeCountdown(getTimeUntil(nextLunarNewYear, now), { toSecond: true })
  if (countdown) return `距农历新年 ${countdown}`
  return event === '元旦' ? '新年快乐，愿你开年顺遂' : '新年快乐，喜乐常在'
}
