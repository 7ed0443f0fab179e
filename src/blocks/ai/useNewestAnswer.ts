import { useState } from 'react'
import { useAiAnswer, useMayAskByItself } from './useAiAnswer'

type NewestQuestion<Answer> = {
  id: string
  ask: () => Promise<Answer | null>
  /** Takes the place of an answer that did not come; the same object at each drawing. */
  instead?: Answer
  /** Asks each question without a tap, as `useAiAnswer` does. */
  auto?: boolean
}

/**
 * Asks one question after another. What was found stays until the next answer is there, and
 * goes when none comes.
 */
export function useNewestAnswer<Answer>({ id, ask, instead, auto = false }: NewestQuestion<Answer>) {
  const { answer, ...reading } = useAiAnswer({ id, ask, auto })
  const mayAskByItself = useMayAskByItself()
  const newest = reading.status === 'failed' ? instead : answer
  const [shown, setShown] = useState(newest)
  const isAboutToAsk = auto && mayAskByItself && reading.status === 'idle' && answer === undefined
  if (reading.status !== 'waiting' && !isAboutToAsk && newest !== shown) setShown(newest)
  return { ...reading, answer: shown }
}
