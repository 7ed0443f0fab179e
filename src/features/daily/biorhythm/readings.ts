/** Caches AI texts about the biorhythm for their day and birth date. Saving one deletes those of other days. */

import { readText, removeOtherDays, writeCachedText } from '@/platform/keyValueStore'

type Subject = { dateKey: string; birthDate: string }

/** The `read` and `keep` of `useAiAnswer`. */
const cachedText = (prefix: string, { dateKey, birthDate }: Subject) => {
  const key = `${prefix}${dateKey}_${birthDate}`
  return {
    read: () => readText(key),
    keep: (text: string) => {
      removeOtherDays(prefix, dateKey)
      writeCachedText(key, text)
    },
  }
}

export const cachedInsight = (subject: Subject) => cachedText('solvane_biorhythm_insight_', subject)
export const cachedAdvice = (subject: Subject) => cachedText('solvane_biorhythm_prediction_', subject)
