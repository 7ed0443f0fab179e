import { useEffectEvent, useLayoutEffect, useState } from 'react'
import { findRunningQuestion } from '@/blocks/ai/runningQuestions'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { refreshTodos } from '@/features/tools/todo/currentTodos'
import { type KnowledgeSearchHit, knowledgeBase } from '@/services/knowledge/knowledgeBase'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { generateSearchAnswer } from '@/services/prompts/searchAnswer'
import { createId } from '@/utils/ids'

const MAX_REFERENCES = 3

/** A question that was asked; the search field may have changed since. */
export type AskedQuestion = { id: string; text: string; references: Promise<KnowledgeSearchHit[]> }

/** The last question that was asked, and its answer. */
export function useSearchAnswer(profile: UserProfile) {
  const [question, setQuestion] = useState<AskedQuestion>()
  const reading = useAiAnswer<string>({
    id: question?.id ?? '',
    ask: async () =>
      question && generateSearchAnswer(question.text, withoutSamplePerson(profile), question.references.then(quote)),
  })
  // Like a button, and unlike `asked`, this keeps the text of the panel visible while waiting.
  const start = useEffectEvent(reading.ask)
  useLayoutEffect(() => {
    if (!question) return
    start()
    // Cancels the request when the next question is asked, or the search closes.
    return () => findRunningQuestion(question.id)?.stop()
  }, [question])
  const ask = (text: string) => {
    // Saves the current due dates first, as the prompt reads the stored to-dos.
    refreshTodos(new Date())
    setQuestion({ id: createId('search_'), text, references: findReferences(text) })
  }
  return { question, reading, ask }
}

/** The matching knowledge base entries; an empty list if the search fails, so that the question is still answered. */
async function findReferences(text: string) {
  try {
    return await knowledgeBase.search(text, MAX_REFERENCES)
  } catch (error) {
    console.error('KB search failed', error)
    return []
  }
}

const quote = (hits: readonly KnowledgeSearchHit[]) =>
  hits.map(({ entry }, index) => `[参考${index + 1}] ${entry.primaryKey}: ${entry.content}`).join('\n')
