import { askListening, isStandIn } from '@/services/prompts/answers'

/** The result of a question: an answer, or else the failure and the stand-in, if there are any. */
type Outcome = { answer?: unknown; standIn?: string; failure?: unknown }

export type RunningQuestion = {
  /** The part of a streamed answer that has arrived so far. */
  arriving: string
  /** When the request was sent, in milliseconds since 1970. */
  readonly since: number
  readonly outcome: Promise<Outcome>
  /** Called for each piece. */
  readonly followers: Set<() => void>
  stop: () => void
}

/** Requests by question id. They continue when their screen closes; if it opens again, it follows the same one. */
const running = new Map<string, RunningQuestion>()

export const findRunningQuestion = (id: string) => running.get(id)

const hasAnswer = (result: unknown) => result !== undefined && result !== null && !isStandIn(result as string)

export function startQuestion<Answer>(
  id: string,
  ask: () => Promise<Answer | null | undefined>,
  save?: (answer: Answer) => void,
): RunningQuestion {
  const controller = new AbortController()
  let failure: unknown
  const forget = () => {
    if (running.get(id) === question) running.delete(id)
  }
  const listener = {
    signal: controller.signal,
    onPiece: (piece: string) => {
      question.arriving += piece
      for (const follow of question.followers) follow()
    },
    onFailure: (error: unknown) => {
      failure = error
    },
  }
  const settle = (result: Answer | null | undefined): Outcome => {
    forget()
    if (!hasAnswer(result)) return { standIn: typeof result === 'string' ? result : undefined, failure }
    if (!controller.signal.aborted) save?.(result as Answer)
    return { answer: result }
  }
  // Sent in a microtask, as `onPiece` uses `question`, which is defined below.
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
      controller.abort()
    },
  }
  running.set(id, question)
  return question
}
