import { number, object } from 'valibot'
import { removeText, storedKeys } from '@/platform/keyValueStore'
import { readCached, writeCached } from '@/services/cachedValue'
import type { KnownPerson } from '@/services/profile/samplePerson'
import { type AuspiciousGuide, AuspiciousGuideSchema } from '@/services/prompts/auspiciousHours'
import { HOUR_MS } from '@/utils/days'

const PREFIX = 'solvane_almanac_auspicious_cache_v2_'
const ALMANAC_CACHE_TTL_MS = 12 * HOUR_MS

const EntrySchema = object({ data: AuspiciousGuideSchema, timestamp: number() })

export const getGuideKey = (dateKey: string, { birthday, chineseZodiac, zodiac }: KnownPerson) =>
  `${PREFIX}${dateKey}_${birthday || 'unknown'}_${chineseZodiac || zodiac || 'unknown'}`

/** `undefined` if the guide is missing, invalid or expired. */
export function readGuide(key: string): AuspiciousGuide | undefined {
  const entry = readCached(key, EntrySchema)
  return entry && Date.now() - entry.timestamp <= ALMANAC_CACHE_TTL_MS ? entry.data : undefined
}

/** Caches a guide for twelve hours, and deletes those that can't be used any more. */
export function saveGuide(key: string, data: AuspiciousGuide) {
  for (const savedKey of storedKeys()) {
    if (savedKey.startsWith(PREFIX) && !readGuide(savedKey)) void removeText(savedKey)
  }
  writeCached(key, { data, timestamp: Date.now() })
}
