import { askListening, isStandIn } from '@/services/prompts/answers'

/** What came of a question: an answer, or the reason why there is none and the text that stands in for it. */
type Outcome = { answer?: unknown; standIn?: string; failure?: unknown }

export type RunningQuestion = {
  /** What has arrived of a streamed answer. */
  arriving: string
  readonly since: number
  readonly outcome: Promise<Outcome>
  /** Hears of each piece. */
  readonly followers: Set<() => void>
  stop: () => void
}

/** Questions live on when their screen closes, and who comes back joins the one that still runs. */
const running = new Map<string, RunningQuestion>()

export const findRunningQuestion = (id: string) => running.get(id)

const hasAnswer = (given: unknown) => given !== undefined && given !== null && !isStandIn(given as string)

export function startQuestion<Answer>(
  id: string,
  ask: () => Promise<Answer | null | undefined>,
  keep?: (answer: Answer) => void,
): RunningQuestion {
  const stopped = new AbortController()
  let failure: unknown
  const forget = () => {
    if (running.get(id) === question) running.delete(id)
  }
  const listener = {
    signal: stopped.signal,
    onPiece: (piece: string) => {
      question.arriving += piece
      for (const follow of question.followers) follow()
    },
    onFailure: (error: unknown) => {
      failure = error
    },
  }
  const settle = (given: Answer | null | undefined): Outcome => {
    forget()
    if (!hasAnswer(given)) return { standIn: typeof given === 'string' ? given : undefined, failure }
    if (!stopped.signal.aborted) keep?.(given as Answer)
    return { answer: given }
  }
  // Asked a moment later, so that the first piece finds its question.
  const outcome = Promise.resolve()
    .then(() => askListening(listener, ask))
    .then(settle)
    .catch((error: unknown): Outcome => {
      forget()
      return { failure: failure ?? error }
    })
  const question: RunningQuestion = {
    arriving: '',
    since: Date.now(),
    outcome,
    followers: new Set(),
    stop: () => {
      forget()
      stopped.abort()
    },
  }
  running.set(id, question)
  return question
}
