/**
 * The state of the focus clock, and pure functions that change it. For a running clock, only the end time of its phase
 * counts, so it is still right after the app was closed.
 */

import { boolean, fallback, finite, type InferOutput, number, object, optional, picklist, pipe } from 'valibot'
import { removeText } from '@/platform/keyValueStore'
import { storedValue } from '@/platform/storedValue'
import { MINUTE_MS } from '@/utils/days'
import { clamp } from '@/utils/numbers'
import type { FocusSettings } from './focusSettings'

/** 0 if missing. An invalid time, but not an invalid count, makes the whole clock invalid. */
const FiniteNumber = optional(pipe(number(), finite()), 0)
const FocusClockSchema = object({
  mode: picklist(['pomodoro', 'countdown']),
  phase: picklist(['work', 'short_break', 'long_break', 'countdown']),
  isRunning: fallback(optional(boolean(), false), false),
  /** Timestamp at which the running phase ends; 0 while the clock is stopped. */
  endAt: FiniteNumber,
  /** Time left when the clock was last started, paused or reset. */
  remainingMs: FiniteNumber,
  /** The duration that counts as 100 % progress. */
  totalMs: FiniteNumber,
  /** Number of work phases, each counted when the next phase starts. */
  pomodoroCompleted: fallback(FiniteNumber, 0),
})
export type FocusClock = InferOutput<typeof FocusClockSchema>
export type FocusPhase = FocusClock['phase']

const CLOCK_KEY = 'solvane_focus_state_v1'
const savedClock = storedValue(CLOCK_KEY, optional(FocusClockSchema), () => undefined)

export const readClock = savedClock.read

/** Saves the clock for the next time the screen opens. `undefined` deletes it: then a new one is created. */
export function saveClock(clock: FocusClock | undefined) {
  // `lastUpdatedAt` is only for the AI search, which reads the stored clock.
  const record = clock && { ...clock, lastUpdatedAt: Date.now() }
  if (record) void savedClock.write(record)
  else void removeText(CLOCK_KEY)
}

export function getPhaseDuration(phase: FocusPhase, { pomodoro, countdownMinutes }: FocusSettings): number {
  const minutes = {
    work: pomodoro.workMinutes,
    short_break: pomodoro.shortBreakMinutes,
    long_break: pomodoro.longBreakMinutes,
    countdown: countdownMinutes,
  }
  return minutes[phase] * MINUTE_MS
}

function createStoppedPhase(phase: FocusPhase, settings: FocusSettings) {
  const duration = getPhaseDuration(phase, settings)
  return { phase, isRunning: false, endAt: 0, remainingMs: duration, totalMs: duration }
}

/** Resets the clock to the start of a phase, and stops it. */
export const resetToPhase = (clock: FocusClock, phase: FocusPhase, settings: FocusSettings): FocusClock => ({
  ...clock,
  ...createStoppedPhase(phase, settings),
})

export const createClock = (mode: FocusClock['mode'], settings: FocusSettings, pomodoroCompleted = 0): FocusClock => ({
  mode,
  pomodoroCompleted,
  ...createStoppedPhase(mode === 'pomodoro' ? 'work' : 'countdown', settings),
})

export const getRemaining = ({ isRunning, endAt, remainingMs }: FocusClock, now: number) =>
  isRunning ? Math.max(0, endAt - now) : remainingMs

/** Starts or resumes the clock. The progress restarts at 0 %, measured against the remaining time. */
export function startClock(clock: FocusClock, settings: FocusSettings, now: number): FocusClock {
  const duration = clock.remainingMs > 0 ? clock.remainingMs : getPhaseDuration(clock.phase, settings)
  return { ...clock, isRunning: true, endAt: now + duration, remainingMs: duration, totalMs: duration }
}

export const pauseClock = (clock: FocusClock, now: number): FocusClock => ({
  ...clock,
  isRunning: false,
  endAt: 0,
  remainingMs: getRemaining(clock, now),
})

/** Starts the phase after one that has ended. A work phase is counted here, not when it ends. */
export function startNextPhase(clock: FocusClock, settings: FocusSettings, now: number): FocusClock {
  if (clock.phase !== 'work') return startClock(resetToPhase(clock, 'work', settings), settings, now)
  const pomodoroCompleted = clock.pomodoroCompleted + 1
  const isLong = pomodoroCompleted % settings.pomodoro.longBreakInterval === 0
  const breakClock = resetToPhase({ ...clock, pomodoroCompleted }, isLong ? 'long_break' : 'short_break', settings)
  return startClock(breakClock, settings, now)
}

/**
 * Applies changed lengths to a stopped clock. A paused work phase restarts, whichever length has changed, but a break
 * that has begun keeps its own.
 */
export function adjustClock(clock: FocusClock, settings: FocusSettings): FocusClock {
  const isBreak = clock.phase === 'short_break' || clock.phase === 'long_break'
  return isBreak ? clock : resetToPhase(clock, clock.phase, settings)
}

/** Elapsed time in percent. */
export const getProgress = (remaining: number, total: number) =>
  total > 0 ? clamp(1 - remaining / total, 0, 1) * 100 : 0

export type FocusNotice = { title: string; subtitle: string }

/** The message at the end of a phase. */
export function describeEnd({ mode, phase }: FocusClock): FocusNotice {
  if (mode === 'countdown') return { title: '专注完成', subtitle: '做得很好，休息一下吧' }
  if (phase === 'work') return { title: '专注结束', subtitle: '该休息了' }
  return { title: '休息结束', subtitle: '继续下一轮吧' }
}
