import type { CSSProperties } from 'react'

/** A theme colour that has a meaning. */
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

/** Sets `--tint`, the colour that theme classes such as `bar` and utilities such as `text-(--tint)` use. */
export const tintStyle = (tint: Tint | undefined) => ({ '--tint': tint && getColour(tint) }) as CSSProperties

const SCORE_TINTS: readonly (readonly [from: number, tint: Tint])[] = [
  [90, 'jade'],
  [80, 'azure'],
  [70, 'gold'],
  [60, 'ochre'],
]

/** The colour of a score out of 100. */
export const getScoreTint = (score: number): Tint => SCORE_TINTS.find(([from]) => score >= from)?.[1] ?? 'cinnabar'
