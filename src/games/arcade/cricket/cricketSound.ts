/** The sounds of the cricket game, generated with Web Audio. Silent on devices without audio. */

import { getAudio } from '@/platform/screenAndSound'

const MASTER_GAIN = 0.1
/** Not 0, which an exponential ramp can't reach. */
const FADED = 0.01

type Sound = { audio: AudioContext; start: number; envelope: GainNode }

/** Creates a gain node that fades out from `volume`. The caller connects a source to it. */
function createSound(seconds: number, volume: number): Sound | undefined {
  const audio = getAudio()
  if (!audio) return undefined
  const start = audio.currentTime
  const envelope = new GainNode(audio, { gain: volume })
  envelope.gain.setValueAtTime(volume, start)
  envelope.gain.exponentialRampToValueAtTime(FADED, start + seconds)
  envelope.connect(new GainNode(audio, { gain: MASTER_GAIN })).connect(audio.destination)
  return { audio, start, envelope }
}

/** `frequency` and `fallsTo` are in hertz; a tone without `fallsTo` keeps its pitch. */
type Tone = { wave: OscillatorType; frequency: number; seconds: number; volume: number; fallsTo?: number }

function playTone({ wave, frequency, seconds, volume, fallsTo }: Tone) {
  const sound = createSound(seconds, volume)
  if (!sound) return
  const { audio, start, envelope } = sound
  const tone = new OscillatorNode(audio, { type: wave, frequency })
  if (fallsTo) {
    tone.frequency.setValueAtTime(frequency, start)
    tone.frequency.exponentialRampToValueAtTime(fallsTo, start + seconds)
  }
  tone.connect(envelope)
  tone.start(start)
  tone.stop(start + seconds)
}

const SECOND_TONE_MS = 100

function playTwoTones(first: Tone, second: Tone) {
  playTone(first)
  setTimeout(() => playTone(second), SECOND_TONE_MS)
}

export const playClick = () => playTone({ wave: 'square', frequency: 1200, seconds: 0.05, volume: 0.05 })

/** Accompanies the start of a scan or a battle. */
export const playHover = () => playTone({ wave: 'sine', frequency: 400, seconds: 0.05, volume: 0.02 })

export const playError = () =>
  playTwoTones(
    { wave: 'sawtooth', frequency: 150, seconds: 0.3, volume: 0.2 },
    { wave: 'sawtooth', frequency: 100, seconds: 0.3, volume: 0.2 },
  )

export const playSuccess = () =>
  playTwoTones(
    { wave: 'sine', frequency: 800, seconds: 0.1, volume: 0.1 },
    { wave: 'sine', frequency: 1200, seconds: 0.2, volume: 0.1 },
  )

export const playAttack = () => playTone({ wave: 'sawtooth', frequency: 800, fallsTo: 100, seconds: 0.2, volume: 0.1 })

const HIT_SECONDS = 0.1

/** A burst of noise. */
export function playHit() {
  const sound = createSound(HIT_SECONDS, 0.2)
  if (!sound) return
  const { audio, start, envelope } = sound
  const length = Math.floor(audio.sampleRate * HIT_SECONDS)
  const buffer = new AudioBuffer({ length, sampleRate: audio.sampleRate })
  buffer.copyToChannel(
    Float32Array.from({ length }, () => Math.random() * 2 - 1),
    0,
  )
  const noise = new AudioBufferSourceNode(audio, { buffer })
  noise.connect(envelope)
  noise.start(start)
}
