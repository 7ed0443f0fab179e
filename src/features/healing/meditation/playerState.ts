/** The state of the player and its reducer; `musicPlayer.ts` plays the audio. */

import { mod, twoDigits } from '@/utils/numbers'
import type { PlaylistItem } from './playlist'
import { findTrack, MEDITATION_TRACKS, type ThemeId } from './tracks'

const PLAY_MODES = ['list', 'shuffle', 'single'] as const

export type PlayerState = {
  /** The index of the current track in the playlist. */
  index: number
  isPlaying: boolean
  mode: (typeof PLAY_MODES)[number]
  /** The theme of the track. An import has none, and keeps the last one until the user selects another. */
  themeId: ThemeId
}

export type PlayerAction =
  | { type: 'play' | 'pause' | 'next' | 'previous' | 'mode' }
  | { type: 'choose'; index: number }
  | { type: 'theme'; id: ThemeId }
  /** The track has ended. `chance` is a random number from 0 to below 1, for shuffle mode. */
  | { type: 'ended'; chance: number }
  | { type: 'listChanged'; before: readonly PlaylistItem[] }

type Items = readonly PlaylistItem[]

export const getCurrentItem = ({ index }: Pick<PlayerState, 'index'>, items: Items) => items[index] ?? items[0]

export const getTheme = ({ themeId }: PlayerState) => findTrack(themeId) ?? MEDITATION_TRACKS[0]

/** The initial state: a requested track plays at once; otherwise the last one is selected, but paused. */
export function createPlayerState(
  items: Items,
  wantedId: ThemeId | undefined,
  storedIndex: string | undefined,
): PlayerState {
  const wanted = items.findIndex(({ id }) => id === wantedId)
  const last = Number.parseInt(storedIndex ?? '', 10)
  const index = wantedId ? Math.max(0, wanted) : items[last] ? last : 0
  return withTheme({ index, isPlaying: wanted >= 0, mode: 'list', themeId: wantedId ?? 'local-ocean' }, items)
}

/** Sets the theme of the current track; an import keeps the last one. */
const withTheme = (playing: PlayerState, items: Items): PlayerState => ({
  ...playing,
  themeId: findTrack(getCurrentItem(playing, items)?.id)?.id ?? playing.themeId,
})

export function playerReducer(playing: PlayerState, items: Items, step: PlayerAction): PlayerState {
  const { index, mode } = playing
  const choose = (next: number) => withTheme({ ...playing, index: next, isPlaying: items.length > 0 }, items)
  switch (step.type) {
    case 'play':
      return choose(index)
    case 'pause':
      return { ...playing, isPlaying: false }
    case 'next':
      return choose(mod(index + 1, items.length || 1))
    case 'previous':
      return choose(mod(index - 1, items.length || 1))
    case 'mode':
      return { ...playing, mode: PLAY_MODES[(PLAY_MODES.indexOf(mode) + 1) % PLAY_MODES.length]! }
    case 'choose':
      return choose(step.index)
    case 'theme': {
      if (!findTrack(getCurrentItem(playing, items)?.id)) return { ...playing, themeId: step.id }
      const place = items.findIndex(({ id }) => id === step.id)
      return place < 0 ? playing : choose(place)
    }
    case 'ended':
      if (mode === 'single') return choose(index)
      return mode === 'shuffle'
        ? choose(Math.floor(step.chance * items.length))
        : playerReducer(playing, items, { type: 'next' })
    case 'listChanged': {
      const current = getCurrentItem(playing, step.before)
      const place = items.findIndex(({ id }) => id === current?.id)
      return withTheme({ ...playing, index: place < 0 ? Math.max(0, index - 1) : place }, items)
    }
  }
}

/** Such as 2:05. An unknown duration becomes 0:00. */
export function formatTime(seconds: number) {
  if (!Number.isFinite(seconds) || seconds < 0) return '0:00'
  return `${Math.floor(seconds / 60)}:${twoDigits(Math.floor(seconds % 60))}`
}
