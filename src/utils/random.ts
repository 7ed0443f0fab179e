/** Hashes and seeded random numbers: the same text or seed gives the same result on every device. */

import { sum } from './numbers'

/** FNV-1a with 32 bits over the text's UTF-16 code units. */
export function fnv1a32(text: string) {
  let hash = 2166136261
  for (let index = 0; index < text.length; index++) hash = Math.imul(hash ^ text.charCodeAt(index), 16777619)
  return hash >>> 0
}

/** `fnv1a32` in hexadecimal. */
export const fnv1aHex = (text: string) => fnv1a32(text).toString(16)

/** The hash of Java's `String.hashCode`, a signed 32-bit number. */
export function hash31(text: string) {
  let hash = 0
  for (let index = 0; index < text.length; index++) hash = (Math.imul(hash, 31) + text.charCodeAt(index)) | 0
  return hash
}

/** The sum of a text's UTF-16 code units. */
export const sumCodeUnits = (text: string) =>
  sum(Array.from({ length: text.length }, (_, index) => text.charCodeAt(index)))

/** A number from 0 up to 1, always the same for the same seed. */
export function drawFromSeed(seed: number) {
  const wave = Math.sin(seed) * 10_000
  return wave - Math.floor(wave)
}

/** Picks an item by a hash, which may be negative or exceed 32 bits. */
export const pickByHash = <T>(list: readonly T[], hash: number) => list[Math.abs(hash) % list.length] as T

const SEED_STEP = 17

/** Picks `count` distinct items in steps of 17 from the seed; all distinct items if there are no more. */
export function pickUniqueBySeed<T>(list: readonly T[], count: number, seed: number): T[] {
  const distinct = [...new Set(list)]
  if (distinct.length <= count) return distinct
  // Steps of 17 would never reach some items.
  const step = distinct.length % SEED_STEP === 0 ? 1 : SEED_STEP
  const taken = new Set<T>()
  for (let hash = seed; taken.size < count; hash += step) taken.add(pickByHash(distinct, hash))
  return [...taken]
}

/** The Mulberry32 random generator: each call of the returned function gives a number from 0 up to 1. */
export function mulberry32(seed: number): () => number {
  let state = seed | 0
  return () => {
    state = (state + 1831565813) | 0
    let t = Math.imul(state ^ (state >>> 15), state | 1)
    t ^= t + Math.imul(t ^ (t >>> 7), t | 61)
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296
  }
}

/** A random whole number from `low` to `high`, both included. */
export const drawBetween = (draw: () => number, low: number, high: number) =>
  Math.floor(draw() * (high - low + 1)) + low

/** Picks an item of a list, which must not be empty. */
export const pickAtRandom = <T>(list: readonly T[], draw: () => number = Math.random) =>
  list[Math.floor(draw() * list.length)] as T

/** Returns a shuffled copy. */
export function shuffle<T>(list: readonly T[], draw: () => number): T[] {
  const shuffled = [...list]
  for (let last = shuffled.length - 1; last > 0; last--) {
    const other = drawBetween(draw, 0, last)
    ;[shuffled[last], shuffled[other]] = [shuffled[other]!, shuffled[last]!]
  }
  return shuffled
}

/** Returns a shuffled copy, always in the same order for the same seed text. */
export function seededShuffle<T>(list: readonly T[], seedText: string): T[] {
  let counter = hash31(seedText)
  return shuffle(list, () => drawFromSeed(counter++))
}
