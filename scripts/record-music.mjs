// npm run music: synthesises the three pieces of music for meditation. The result is the same each time. The volumes,
// times and frequencies in the pieces only decide how they sound, and can be changed freely.
import { execSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { fileURLToPath, pathToFileURL } from 'node:url'

const FOLDER = join(dirname(fileURLToPath(import.meta.url)), '../public/artifacts/download/music')
/** Samples per second. */
const RATE = 32_000
const SECONDS = 150
const FADE_SECONDS = 6
/** The average amplitude (root mean square), and the maximum. 1 is the loudest that a file can contain. */
const AVERAGE_LEVEL = 0.11
const PEAK_LEVEL = 0.8

/** Returns a seeded random generator for numbers from -1 to 1. */
function createNoise(seed) {
  let state = seed
  return () => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0
    return state / 2 ** 31 - 1
  }
}

/** A low-pass filter. Its cutoff frequency may change with each sample. */
function createLowpass() {
  let first = 0
  let second = 0
  return (input, hertz) => {
    const smoothing = 1 - Math.exp((-2 * Math.PI * hertz) / RATE)
    first += smoothing * (input - first)
    second += smoothing * (first - second)
    return second
  }
}

function createHighpass(hertz) {
  const smoothing = 1 - Math.exp((-2 * Math.PI * hertz) / RATE)
  let lowpassed = 0
  return (input) => {
    lowpassed += smoothing * (input - lowpassed)
    return input - lowpassed
  }
}

const createTrack = () => [new Float32Array(SECONDS * RATE), new Float32Array(SECONDS * RATE)]

const ease = (progress) => (1 - Math.cos(Math.PI * Math.min(1, Math.max(0, progress)))) / 2

/** After seven times its `fade`, a tone has a thousandth of its volume. */
const INAUDIBLE_AFTER_FADES = 7

/**
 * Adds a tone that fades in and out. It begins at the second `at`, takes `swell` seconds to reach its full volume, and
 * then loses 63 % of it in `fade` seconds. Each partial is [multiple of the frequency, volume, how many times faster it
 * fades out]; `place` is the stereo position, from left (0) to right (1).
 */
function addTone([left, right], { at, hertz, swell, fade, loud, place = 0.5, partials = [[1, 1, 1]] }) {
  const start = Math.round(at * RATE)
  for (const [multiple, volume, fadeSpeed] of partials) {
    const seconds = swell + (INAUDIBLE_AFTER_FADES * fade) / fadeSpeed
    const end = Math.min(left.length, start + Math.round(seconds * RATE))
    const step = (2 * Math.PI * hertz * multiple) / RATE
    for (let index = start; index < end; index++) {
      const time = (index - start) / RATE
      const level = loud * volume * ease(time / swell) * Math.exp((-Math.max(0, time - swell) * fadeSpeed) / fade)
      const value = level * Math.sin(step * (index - start))
      left[index] += value * Math.sqrt(1 - place)
      right[index] += value * Math.sqrt(place)
    }
  }
}

/** How much of an echo returns in the next one, and above which frequency (in hertz) it loses its brightness. */
const ECHO_FEEDBACK = 0.86
const ECHO_CUTOFF = 4200

/** Adds the reverb of a large room. */
function addReverb(track, volume) {
  /** In seconds, for each channel. */
  const delays = [
    [0.0757, 0.0863, 0.0971, 0.1103],
    [0.0787, 0.0887, 0.1009, 0.1129],
  ]
  track.forEach((side, channel) => {
    const dry = side.slice()
    for (const seconds of delays[channel]) {
      const length = Math.round(seconds * RATE)
      const delayLine = new Float32Array(length)
      const soften = createLowpass()
      for (let index = 0; index < side.length; index++) {
        const position = index % length
        const echo = delayLine[position]
        side[index] += (volume / delays[channel].length) * echo
        delayLine[position] = dry[index] + ECHO_FEEDBACK * soften(echo, ECHO_CUTOFF)
      }
    }
  })
}

/** After this time, a wave can't be heard any more. */
const WAVE_SECONDS = 20

/** Waves run up a beach, break, and draw back over the sand, while the open sea goes on behind them. */
function recordSurf() {
  const track = createTrack()
  const random = createNoise(7)
  const waves = []
  for (let at = -6; at < SECONDS; at += 8.5 + 2.5 * random()) {
    waves.push({ at, rise: 4.2 + random(), loud: 0.75 + 0.25 * random(), place: 0.5 + 0.3 * random() })
  }
  track.forEach((side, channel) => {
    const noise = createNoise(100 + channel)
    const water = createLowpass()
    const foam = createLowpass()
    const sea = createLowpass()
    // Lower frequencies would only rumble in headphones, and overload small speakers.
    const withoutRumble = createHighpass(70)
    for (let index = 0; index < side.length; index++) {
      const time = index / RATE
      let body = 0
      let hiss = 0
      for (const { at, rise, loud, place } of waves) {
        const elapsed = time - at
        if (elapsed < 0 || elapsed > WAVE_SECONDS) continue
        const level = loud * (channel ? place : 1 - place) * 2
        body += level * (elapsed < rise ? ease(elapsed / rise) ** 3 : Math.exp((rise - elapsed) / 2.2))
        hiss += level * ease((elapsed - rise + 0.8) / 1.6) * Math.exp(-Math.max(0, elapsed - rise) / 3.4)
      }
      const white = noise()
      side[index] = withoutRumble(
        1.5 * body * water(white, 260 + 900 * Math.min(1.5, body)) +
          0.32 * hiss * foam(white, 1800 + 2600 * Math.min(1.2, hiss)) +
          1.6 * (1 + 0.3 * Math.sin(time / 3.7)) * sea(white, 130),
      )
    }
  })
  return track
}

const noteToHertz = (note) => 440 * 2 ** ((note - 69) / 12)

/** Partials of the instruments, as `addTone` expects them. */
const PAD = [
  [1, 1, 1],
  [1.003, 0.8, 1],
  [2, 0.22, 1.3],
  [3, 0.07, 1.8],
]
const BELL = [
  [1, 1, 1],
  [2.002, 0.35, 2],
  [3.01, 0.12, 3.5],
]
/** Four chords in C major. All notes are MIDI note numbers. */
const CHORDS = [
  [48, 55, 64, 67, 74],
  [45, 52, 60, 67, 71],
  [41, 53, 60, 64, 69],
  [43, 50, 59, 62, 69],
]
const MELODY = [76, 79, 84, 81, 79, 74, 76, 74]

/** Slow chords that flow into each other, and now and then a single bell over them. */
function recordQuietHours() {
  const track = createTrack()
  const random = createNoise(21)
  const chordSeconds = 12.5
  for (let step = 0; step * chordSeconds < SECONDS; step++) {
    CHORDS[step % CHORDS.length].forEach((note, voice) => {
      const at = step * chordSeconds + voice * 0.35
      const place = 0.2 + 0.15 * voice
      // Low notes fade out sooner: together with those of the next chord, they would sound rough.
      const fade = voice < 2 ? 4 : 8
      addTone(track, { at, hertz: noteToHertz(note), swell: 5, fade, loud: 0.2, place, partials: PAD })
    })
    for (const [index, offset] of [4.5, 8.2].entries()) {
      const hertz = noteToHertz(MELODY[(2 * step + index) % MELODY.length])
      const at = step * chordSeconds + offset + 0.4 * random()
      addTone(track, { at, hertz, swell: 0.03, fade: 1.6, loud: 0.07, place: 0.5 + 0.3 * random(), partials: BELL })
    }
  }
  addReverb(track, 1.4)
  return track
}

/** The partials of a singing bowl. Two of nearly the same frequency create a slow beat. */
const BOWL = [
  [1, 1, 0.6],
  [1.004, 0.8, 0.6],
  [2.71, 0.4, 1.2],
  [2.72, 0.3, 1.2],
  [5.15, 0.1, 2.6],
]
const LOW_STRING = [
  [1, 1, 1],
  [2, 0.5, 1.2],
  [3, 0.25, 1.5],
  [4, 0.12, 2],
]

/** A low string that keeps returning to its root note, singing bowls, and long breaths of a high voice. */
function recordDeepRest() {
  const track = createTrack()
  const random = createNoise(33)
  const strings = [45, 50, 50, 38]
  const stringSeconds = 3.1
  for (let step = 0; step * stringSeconds < SECONDS; step++) {
    const hertz = noteToHertz(strings[step % strings.length])
    const at = step * stringSeconds
    addTone(track, { at, hertz, swell: 0.6, fade: 3, loud: 0.17, place: 0.4, partials: LOW_STRING })
  }
  const bowls = [62, 57, 64, 69]
  const bowlSeconds = 14
  for (let step = 0; step * bowlSeconds < SECONDS; step++) {
    const hertz = noteToHertz(bowls[step % bowls.length])
    const place = 0.5 + 0.3 * random()
    addTone(track, { at: 3 + step * bowlSeconds, hertz, swell: 0.05, fade: 4.5, loud: 0.16, place, partials: BOWL })
  }
  const breaths = [69, 74, 72, 67, 69, 62]
  const breathSeconds = 9.3
  for (let step = 0; step * breathSeconds < SECONDS; step++) {
    const hertz = noteToHertz(breaths[step % breaths.length])
    addTone(track, {
      at: 8 + step * breathSeconds,
      hertz,
      swell: 3.4,
      fade: 1.8,
      loud: 0.08,
      place: 0.65,
      partials: PAD,
    })
  }
  addReverb(track, 1.8)
  return track
}

/** Fades the piece in and out, gives it the same average volume as the others, and softly limits its peaks. */
function normalize(track) {
  const last = track[0].length - 1
  const power = track.reduce((sum, side) => side.reduce((total, value) => total + value ** 2, sum), 0)
  const gain = AVERAGE_LEVEL / Math.sqrt(power / track.length / last)
  return track.map((side) =>
    side.map((value, index) => {
      const fade = ease(index / RATE / FADE_SECONDS) * ease((last - index) / RATE / FADE_SECONDS)
      return fade * PEAK_LEVEL * Math.tanh((value * gain) / PEAK_LEVEL)
    }),
  )
}

/**
 * The names are those in the application's list of tracks, `tracks.ts`. Noise needs a higher bitrate than tones, or
 * compression makes it bubble.
 */
const RECORDINGS = [
  { name: '1-ocean-wave-loops.mp3', record: recordSurf, bitrate: 112 },
  { name: '2-background.mp3', record: recordQuietHours, bitrate: 64 },
  { name: '4-yoga-relaxing-music.mp3', record: recordDeepRest, bitrate: 64 },
]

// The encoder is installed only for this run: the finished recordings are part of the repository.
const temporaryFolder = mkdtempSync(join(tmpdir(), 'solvane-music-'))
try {
  execSync('npm init -y', { cwd: temporaryFolder, stdio: 'ignore' })
  execSync('npm install wasm-media-encoders@0.7', { cwd: temporaryFolder, stdio: 'inherit' })
  const encoders = join(temporaryFolder, 'node_modules/wasm-media-encoders/dist/es/index.mjs')
  const { createMp3Encoder } = await import(pathToFileURL(encoders).href)
  mkdirSync(FOLDER, { recursive: true })
  for (const { name, record, bitrate } of RECORDINGS) {
    const encoder = await createMp3Encoder()
    encoder.configure({ channels: 2, sampleRate: RATE, bitrate })
    // Copied, as the encoder reuses its memory in the next call.
    const body = Buffer.from(encoder.encode(normalize(record())))
    const file = Buffer.concat([body, encoder.finalize()])
    writeFileSync(join(FOLDER, name), file)
    console.log(`${name}: ${(file.length / 1e6).toFixed(2)} MB`)
  }
} finally {
  rmSync(temporaryFolder, { recursive: true })
}
