import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { readText, removeOtherDays, writeCachedText } from '@/platform/keyValueStore'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'

type DayQuestion<Answer> = {
  /** The beginning of `key`, which must also contain the day. */
  prefix: string
  key: string
  /** Saving the answer deletes the readings of all other days. */
  days: readonly string[]
  profile: UserProfile
  /** The pillars of birth. */
  pillars: readonly string[]
  ask: () => Promise<Answer | null>
  read: (key: string) => Answer | undefined
  keep: (key: string, answer: Answer) => void
}

/**
 * An AI reading of a day for the user. Their gender and pillars are saved under a second key: after a correction of
 * these, the AI is asked again.
 */
export function useDayReading<Answer>(question: DayQuestion<Answer>) {
  const { prefix, key, days, profile, pillars, ask, read, keep } = question
  const person = [profile.gender, ...pillars].join(' ')
  const personKey = `${key}_for`
  return useAiAnswer({
    id: `${key}|${person}`,
    ask,
    read: () => {
      // Readings of earlier versions have no second key, and are still valid.
      const isSamePerson = (readText(personKey) ?? person) === person
      return isSamePerson ? read(key) : undefined
    },
    keep: (answer) => {
      keep(key, answer)
      writeCachedText(personKey, person)
      removeOtherDays(prefix, ...days)
    },
    auto: !hasSampleBirth(profile),
  })
}

/** The options `read` and `keep` for plain text. */
export const PLAIN_TEXT = { read: (key: string) => readText(key) || undefined, keep: writeCachedText }
