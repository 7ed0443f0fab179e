import { expect, test } from 'vitest'
import { writeText } from '@/platform/keyValueStore'
import { MINUTE_MS } from '@/utils/days'
import {
  adjustClock,
  createClock,
  getProgress,
  getRemaining,
  pauseClock,
  readClock,
  startClock,
  startNextPhase,
} from './focusClock'
import { addMinutes, focusSettings } from './focusSettings'

/** The defaults: 25 minutes of work, breaks of 5 and 15 minutes. */
const settings = focusSettings.read()

test('clamps each stored setting to its limits, and replaces invalid ones with defaults', () => {
  const pomodoro = { workMinutes: '30', shortBreakMinutes: 0, longBreakMinutes: 'long', longBreakInterval: 1 }
  void writeText('solvane_focus_settings_v1', JSON.stringify({ pomodoro, countdownMinutes: 500, soundEnabled: 0 }))
  expect(focusSettings.read()).toEqual({
    pomodoro: { workMinutes: 30, shortBreakMinutes: 1, longBreakMinutes: 15, longBreakInterval: 2 },
    countdownMinutes: 240,
    soundEnabled: false,
    vibrationEnabled: true,
  })
  void writeText('solvane_focus_settings_v1', JSON.stringify({ pomodoro: 'none' }))
  expect(focusSettings.read()).toEqual(settings)
})

test.each([
  ['an unknown mode', { mode: 'timer', phase: 'work' }],
  ['an end that is not a number', { mode: 'pomodoro', phase: 'work', endAt: 'soon' }],
])('ignores a stored clock with %s', (_name, stored) => {
  void writeText('solvane_focus_state_v1', JSON.stringify(stored))
  expect(readClock()).toBeUndefined()
})

test('resumes with the remaining time, and restarts the progress from there', () => {
  const running = startClock(createClock('pomodoro', settings), settings, 0)
  expect(getRemaining(running, 13 * MINUTE_MS)).toBe(12 * MINUTE_MS)
  const paused = pauseClock(running, 15 * MINUTE_MS)
  const resumed = startClock(paused, settings, 100 * MINUTE_MS)
  expect(resumed).toMatchObject({ endAt: 110 * MINUTE_MS, totalMs: 10 * MINUTE_MS })
  expect(getProgress(getRemaining(resumed, 105 * MINUTE_MS), resumed.totalMs)).toBe(50)
})

test('a long break follows every fourth work phase', () => {
  let clock = createClock('pomodoro', settings)
  const phases = Array.from({ length: 8 }, () => {
    clock = startNextPhase(clock, settings, 0)
    return `${clock.phase} ${clock.totalMs / MINUTE_MS}`
  })
  const short = ['short_break 5', 'work 25']
  expect(phases).toEqual([...short, ...short, ...short, 'long_break 15', 'work 25'])
  expect(clock.pomodoroCompleted).toBe(4)
})

test('stops at the longest and shortest length of a phase', () => {
  expect(addMinutes(settings, 'workMinutes', 500).pomodoro.workMinutes).toBe(180)
  expect(addMinutes(settings, 'countdownMinutes', -500).countdownMinutes).toBe(1)
})

test('applies new lengths to a stopped work phase, but not to a break that has begun', () => {
  const longer = addMinutes(addMinutes(settings, 'workMinutes', 5), 'shortBreakMinutes', 1)
  const stoppedWork = createClock('pomodoro', settings)
  expect(adjustClock(stoppedWork, longer).remainingMs).toBe(30 * MINUTE_MS)
  const pausedBreak = pauseClock(startNextPhase(stoppedWork, settings, 0), MINUTE_MS)
  expect(adjustClock(pausedBreak, longer)).toBe(pausedBreak)
})
