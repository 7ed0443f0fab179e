import { useState } from 'react'
import { useAiAnswer } from './useAiAnswer'

type NewestQuestion<Answer> = {
  id: string
  ask: () => Promise<Answer | null>
  /** Takes the place of an answer that did not come; the same object at each drawing. */
  instead?: Answer
}

/**
 * Asks what the person asks for, one question after another. What was found stays until the next answer is there, and
 * goes when none comes.
 */
export function useNewestAnswer<Answer>({ id, ask, instead }: NewestQuestion<Answer>) {
  const { answer, ...reading } = useAiAnswer({ id, ask })
  const newest = reading.status === 'failed' ? instead : answer
  const [shown, setShown] = useState(newest)
  if (reading.status !== 'waiting' && newest !== shown) setShown(newest)
  return { ...reading, answer: shown }
}
