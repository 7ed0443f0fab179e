/** Measures play time. Stopping it, as when the game is not visible, also pauses all timers set with `after`. */
export type GameClock = {
  /** Milliseconds of play so far. */
  now: () => number
  /** Calls `run` after `ms` of play time. Returns a function that cancels it. */
  after: (ms: number, run: () => void) => () => void
  /** Calls the listener five times a second while the clock runs. */
  subscribe: (listener: () => void) => () => void
  start: () => void
  stop: () => void
}

const TICK_MS = 200

/** `at` is in milliseconds of play time. `timer` runs only while the clock does. */
type Alarm = { at: number; run: () => void; timer?: ReturnType<typeof setTimeout> }

export function createGameClock(): GameClock {
  const alarms = new Set<Alarm>()
  const listeners = new Set<() => void>()
  let playedMs = 0
  let startedAt: number | undefined
  let ticker: ReturnType<typeof setInterval> | undefined

  const now = () => (startedAt === undefined ? playedMs : playedMs + performance.now() - startedAt)
  const notify = () => {
    for (const listener of [...listeners]) listener()
  }
  const ring = (alarm: Alarm) => {
    alarms.delete(alarm)
    alarm.run()
  }
  const schedule = (alarm: Alarm) => {
    alarm.timer = setTimeout(() => ring(alarm), alarm.at - now())
  }
  return {
    now,
    after(ms, run) {
      const alarm: Alarm = { at: now() + ms, run }
      alarms.add(alarm)
      if (startedAt !== undefined) schedule(alarm)
      return () => {
        alarms.delete(alarm)
        clearTimeout(alarm.timer)
      }
    },
    subscribe(listener) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
    start() {
      if (startedAt !== undefined) return
      startedAt = performance.now()
      ticker = setInterval(notify, TICK_MS)
      for (const alarm of alarms) schedule(alarm)
    },
    stop() {
      playedMs = now()
      startedAt = undefined
      clearInterval(ticker)
      for (const { timer } of alarms) clearTimeout(timer)
    },
  }
}
