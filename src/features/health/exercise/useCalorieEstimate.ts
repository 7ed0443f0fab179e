import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { getUsualCalories } from '@/services/prompts/exercise'
import { exerciseRecordStore } from '@/services/wellness/exerciseRecords'
import { useDebounced } from '@/ui/hooks/useDebounced'

const PAUSE_MS = 400

/**
 * What an exercise burns, as a model estimates it or, where none does, by a usual value. A slider passes many values
 * on its way, so the model is asked when it rests.
 */
export function useCalorieEstimate(exercise: string | undefined, minutes: number, profile: UserProfile) {
  const person = withoutSamplePerson(profile)
  const question = exercise && minutes > 0 ? [exercise, minutes, person.gender, person.age].join('|') : ''
  const settled = useDebounced(question, PAUSE_MS)
  const usual = getUsualCalories(minutes)
  const { answer, status, showsText, failure, ask } = useAiAnswer<number>({
    id: `exercise_calories|${settled}`,
    auto: question !== '' && settled === question,
    ask: async () => {
      const calories = await exerciseRecordStore.calculateCalories(exercise!, minutes, person)
      // The usual value stands there anyway, and is no answer of the model.
      return calories === usual ? null : calories
    },
  })
  if (!question) return { waiting: false }
  const moves = settled !== question
  const waiting = moves || status === 'waiting'
  return {
    waiting,
    /** Nothing while it has to be waited for. */
    calories: moves || (waiting && !showsText) ? undefined : (answer ?? usual),
    isUsual: answer === undefined,
    failure: waiting ? undefined : failure,
    ask,
  }
}
