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

/** Repeats a tone and vibration until half a minute after `start`, or until the returned function is called. */
export function startAlarm(start: number): () => void {
  const signal = () => {
    if (Date.now() - start > ALARM_DURATION_MS) clearInterval(timer)
    else playSignal()
  }
  const timer = setInterval(signal, REPEAT_MS)
  signal()
  return () => {
    clearInterval(timer)
    // Stops a vibration that is still running.
    vibrate([])
  }
}
