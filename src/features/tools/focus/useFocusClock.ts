import { useEffect, useEffectEvent, useState } from 'react'
import { writeText } from '@/platform/keyValueStore'
import { enterFullscreen, exitFullscreen, keepScreenOn, prepareTone } from '@/platform/screenAndSound'
import { useBack } from '@/ui/hooks/backStack'
import { useStored } from '@/ui/hooks/useStored'
import { announce, toast } from '@/ui/notices'
import { ignoreSecondTap } from '@/ui/secondTap'
import { startAlarm } from './focusAlarm'
import {
  adjustClock,
  createClock,
  describeEnd,
  type FocusClock,
  type FocusNotice,
  pauseClock,
  readClock,
  resetToPhase,
  saveClock,
  startClock,
  startNextPhase,
} from './focusClock'
import { FOCUS_LOCK_KEY } from './focusLock'
import { addMinutes, focusSettings, type MinutesField } from './focusSettings'

const CHECK_MS = 250

/** The focus clock and its actions. While it runs, only `pause` and `endEarly` change it. */
export function useFocusClock() {
  const settings = useStored(focusSettings)
  const [clock, setClock] = useState(() => readClock() ?? createClock('pomodoro', settings))
  const [notice, setNotice] = useState<FocusNotice & { shownAt: number }>()
  const { isRunning, endAt, totalMs } = clock

  /**
   * Also closes the notice of the phase that has ended. If the clock is not saved, the screen next opens with a new
   * pomodoro clock.
   */
  const changeClock = (next: FocusClock, { isSaved = true } = {}) => {
    setNotice(undefined)
    setClock(next)
    saveClock(isSaved ? next : undefined)
  }
  const finish = useEffectEvent(() => {
    changeClock({ ...clock, isRunning: false, endAt: 0, remainingMs: 0 }, { isSaved: clock.mode === 'pomodoro' })
    setNotice({ ...describeEnd(clock), shownAt: Date.now() })
  })
  const restart = useEffectEvent(() => changeClock({ ...clock, endAt: Date.now() + totalMs }))
  useEffect(() => {
    if (!isRunning) return
    const check = () => {
      const remaining = endAt - Date.now()
      if (remaining <= 0) finish()
      // The clock of the phone was set back: the phase would otherwise last too long.
      else if (totalMs && remaining > totalMs) restart()
    }
    check()
    const timer = setInterval(check, CHECK_MS)
    // Timers stand still while a phone sleeps.
    document.addEventListener('visibilitychange', check)
    return () => {
      clearInterval(timer)
      document.removeEventListener('visibilitychange', check)
    }
  }, [isRunning, endAt, totalMs])
  // Runs again when a screen that covered this one closes: then the alarm only sounds for the rest of its time.
  useEffect(() => (notice ? startAlarm(notice.shownAt) : undefined), [notice])
  useFocusLock(isRunning)

  const unlessRunning = (act: () => void) => () => {
    if (!isRunning) act()
  }
  /** The start and pause buttons are in the same position: a double tap must not start and pause the clock. */
  const changeByTap = (next: FocusClock) => {
    changeClock(next)
    ignoreSecondTap()
  }
  const run = (next: FocusClock) => {
    prepareTone()
    changeByTap(next)
  }
  return {
    clock,
    settings,
    notice,
    closeNotice: () => setNotice(undefined),
    start: unlessRunning(() => run(startClock(clock, settings, Date.now()))),
    startNext: unlessRunning(() => run(startNextPhase(clock, settings, Date.now()))),
    pause: () => changeByTap(pauseClock(clock, Date.now())),
    reset: unlessRunning(() => changeClock(resetToPhase(clock, clock.phase, settings))),
    endEarly: () => {
      // The phase may have ended while the confirmation was open.
      if (readClock()?.isRunning) changeClock(resetToPhase(clock, clock.phase, settings), { isSaved: false })
    },
    switchTo: (mode: FocusClock['mode']) => {
      if (isRunning) return
      // Selecting the pomodoro clock begins a new round, even if it is already selected.
      const pomodoroCompleted = mode === 'pomodoro' ? 0 : clock.pomodoroCompleted
      changeClock(createClock(mode, settings, pomodoroCompleted), { isSaved: false })
    },
    adjust: (field: MinutesField, minutes: number) => {
      if (isRunning) return
      const changed = addMinutes(settings, field, minutes)
      void focusSettings.write(changed)
      announce(`${field === 'countdownMinutes' ? changed.countdownMinutes : changed.pomodoro[field]}m`)
      // If no clock is saved, the next one is created with the new settings anyway.
      changeClock(adjustClock(clock, changed), { isSaved: readClock() !== undefined })
    },
  }
}

/** Shown when the user tries to leave a running phase. */
export const showFocusLockHint = () => toast('正在专注，先点「暂停」或「紧急结束」再离开', { tone: 'info' })

/** While a phase runs, keeps the screen on and in fullscreen, and blocks edge swipes and the back key. */
function useFocusLock(isRunning: boolean) {
  // Set one render later, to be registered after the screen's own layer: back closes the newest one.
  const [isBackBlocked, setBackBlocked] = useState(false)
  useEffect(() => setBackBlocked(isRunning), [isRunning])
  useBack(isBackBlocked, showFocusLockHint)
  useEffect(() => {
    void writeText(FOCUS_LOCK_KEY, isRunning ? '1' : '0')
    if (!isRunning) return
    const releaseScreen = keepScreenOn()
    enterFullscreen()
    return () => {
      void writeText(FOCUS_LOCK_KEY, '0')
      releaseScreen()
      exitFullscreen()
    }
  }, [isRunning])
}
