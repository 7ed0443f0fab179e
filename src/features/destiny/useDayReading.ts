import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { readText, removeOtherDays, writeCachedText } from '@/platform/keyValueStore'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'

type DayQuestion<Answer> = {
  /** The key is made of this, of the day, and of the birthday and its time. */
  prefix: string
  key: string
  /** The days whose readings stay when this one is kept. */
  days: readonly string[]
  profile: UserProfile
  /** The pillars of birth. */
  pillars: readonly string[]
  ask: () => Promise<Answer | null>
  read: (key: string) => Answer | undefined
  keep: (key: string, answer: Answer) => void
}

/**
 * What the AI says of a day to a person. Beside it lies for whom it was said, as far as its key doesn't tell: once the
 * gender or the place of birth is corrected, it is another question.
 */
export function useDayReading<Answer>(question: DayQuestion<Answer>) {
  const { prefix, key, days, profile, pillars, ask, read, keep } = question
  const person = [profile.gender, ...pillars].join(' ')
  const personKey = `${key}_for`
  return useAiAnswer({
    id: `${key}|${person}`,
    ask,
    read: () => ((readText(personKey) ?? person) === person ? read(key) : undefined),
    keep: (answer) => {
      keep(key, answer)
      writeCachedText(personKey, person)
      removeOtherDays(prefix, ...days)
    },
    auto: !hasSampleBirth(profile),
  })
}

/** The ways of a plain text into the store and out of it. */
export const PLAIN_TEXT = { read: (key: string) => readText(key) || undefined, keep: writeCachedText }
