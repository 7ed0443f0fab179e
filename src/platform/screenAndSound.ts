/** Sound, vibration, wake lock and fullscreen. Each does nothing if it is unsupported or denied. */

let audio: AudioContext | undefined

/** The shared audio context; `undefined` if the device has no audio. */
export function getAudio(): AudioContext | undefined {
  try {
    audio ??= new AudioContext()
    // Also after a phone call, which interrupts the audio on iPhones.
    if (audio.state !== 'running') void audio.resume().catch(() => {})
  } catch {
    // The device has no audio.
  }
  return audio
}

/** Call this in a click handler: browsers block audio that no user action has unlocked. */
export const prepareTone = () => void getAudio()

const PITCH_HZ = 880
/** Gains, from 0 to 1. An exponential curve never reaches zero. */
const LOUD = 0.25
const SILENT = 0.0001
/** Seconds after the start of the beep. */
const LOUDEST_AT = 0.02
const SILENT_AT = 0.28
const STOPS_AT = 0.3

/** A short beep that swells and fades. */
export function playTone() {
  const context = getAudio()
  if (!context) return
  const now = context.currentTime
  const tone = new OscillatorNode(context, { frequency: PITCH_HZ })
  const gain = new GainNode(context, { gain: SILENT })
  gain.gain.setValueAtTime(SILENT, now)
  gain.gain.exponentialRampToValueAtTime(LOUD, now + LOUDEST_AT)
  gain.gain.exponentialRampToValueAtTime(SILENT, now + SILENT_AT)
  tone.connect(gain).connect(context.destination)
  tone.start(now)
  tone.stop(now + STOPS_AT)
}

/** Alternating milliseconds on and off; an empty array stops vibrating. */
export const vibrate = (pattern: readonly number[]) => void globalThis.navigator?.vibrate?.([...pattern])

/** Keeps the screen on until the returned function is called. */
export function keepScreenOn(): () => void {
  let lock: WakeLockSentinel | undefined
  let ended = false
  const release = () => void lock?.release().catch(() => {})
  const requestLock = async () => {
    if (document.hidden) return
    lock = await navigator.wakeLock?.request('screen').catch(() => undefined)
    if (ended) release()
  }
  void requestLock()
  // Browsers release the lock when the page is hidden.
  document.addEventListener('visibilitychange', requestLock)
  return () => {
    ended = true
    document.removeEventListener('visibilitychange', requestLock)
    release()
  }
}

type OlderElement = HTMLElement & { webkitRequestFullscreen?: () => void }
type OlderDocument = Document & { webkitFullscreenElement?: Element; webkitExitFullscreen?: () => void }

export function enterFullscreen() {
  const page: OlderElement = document.documentElement
  if (page.requestFullscreen) void page.requestFullscreen({ navigationUI: 'hide' }).catch(() => {})
  else page.webkitRequestFullscreen?.()
}

export function exitFullscreen() {
  const page: OlderDocument = document
  if (page.fullscreenElement) void page.exitFullscreen().catch(() => {})
  else if (page.webkitFullscreenElement) page.webkitExitFullscreen?.()
}
