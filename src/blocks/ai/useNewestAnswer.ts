import { useState } from 'react'
import { useAiAnswer, useMayAskAutomatically } from './useAiAnswer'

type NewestQuestion<Answer> = {
  id: string
  ask: () => Promise<Answer | null>
  /**
   * Returned if the request fails: the previous answer may be to another question, such as another food. Must be the same
   * object at each render, or it would re-render endlessly.
   */
  fallback?: Answer
  /** Asks each question without a tap, as `useAiAnswer` does. */
  auto?: boolean
}

/** Like `useAiAnswer`, but returns the previous answer until the next one arrives or its request fails. */
export function useNewestAnswer<Answer>({ id, ask, fallback, auto = false }: NewestQuestion<Answer>) {
  const { answer, ...reading } = useAiAnswer({ id, ask, auto })
  const mayAskAutomatically = useMayAskAutomatically()
  const newest = reading.status === 'failed' ? fallback : answer
  const [shown, setShown] = useState(newest)
  // When a new question is first rendered, its request has not started yet.
  const isAboutToAsk = auto && mayAskAutomatically && reading.status === 'idle' && answer === undefined
  if (reading.status !== 'waiting' && !isAboutToAsk && newest !== shown) setShown(newest)
  return { ...reading, answer: shown }
}
