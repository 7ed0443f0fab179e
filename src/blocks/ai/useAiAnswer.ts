import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { isReady } from '@/services/ai/models'
import { IncompleteAnswerError } from '@/services/ai/requests'
import { storedSettings } from '@/services/settings'
import { useStored } from '@/ui/hooks/useStored'
import { findRunningQuestion, type RunningQuestion, startQuestion } from './runningQuestions'

type AiQuestion<Answer> = {
  /** Names the feature and its question: the day, the card, the person's data. Another name is another question. */
  id: string
  /** Asks the model through a prompt function. Nothing, an empty text or a stand-in is no answer. */
  ask: () => Promise<Answer | null | undefined>
  /** The answer that is kept for this question, if there is one. */
  read?: () => Answer | undefined
  /** Keeps an answer under this question. */
  keep?: (answer: Answer) => void
  /** Asks without a tap, when nothing is kept, AI interpretation is switched on and the model has its key. */
  auto?: boolean
  /** The person has asked already, with the tap that chose the question: then it goes out whatever the settings say. */
  asked?: boolean
}

type Progress = {
  status: 'idle' | 'waiting' | 'failed'
  /** What has arrived of a streamed answer. */
  arriving: string
  /**
   * While it waits: whether the text from before, or else the local one, shows meanwhile. After a tap it stands from the
   * start; what runs by itself first shows that it works, for a while.
   */
  showsText: boolean
  /** In place of an answer that did not come: what arrived of it, or else a text of the prompt's own. */
  standIn?: string
  /** Why there is no answer. */
  failure?: unknown
}

export type AiAnswer<Answer> = Progress & {
  answer: Answer | undefined
  /** Asks, whatever the settings say: the person wants it. */
  ask: () => void
  /** Stops waiting; what was shown before stands again. */
  stop: () => void
}

/** So long may a question that nobody asked keep the local text away. */
const PATIENCE_MS = 15_000

const AT_REST: Progress = { status: 'idle', arriving: '', showsText: true }

/** Whether AI interpretation is switched on and the model has its key. */
export function useMayAskByItself(): boolean {
  const { useAIInterpretation, selectedAIModelId } = useStored(storedSettings)
  return useAIInterpretation && isReady(selectedAIModelId)
}

/**
 * Asks a model one question and keeps the answer. An answer belongs to the question that was asked: one that comes
 * after the screen has moved on is kept under its own question and not shown. Half an answer, a stand-in and a failure
 * are never kept, and leave the answer that was there.
 */
export function useAiAnswer<Answer>({ id, ask, read, keep, auto, asked }: AiQuestion<Answer>): AiAnswer<Answer> {
  const mayAskByItself = useMayAskByItself()
  const begin = () => ({ id, answer: read?.(), ...AT_REST })
  const [held, setState] = useState(begin)
  const state = held.id === id ? held : begin()
  if (held !== state) setState(state)

  const shownId = useRef(id)
  useEffect(() => {
    shownId.current = id
  }, [id])
  const followed = useRef<RunningQuestion>(undefined)

  const follow = (question: RunningQuestion, byItself: boolean) => {
    followed.current = question
    shownId.current = id
    const isShown = () => followed.current === question && shownId.current === id
    const show = (change: Partial<typeof state>) => {
      if (isShown()) setState((current) => ({ ...current, ...change }))
    }
    const patience = byItself ? question.since + PATIENCE_MS - Date.now() : 0
    show({ ...AT_REST, status: 'waiting', arriving: question.arriving, showsText: patience <= 0 })
    if (patience > 0) setTimeout(() => show({ showsText: true }), patience)
    question.followers.add(() => show({ arriving: question.arriving }))
    void question.outcome.then(({ answer, standIn, failure }) => {
      if (answer !== undefined) {
        return show({ ...AT_REST, answer: answer as Answer, standIn: undefined, failure: undefined })
      }
      const half = failure instanceof IncompleteAnswerError && !failure.isRecord ? failure.text : ''
      show({ ...AT_REST, status: 'failed', standIn: half || standIn, failure })
    })
  }

  const resume = useEffectEvent(() => {
    const question = findRunningQuestion(id)
    if (question) return followed.current !== question && follow(question, true)
    const asksByItself = asked || (auto && mayAskByItself)
    if (asksByItself && state.answer === undefined && state.status === 'idle')
      follow(startQuestion(id, ask, keep), true)
  })
  // Before the first picture, which already shows that it waits.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each question asks once by itself.
  useLayoutEffect(() => {
    resume()
  }, [auto, asked, mayAskByItself, id])

  const { id: _, ...shown } = state
  return {
    ...shown,
    ask: () => follow(findRunningQuestion(id) ?? startQuestion(id, ask, keep), false),
    stop: () => {
      findRunningQuestion(id)?.stop()
      followed.current = undefined
      setState((current) => ({ ...current, ...AT_REST, status: current.failure ? 'failed' : 'idle' }))
    },
  }
}
