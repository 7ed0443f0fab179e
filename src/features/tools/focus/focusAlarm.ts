import { playTone, vibrate } from '@/platform/screenAndSound'
import { focusSettings } from './focusSettings'

const REPEAT_MS = 1600
const ALARM_DURATION_MS = 30_000
/** Alternating milliseconds on and off. */
const VIBRATION = [250, 120, 250, 120, 600]

function playSignal() {
  const { soundEnabled, vibrationEnabled } = focusSettings.read()
  if (soundEnabled) playTone()
  if (vibrationEnabled) vibrate(VIBRATION)
}

/** Repeats a tone and vibration for half a minute, or until the returned function is called. */
export function startAlarm(): () => void {
  const start = Date.now()
  playSignal()
  const timer = setInterval(() => {
    if (Date.now() - start > ALARM_DURATION_MS) clearInterval(timer)
    else playSignal()
  }, REPEAT_MS)
  return () => {
    clearInterval(timer)
    vibrate([])
  }
}
