import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { getDefaultCalories } from '@/services/prompts/exercise'
import { exerciseRecordStore } from '@/services/wellness/exerciseRecords'
import { useDebounced } from '@/ui/hooks/useDebounced'

const DEBOUNCE_MS = 400

/**
 * Estimates the calories of an exercise with AI, or falls back to a default value. Debounced, as the slider for the
 * duration passes many values.
 */
export function useCalorieEstimate(exercise: string | undefined, minutes: number, profile: UserProfile) {
  const person = withoutSamplePerson(profile)
  const question = exercise && minutes > 0 ? [exercise, minutes, person.gender, person.age].join('|') : ''
  const debouncedQuestion = useDebounced(question, DEBOUNCE_MS)
  const defaultCalories = getDefaultCalories(minutes)
  const { answer, status, showsText, failure, ask } = useAiAnswer<number>({
    id: `exercise_calories|${debouncedQuestion}`,
    auto: question !== '' && debouncedQuestion === question,
    // `null` as the fallback: `useAiAnswer` would take the default value for an answer.
    ask: () => exerciseRecordStore.calculateCalories(exercise!, minutes, person, null),
  })
  if (!question) return { waiting: false }
  const isChanging = debouncedQuestion !== question
  const waiting = isChanging || status === 'waiting'
  return {
    waiting,
    /** `undefined` while loading; an automatic request that takes long shows the default value meanwhile. */
    calories: isChanging || (waiting && !showsText) ? undefined : (answer ?? defaultCalories),
    isDefault: answer === undefined,
    failure: waiting ? undefined : failure,
    ask,
  }
}
