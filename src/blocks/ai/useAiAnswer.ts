import { type RefObject, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { IncompleteAnswerError } from '@/services/ai/requests'
import { LOCAL_TEXT_DELAY_MS, mayAskAutomatically, storedSettings } from '@/services/settings'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { useStored } from '@/ui/hooks/useStored'
import { announce } from '@/ui/notices'
import { findRunningQuestion, type RunningQuestion, startQuestion } from './runningQuestions'

type AiQuestion<Answer> = {
  /** Identifies the question: the feature, and all that it depends on, such as the day, the card or the user's data. */
  id: string
  /** Calls a prompt function. `undefined`, `null`, an empty text or a stand-in count as a failure. */
  ask: () => Promise<Answer | null | undefined>
  /** Returns the saved answer to this question. */
  read?: () => Answer | undefined
  /** Saves an answer to this question. */
  keep?: (answer: Answer) => void
  /** Asks without a tap if no answer is saved, AI interpretation is switched on and the model has an API key. */
  auto?: boolean
  /** Asks regardless of the settings, as the tap that opened or chose this question was already a request. */
  asked?: boolean
  /**
   * Whether a tap led to an automatic request, such as the last card of a spread. A screen reader then reads out the
   * answer, as it does with `asked`.
   */
  followsTap?: boolean
}

type Progress = {
  status: 'idle' | 'waiting' | 'failed'
  /** The part of a streamed answer that has arrived so far. */
  arriving: string
  /**
   * Whether to show the previous answer or the local text while waiting. After a tap it stays visible; an automatic
   * request hides it at first.
   */
  showsText: boolean
  /** Shown instead of a missing answer: the part of it that arrived, or else the stand-in of the prompt function. */
  standIn?: string
  /**
   * Why there is no answer. Like `standIn`, it stays while the next request runs, and is shown again if the user stops
   * that: `IDLE` doesn't reset them.
   */
  failure?: unknown
}

export type AiAnswer<Answer> = Progress & {
  answer: Answer | undefined
  /** For buttons: asks regardless of the settings. */
  ask: () => void
  /** Cancels the request, and shows the previous text again. */
  stop: () => void
  /** For the element with the answer: if the user asked for it, a screen reader reads it out when it is complete. */
  spokenText: RefObject<HTMLDivElement | null>
}

const IDLE: Progress = { status: 'idle', arriving: '', showsText: true }

type AnswerState<Answer> = Progress & {
  id: string
  answer: Answer | undefined
  /** The last request whose answer has arrived after a tap, and is to be read out. */
  answeredTap?: RunningQuestion
}

export const useMayAskAutomatically = () => mayAskAutomatically(useStored(storedSettings))

/**
 * Asks an AI model one question and saves the answer. If the screen has changed to another question meanwhile, the
 * answer is saved under its own question, but not shown. Cut-off answers, stand-ins and failures are never saved, and
 * don't replace an earlier answer.
 */
export function useAiAnswer<Answer>(aiQuestion: AiQuestion<Answer>): AiAnswer<Answer> {
  const { id, ask, read, keep, auto, asked, followsTap = asked } = aiQuestion
  const isAutomatic = useMayAskAutomatically()
  const createState = (): AnswerState<Answer> => ({ id, answer: read?.(), ...IDLE })
  const [lastState, setState] = useState(createState)
  // Another question starts with its own state.
  const state = lastState.id === id ? lastState : createState()
  if (lastState !== state) setState(state)

  const followedQuestion = useRef<RunningQuestion>(undefined)

  const follow = (question: RunningQuestion, isAutomatic: boolean) => {
    const isRequested = !isAutomatic || followsTap
    followedQuestion.current = question
    const show = (change: Partial<AnswerState<Answer>>) => {
      if (followedQuestion.current !== question) return
      setState((current) => (current.id === id ? { ...current, ...change } : current))
    }
    const textDelayMs = isAutomatic ? question.since + LOCAL_TEXT_DELAY_MS - Date.now() : 0
    show({ ...IDLE, status: 'waiting', arriving: question.arriving, showsText: textDelayMs <= 0 })
    if (textDelayMs > 0) setTimeout(() => show({ showsText: true }), textDelayMs)
    question.followers.add(() => show({ arriving: question.arriving }))
    void question.outcome.then(({ answer, standIn, failure }) => {
      if (answer !== undefined) {
        const answeredTap = isRequested ? question : undefined
        return show({ ...IDLE, answer: answer as Answer, standIn: undefined, failure: undefined, answeredTap })
      }
      const partialText = failure instanceof IncompleteAnswerError && !failure.isJson ? failure.text : ''
      show({ ...IDLE, status: 'failed', standIn: partialText || standIn, failure })
    })
  }

  /** Whether the user cancelled the last request. It is not sent again when a screen that covered this one closes. */
  const isStopped = useRef(false)
  // But reopening a tab or tapping another request is a new reason to ask.
  useOnChange([id, auto, asked, isAutomatic].join('|'), () => {
    isStopped.current = false
  })
  const resumeOrAsk = useEffectEvent((running: RunningQuestion | undefined, mayAsk: boolean | undefined) => {
    if (running) {
      // After another question was shown, the state is new: idle, though this question is still followed.
      if (running !== followedQuestion.current || state.status !== 'waiting') follow(running, true)
      return
    }
    const isUnanswered = state.answer === undefined && state.status === 'idle' && !isStopped.current
    if (mayAsk && isUnanswered) follow(startQuestion(id, ask, keep), true)
  })
  // Before the first paint, so that the panel shows at once that it is waiting. Also runs when a screen that covered
  // this one closes.
  useLayoutEffect(
    () => resumeOrAsk(findRunningQuestion(id), asked || (auto && isAutomatic)),
    [id, auto, asked, isAutomatic],
  )

  const spokenText = useRef<HTMLDivElement>(null)
  const { id: _, answeredTap, ...shown } = state
  useOnChange(answeredTap, () => {
    // An answer in a closed tab is not rendered.
    const isShown = spokenText.current?.getClientRects().length
    // biome-ignore lint/performance/useDomNodeTextContent: the text content has no pauses between paragraphs.
    if (answeredTap && isShown) announce(spokenText.current?.innerText ?? '')
  })
  return {
    ...shown,
    spokenText,
    ask: () => follow(findRunningQuestion(id) ?? startQuestion(id, ask, keep), false),
    stop: () => {
      findRunningQuestion(id)?.stop()
      followedQuestion.current = undefined
      isStopped.current = true
      // A failure of the request before this one is still in the state, and is shown again.
      setState((current) => ({ ...current, ...IDLE, status: current.failure ? 'failed' : 'idle' }))
    },
  }
}
