import { daysBetween, parseDateKey, toCalendarDay } from '../days'

/**
 * Three sine cycles that start on the day of birth. Periods in days. Other code relies on their order. Saved charts
 * contain the colours, which are those of `--color-physical` and so on in `tokens.css`.
 */
export const BIORHYTHM_CYCLES = [
  { key: 'physical', label: '体力', period: 23, color: '#34d399', desc: '反映身体能量、耐力和免疫力' },
  { key: 'emotional', label: '情绪', period: 28, color: '#f472b6', desc: '影响创造力、灵敏度及心理平衡' },
  { key: 'intellectual', label: '智力', period: 33, color: '#60a5fa', desc: '关联逻辑思维、记忆力和判断力' },
] as const

export type BiorhythmCycle = (typeof BIORHYTHM_CYCLES)[number]
export type BiorhythmScore = BiorhythmCycle & { score: number }

/** Days from a birth date (`YYYY-MM-DD`) to the date's local calendar day; `NaN` if the birth date is invalid. */
export function getDaysSinceBirth(birthDate: string, date: Date = new Date()): number {
  const birth = parseDateKey(birthDate)
  return birth ? daysBetween(birth, toCalendarDay(date)) : Number.NaN
}

/** The value of a cycle from -100 to 100. `days`: since birth. */
export const getBiorhythmValue = (days: number, period: number) => Math.sin((2 * Math.PI * days) / period) * 100

export function getBiorhythmScores(birthDate: string, date: Date = new Date()): BiorhythmScore[] {
  const days = getDaysSinceBirth(birthDate, date)
  return BIORHYTHM_CYCLES.map((cycle) => ({ ...cycle, score: Math.round(getBiorhythmValue(days, cycle.period)) }))
}

export function getBiorhythmStatus(score: number, label: string) {
  if (score > 50) return { status: '旺盛', text: `处于${label}高峰期，精力充沛，适合迎接挑战。` }
  if (score > -50) return { status: '平稳', text: `${label}状态均衡，适合处理日常事务，保持节奏。` }
  return { status: '低迷', text: `处于${label}低潮期，建议多休息，避免过度消耗。` }
}
