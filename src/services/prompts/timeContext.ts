/** Describes the current date and time for prompts. */

import { getDayEvent, getLunarMonthDay } from '@/utils/calendar/dayEvents'
import { getLastSolarTerm, getSeason, type Season } from '@/utils/calendar/solarTerms'
import { formatClock, getDateKey, WEEKDAYS } from '@/utils/days'
import { clamp } from '@/utils/numbers'
import { findMeridianHour } from '../wellness/meridianClock'

/** Sorted by their first hour. 深夜 spans midnight, so it has two rows. */
const DAY_PERIODS = [
  { name: '深夜', from: 0, words: '克制熬夜、降低刺激、温柔收束、尽快入睡' },
  { name: '清晨', from: 5, words: '晨光、清露、醒来、轻启、呼吸、舒展' },
  { name: '上午', from: 7, words: '专注、清醒、推进、整理、条理、稳步' },
  { name: '中午', from: 11, words: '午阳、补能、节奏放缓、午休、温养' },
  { name: '下午', from: 13, words: '收束、复盘、走动、补水、轻食、缓压' },
  { name: '傍晚', from: 17, words: '暮色、余晖、归心、晚风、放松、收工' },
  { name: '夜间', from: 20, words: '安静、放下、轻柔、睡前、静心、修复' },
  { name: '深夜', from: 23, words: '克制熬夜、降低刺激、温柔收束、尽快入睡' },
] as const

export type DayPeriod = (typeof DAY_PERIODS)[number]['name']

/** The time of day for an hour. Rounds down, clamps to 0–23, and treats `NaN` as 0. */
export function getDayPeriod(hour: number): DayPeriod {
  const wholeHour = Number.isFinite(hour) ? clamp(Math.floor(hour), 0, 23) : 0
  return DAY_PERIODS.findLast(({ from }) => from <= wholeHour)!.name
}

/** Words that set the mood for a time of day; general ones if it is unknown. */
export const getDayPeriodWords = (period: string): string =>
  DAY_PERIODS.find(({ name }) => name === period)?.words ?? '自然、克制、贴近日常'

export type Hemisphere = 'north' | 'south' | 'unknown'

/** A latitude of 0 counts as unknown: places that were saved without coordinates may contain it. */
export function getHemisphere(latitude: number | undefined): Hemisphere {
  if (latitude === undefined || !Number.isFinite(latitude) || latitude === 0) return 'unknown'
  return latitude > 0 ? 'north' : 'south'
}

const OPPOSITE_SEASONS: Readonly<Record<Season, Season>> = { 春: '秋', 夏: '冬', 秋: '春', 冬: '夏' }

export const adjustSeasonForHemisphere = (season: Season, hemisphere: Hemisphere) =>
  hemisphere === 'south' ? OPPOSITE_SEASONS[season] : season

function describeMoment(now: Date, period: DayPeriod, season: Season) {
  const [year, month, day] = getDateKey(now).split('-')
  const lunar = getLunarMonthDay(now)
  const event = getDayEvent(now)
  const term = getLastSolarTerm(now)
  const meridian = findMeridianHour(now.getHours())
  return [
    `当前时间：${year}年${month}月${day}日 周${WEEKDAYS[now.getDay()]} ${formatClock(now.getHours(), now.getMinutes())}。`,
    `当前时段：${period}（请确保所有输出内容与此时段相符，避免出现时段冲突的描述）。`,
    `农历：${lunar.month}${lunar.day}。`,
    `当前季节：${season}季（请确保建议与${season}季的气候特点相符）。`,
    event && `今日${event.isFestival ? '节日' : '节气'}：${event.name}。`,
    `最近节气：${term.name}（已过${term.daysDiff}天）。`,
    meridian && `当前时辰节律：${meridian.organ}经当令（${meridian.timeRange}），${meridian.description}。`,
  ]
    .filter(Boolean)
    .join('')
}

/** Two other times of day in quotes: "清晨"、"深夜" */
const nameOtherPeriods = (period: DayPeriod) =>
  ['清晨', '深夜', '中午']
    .filter((name) => name !== period)
    .slice(0, 2)
    .map((name) => `"${name}"`)
    .join('、')

/**
 * Begins a prompt with the current date and time, and asks for an answer that fits them. The season is always that of
 * the northern hemisphere.
 */
export function buildTimeContextHeader(now = new Date()): string {
  const period = getDayPeriod(now.getHours())
  const season = getSeason(now)
  return [
    '【全局时间背景 - 请严格遵守】',
    describeMoment(now, period, season),
    '',
    '重要提醒：',
    `- 用户正在${period}使用本应用，所有输出必须符合${period}的氛围和场景`,
    `- 当前是${season}季，所有建议必须考虑${season}季的气候特点`,
    `- 请勿输出与当前时间、季节、时段不符的内容（例如：${period}时不应提及${nameOtherPeriods(period)}等冲突时段）`,
    '- 所有时间相关的描述必须基于上述时间信息，不得使用假设或过时的时间',
  ].join('\n')
}

export const withTimeContext = (prompt: string, now?: Date) => `${buildTimeContextHeader(now)}\n\n${prompt}`
