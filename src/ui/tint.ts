import type { CSSProperties } from 'react'

/** A colour of the look that says something about a value. */
export type Tint =
  | 'paper'
  | 'soft'
  | 'faint'
  | 'gold'
  | 'jade'
  | 'cinnabar'
  | 'ochre'
  | 'azure'
  | `accent-${'home' | 'health' | 'leisure' | 'healing' | 'user'}`
  | 'wood'
  | 'fire'
  | 'earth'
  | 'metal'
  | 'water'
  | 'physical'
  | 'emotional'
  | 'intellectual'

export const getColour = (tint: Tint) => `var(--color-${tint})`

/** Hands the colour down as `--tint`, which parts of the theme and utilities such as `text-(--tint)` draw with. */
export const tintStyle = (tint: Tint | undefined) => ({ '--tint': tint && getColour(tint) }) as CSSProperties

const SCORE_TINTS: readonly (readonly [from: number, tint: Tint])[] = [
  [90, 'jade'],
  [80, 'azure'],
  [70, 'gold'],
  [60, 'ochre'],
]

/** The colour of a score out of 100, by the steps of the score levels. */
export const getScoreTint = (score: number): Tint => SCORE_TINTS.find(([from]) => score >= from)?.[1] ?? 'cinnabar'
