import { number, object } from 'valibot'
import { readText, removeText, storedKeys } from '@/platform/keyValueStore'
import { parseJson } from '@/platform/storedValue'
import { readCached, writeCached } from '@/services/cachedValue'
import type { KnownPerson } from '@/services/profile/samplePerson'
import { type AuspiciousGuide, AuspiciousGuideSchema } from '@/services/prompts/auspiciousHours'

const PREFIX = 'solvane_almanac_auspicious_cache_v2_'
const ALMANAC_CACHE_TTL_MS = 12 * 60 * 60_000

const EntrySchema = object({ data: AuspiciousGuideSchema, timestamp: number() })

export const getGuideKey = (dateKey: string, { birthday, chineseZodiac, zodiac }: KnownPerson) =>
  `${PREFIX}${dateKey}_${birthday || 'unknown'}_${chineseZodiac || zodiac || 'unknown'}`

const isFresh = (timestamp: number) => Date.now() - timestamp <= ALMANAC_CACHE_TTL_MS

export function readGuide(key: string): AuspiciousGuide | undefined {
  const entry = readCached(key, EntrySchema)
  return entry && isFresh(entry.timestamp) ? entry.data : undefined
}

/** Caches a guide for twelve hours, and deletes expired ones. */
export function saveGuide(key: string, data: AuspiciousGuide) {
  for (const savedKey of storedKeys().filter((each) => each.startsWith(PREFIX))) {
    const { timestamp } = (parseJson(readText(savedKey)) ?? {}) as { timestamp?: number }
    if (!isFresh(timestamp ?? 0)) void removeText(savedKey)
  }
  writeCached(key, { data, timestamp: Date.now() })
}
