/** A word to breathe to, by season and time of day, and an AI sentence that is cached for six hours. */

import { type InferOutput, number, object, string } from 'valibot'
import { readCached, writeCached } from '@/services/cachedValue'
import type { KnownPerson } from '@/services/profile/samplePerson'
import { HOUR_MS } from '@/utils/days'

/** `until` is the hour at which the slot ends. */
const TIME_SLOTS = [
  { id: 'night', label: '深夜', until: 5 },
  { id: 'dawn', label: '清晨', until: 9 },
  { id: 'morning', label: '上午', until: 12 },
  { id: 'afternoon', label: '午后', until: 17 },
  { id: 'evening', label: '傍晚', until: 20 },
  { id: 'late', label: '夜深', until: 23 },
] as const

/** From 23:00 on it is night again. */
export const getTimeOfDaySlot = (moment: Date) =>
  TIME_SLOTS.find(({ until }) => moment.getHours() < until) ?? TIME_SLOTS[0]

const BREATH_WORDS = {
  春: { night: '静', dawn: '醒', morning: '生', afternoon: '舒', evening: '柔', late: '息' },
  夏: { night: '息', dawn: '清', morning: '盛', afternoon: '烈', evening: '凉', late: '静' },
  秋: { night: '静', dawn: '澄', morning: '收', afternoon: '稳', evening: '寂', late: '息' },
  冬: { night: '寂', dawn: '暖', morning: '藏', afternoon: '安', evening: '息', late: '静' },
}

/** Spring is March to May. */
export const getMonthSeason = (moment: Date) =>
  (['冬', '春', '夏', '秋'] as const)[Math.floor(((moment.getMonth() + 1) % 12) / 3)]!

export function getBreathWord(moment: Date) {
  const season = getMonthSeason(moment)
  const slot = getTimeOfDaySlot(moment)
  return { season, slot: slot.label, word: BREATH_WORDS[season][slot.id] }
}

// --- the sentence ---------------------------------------------------------------------------------------------------

const DAILY_GUIDANCE_CACHE_KEY = 'solvane_healing_daily_guidance_v1'
const DAILY_GUIDANCE_TTL_MS = 6 * HOUR_MS

// Unlike `cachedAnswer`, this cache reports when the sentence expires: the open card then requests a new one.
const DailyGuidanceCacheSchema = object({ content: string(), timestamp: number(), profileHash: string() })
type DailyGuidanceCache = InferOutput<typeof DailyGuidanceCacheSchema>

/** The user's data from which the sentence is generated. The cached sentence is valid only for the same data. */
export const buildGuidanceProfileHash = ({ birthday = '', chakraStatus }: KnownPerson) =>
  `${birthday}_${JSON.stringify(chakraStatus ?? {})}`

const readCachedGuidance = (profileHash: string) => {
  const cached = readCached(DAILY_GUIDANCE_CACHE_KEY, DailyGuidanceCacheSchema)
  return cached?.profileHash === profileHash ? cached : undefined
}

const isExpired = ({ timestamp }: DailyGuidanceCache, now: Date) => now.getTime() - timestamp > DAILY_GUIDANCE_TTL_MS

/** When the cached sentence was written, if it has expired; otherwise `undefined`. */
export function getWrittenTimeIfExpired(profileHash: string, now: Date) {
  const cached = readCachedGuidance(profileHash)
  return cached && isExpired(cached, now) ? cached.timestamp : undefined
}

/** The cached sentence; `undefined` if it is missing or has expired. */
export function readGuidance(profileHash: string, now = new Date()) {
  const cached = readCachedGuidance(profileHash)
  return cached && !isExpired(cached, now) ? cached.content : undefined
}

export const saveGuidance = (profileHash: string, content: string) =>
  writeCached(DAILY_GUIDANCE_CACHE_KEY, { content, timestamp: Date.now(), profileHash } satisfies DailyGuidanceCache)
