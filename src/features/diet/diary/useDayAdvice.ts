import { useState } from 'react'
import type { GenericSchema } from 'valibot'
import { type AiAnswer, useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { cachedAnswer } from '@/services/cachedValue'
import { useDebounced } from '@/ui/hooks/useDebounced'
import { useToday } from '@/ui/hooks/useToday'
import { fnv1aHex } from '@/utils/random'

/** Several entries may be added in a row, such as the dishes of a meal. */
const DEBOUNCE_MS = 800

type DayQuestion<Advice> = {
  /** The storage key of the latest answer. */
  key: string
  schema: GenericSchema<unknown, Advice>
  /**
   * All data on which the answer depends. If they change, the AI is asked again. Their JSON is hashed, so renaming,
   * removing or reordering fields makes cached answers outdated.
   */
  facts: { dateKey: string; bodyTypeSignature: string; [name: string]: unknown }
  hasEntries: boolean
  ask: () => Promise<Advice | null>
}

/**
 * The AI's advice on a day of a diary. Requested automatically for today, and by a tap for other days. After a change,
 * today's previous advice stays until the new one arrives; that of another day is hidden until a new one is requested.
 */
export function useDayAdvice<Advice>(question: DayQuestion<Advice>): AiAnswer<Advice> {
  const { key, schema, facts, hasEntries, ask } = question
  const { dateKey, bodyTypeSignature: bodyType } = facts
  // Saved answers name their day and constitution. The hash covers all `facts`, not only the entries.
  const entriesHash = fnv1aHex(JSON.stringify(facts))
  const id = [key, dateKey, entriesHash].join('|')
  const isToday = useToday() === dateKey
  const isSettled = useDebounced(id, DEBOUNCE_MS) === id
  const advice = useAiAnswer<Advice>({
    id,
    auto: hasEntries && isToday && isSettled,
    ask,
    ...cachedAnswer(key, schema, { dateKey, bodyType, entriesHash }),
  })
  // The latest answer, with its day: it must not appear on another one.
  const [latest, setLatest] = useState({ dateKey, answer: advice.answer })
  if (advice.answer !== undefined && advice.answer !== latest.answer) setLatest({ dateKey, answer: advice.answer })
  const isPending = advice.status === 'waiting' || (isToday && !isSettled)
  const showsPrevious = isPending && latest.dateKey === dateKey
  const answer = advice.answer ?? (showsPrevious ? latest.answer : undefined)
  // Once the last entry is deleted, the advice on it no longer applies.
  return { ...advice, answer: hasEntries ? answer : undefined }
}
