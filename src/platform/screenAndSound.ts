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
const LOUD = 0.25
/** An exponential curve never reaches zero. */
const SILENT = 0.0001

/** A short beep that swells and fades. */
export function playTone() {
  const audio = getAudio()
  if (!audio) return
  const now = audio.currentTime
  const tone = new OscillatorNode(audio, { frequency: PITCH_HZ })
  const gain = new GainNode(audio, { gain: SILENT })
  gain.gain.setValueAtTime(SILENT, now)
  gain.gain.exponentialRampToValueAtTime(LOUD, now + 0.02)
  gain.gain.exponentialRampToValueAtTime(SILENT, now + 0.28)
  tone.connect(gain).connect(audio.destination)
  tone.start(now)
  tone.stop(now + 0.3)
}

/** Alternating milliseconds on and off; an empty array stops vibrating. */
export const vibrate = (pattern: readonly number[]) => void globalThis.navigator?.vibrate?.([...pattern])

/** Keeps the screen on until the returned function is called. */
export function keepScreenOn(): () => void {
  let lock: WakeLockSentinel | undefined
  let ended = false
  const release = () => void lock?.release().catch(() => {})
  const ask = async () => {
    if (document.hidden) return
    lock = await navigator.wakeLock?.request('screen').catch(() => undefined)
    if (ended) release()
  }
  void ask()
  // Browsers release the lock when the page is hidden.
  document.addEventListener('visibilitychange', ask)
  return () => {
    ended = true
    document.removeEventListener('visibilitychange', ask)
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
