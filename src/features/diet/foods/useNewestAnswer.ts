import { useId, useState } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'

/**
 * Asks what the person asks for, one question after another. What was found stays until the next answer is there, and
 * goes when none comes.
 */
export function useNewestAnswer<Answer>(ask: () => Promise<Answer | null>) {
  const { answer, ...reading } = useAiAnswer({ id: `food_question_${useId()}`, ask })
  const newest = reading.status === 'failed' ? undefined : answer
  const [shown, setShown] = useState(newest)
  if (reading.status !== 'waiting' && newest !== shown) setShown(newest)
  return { ...reading, answer: shown }
}
