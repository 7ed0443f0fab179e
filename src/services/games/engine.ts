import type { GameClock } from './gameClock'

/** A game engine in a web worker. Requests and replies are matched by their `id`. */
export type Engine<Request, Reply> = {
  /** Starts the worker in advance, so that the first request needn't wait for it. */
  start: () => void
  /** Rejects if the worker can't start, throws, or doesn't reply within `patience` milliseconds of play time. */
  ask: (request: Request, patience: number) => Promise<Reply>
  /** Terminates the worker. Pending requests never settle; the next request starts a new worker. */
  stop: () => void
}

type Waiting<Reply> = { resolve: (reply: Reply) => void; reject: (error: Error) => void; endWatch: () => void }

export function createEngine<Request extends object, Reply extends object>(
  createWorker: () => Worker,
  clock: GameClock,
): Engine<Request, Reply> {
  const waiting = new Map<number, Waiting<Reply>>()
  let worker: Worker | undefined
  let latest = 0

  const stop = () => {
    worker?.terminate()
    worker = undefined
    for (const { endWatch } of waiting.values()) endWatch()
    waiting.clear()
  }
  const fail = (reason: string) => {
    const unanswered = [...waiting.values()]
    stop()
    for (const { reject } of unanswered) reject(new Error(reason))
  }
  const open = () => {
    if (worker) return worker
    const opened = createWorker()
    opened.addEventListener('message', ({ data }: MessageEvent<Reply & { id: number }>) => {
      const request = waiting.get(data.id)
      waiting.delete(data.id)
      request?.endWatch()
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
        open()
      } catch (error) {
        console.warn('The engine could not start:', error)
      }
    },
    ask: (request, patience) =>
      new Promise((resolve, reject) => {
        const id = ++latest
        open().postMessage({ ...request, id })
        const endWatch = clock.after(patience, () => fail('The engine did not reply in time'))
        waiting.set(id, { resolve, reject, endWatch })
      }),
  }
}
