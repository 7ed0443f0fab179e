/** The Maya calendar of 260 days. Each day has the next of 13 tones and the next of 20 seals. */

import { type CalendarDay, daysBetween } from '@/utils/days'
import { mod } from '@/utils/numbers'
import { MAYA_SEALS, type MayaSeal } from './seals'

const MAYA_TONES = [
  '磁性',
  '月亮',
  '电力',
  '自我存在',
  '超频',
  '韵律',
  '共振',
  '银河',
  '太阳',
  '行星',
  '光谱',
  '水晶',
  '宇宙',
] as const

/** `kin` is the number of the day in the calendar, from 1 to 260. */
export type MayaDate = { kin: number; tone: string; seal: MayaSeal; sealIndex: number; fullName: string }

const KNOWN_DAY = { year: 2025, month: 9, day: 23 }
const KNOWN_KIN = 183

/** 29 February counts, too. Published tables may skip it, and so differ for earlier birthdays. */
export function calculateMayaDate(day: CalendarDay): MayaDate {
  const kin = mod(KNOWN_KIN + daysBetween(KNOWN_DAY, day) - 1, 260) + 1
  const tone = MAYA_TONES[(kin - 1) % 13]!
  const sealIndex = (kin - 1) % 20
  const seal = MAYA_SEALS[sealIndex]!
  return { kin, tone, seal, sealIndex, fullName: `${tone}的${seal.name}` }
}

const range = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => first + index)

const SINGLE_PORTAL_DAYS = [
  1, 20, 22, 39, 43, 50, 51, 58, 64, 69, 72, 77, 85, 88, 93, 96, 165, 168, 173, 176, 184, 189, 192, 197, 203, 210, 211,
  218, 222, 241, 260,
]

/** The `kin` of each portal day (门户日), which counts as a day of more energy. */
export const MAYA_PORTAL_DAYS: ReadonlySet<number> = new Set([
  ...SINGLE_PORTAL_DAYS,
  ...range(106, 115),
  ...range(146, 155),
])

/** From 60 to 100. */
export const calculateEnergyScore = (kin: number) => 60 + (kin % 31) + (MAYA_PORTAL_DAYS.has(kin) ? 10 : 0)

/** Scores start at 60, so only that one is low. */
const ENERGY_LEVELS = [
  { above: 85, word: '强能量', level: 'High' },
  { above: 60, word: '中能量', level: 'Medium' },
  { above: 0, word: '弱能量', level: 'Low' },
]

export const getEnergyLevel = (score: number) => ENERGY_LEVELS.find(({ above }) => score > above)!

/** The related seals, which are always the same number of steps away in `MAYA_SEALS`. */
export function getSealRelations(sealIndex: number) {
  const sealAt = (steps: number) => MAYA_SEALS[(sealIndex + steps) % 20]!
  return { support: sealAt(19), challenge: sealAt(1), guide: sealAt(5), push: sealAt(12) }
}
