import type { GameClock } from './gameClock'

/** A game engine in a web worker. Requests and replies are matched by their `id`. */
export type Engine<Request, Reply> = {
  /** Starts the worker in advance, so that the first request needn't wait for it. */
  start: () => void
  /**
   * Rejects if the worker can't start, throws, or doesn't reply within `timeoutMs` of play time. A timeout terminates
   * the worker, and so also rejects the other pending requests.
   */
  ask: (request: Request, timeoutMs: number) => Promise<Reply>
  /** Terminates the worker. Pending requests never settle; the next request starts a new worker. */
  stop: () => void
}

type PendingRequest<Reply> = {
  resolve: (reply: Reply) => void
  reject: (error: Error) => void
  cancelTimeout: () => void
}

export function createEngine<Request extends object, Reply extends object>(
  createWorker: () => Worker,
  clock: GameClock,
): Engine<Request, Reply> {
  const pending = new Map<number, PendingRequest<Reply>>()
  let worker: Worker | undefined
  let lastId = 0

  const stop = () => {
    worker?.terminate()
    worker = undefined
    for (const { cancelTimeout } of pending.values()) cancelTimeout()
    pending.clear()
  }
  const fail = (reason: string) => {
    const unanswered = [...pending.values()]
    stop()
    for (const { reject } of unanswered) reject(new Error(reason))
  }
  const getWorker = () => {
    if (worker) return worker
    const opened = createWorker()
    opened.addEventListener('message', ({ data }: MessageEvent<Reply & { id: number }>) => {
      const request = pending.get(data.id)
      pending.delete(data.id)
      request?.cancelTimeout()
      request?.resolve(data)
    })
    opened.addEventListener('error', ({ message }) => {
      if (opened === worker) fail(`The engine failed: ${message || 'its script did not load'}`)
    })
    worker = opened
    return opened
  }
  return {
    stop,
    start() {
      try {
        getWorker()
      } catch (error) {
        console.warn('The engine could not start:', error)
      }
    },
    ask: (request, timeoutMs) =>
      new Promise((resolve, reject) => {
        const id = ++lastId
        getWorker().postMessage({ ...request, id })
        const cancelTimeout = clock.after(timeoutMs, () => fail('The engine did not reply in time'))
        pending.set(id, { resolve, reject, cancelTimeout })
      }),
  }
}
