import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { isReady } from '@/services/ai/models'
import { storedSettings } from '@/services/settings'
import { useStored } from '@/ui/hooks/useStored'

type AiQuestion<Answer> = {
  /** Names the question: the day, the card, the person's data. Another name is another question. */
  id: string
  /** Asks the model. An empty answer, or a failure, is no answer. */
  ask: (onPiece: (text: string) => void) => Promise<Answer | undefined>
  /** The answer that is kept for this question, if there is one. */
  read?: () => Answer | undefined
  /** Keeps an answer under this question. */
  keep?: (answer: Answer) => void
  /** Asks without a tap, when nothing is kept, AI interpretation is switched on and the model has its key. */
  auto?: boolean
}

export type AiAnswer<Answer> = {
  answer: Answer | undefined
  status: 'idle' | 'waiting' | 'failed'
  /** What has arrived of a streamed answer. */
  arriving: string
  /** Without it, the model that the person chose can't be asked. */
  hasModel: boolean
  /** Asks, whatever the settings say: the person wants it. */
  ask: () => void
  /** Stops waiting; what was shown before stands again. */
  stop: () => void
}

/**
 * Asks a model one question and keeps the answer. An answer belongs to the question that was asked: one that comes
 * after the screen has moved on is kept under its own question and not shown. A failure is never kept, and leaves the
 * answer that was there.
 */
export function useAiAnswer<Answer>({ id, ask, read, keep, auto }: AiQuestion<Answer>): AiAnswer<Answer> {
  const { useAIInterpretation, selectedAIModelId } = useStored(storedSettings)
  const hasModel = isReady(selectedAIModelId)
  const begin = () => ({ id, answer: read?.(), status: 'idle' as AiAnswer<Answer>['status'], arriving: '' })
  const [held, setState] = useState(begin)
  const state = held.id === id ? held : begin()
  if (held !== state) setState(state)

  const running = useRef(0)
  const shownId = useRef(id)
  useEffect(() => {
    shownId.current = id
  }, [id])

  const request = async () => {
    running.current += 1
    const run = running.current
    const show = (change: Partial<typeof state>) => {
      if (run === running.current && shownId.current === id) setState((current) => ({ ...current, ...change }))
    }
    let arriving = ''
    shownId.current = id
    show({ status: 'waiting', arriving })
    try {
      const answer = await ask((piece) => {
        arriving += piece
        show({ arriving })
      })
      if (answer === undefined || answer === '') return show({ status: 'failed', arriving: '' })
      keep?.(answer)
      show({ answer, status: 'idle', arriving: '' })
    } catch {
      // The service has logged the error; the screen offers another try.
      show({ status: 'failed', arriving: '' })
    }
  }

  const askByItself = useEffectEvent(() => {
    if (state.answer === undefined && state.status === 'idle') void request()
  })
  // Before the first picture, which already shows that it waits.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each question asks once by itself.
  useLayoutEffect(() => {
    if (auto && useAIInterpretation && hasModel) askByItself()
  }, [auto, useAIInterpretation, hasModel, id])

  return {
    answer: state.answer,
    status: state.status,
    arriving: state.arriving,
    hasModel,
    ask: () => void request(),
    stop: () => {
      running.current += 1
      setState((current) => ({ ...current, status: 'idle', arriving: '' }))
    },
  }
}
