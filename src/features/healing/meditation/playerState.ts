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
  /** `mode` switches to the next mode. */
  | { type: 'play' | 'pause' | 'next' | 'previous' | 'mode' }
  | { type: 'choose'; index: number }
  | { type: 'theme'; id: ThemeId }
  /** The track has ended. `chance` is a random number from 0 to below 1, for shuffle mode. */
  | { type: 'ended'; chance: number }
  | { type: 'listChanged'; before: readonly PlaylistItem[] }

type Items = readonly PlaylistItem[]

/** The first item if a shorter list, such as that of a restored backup, lacks the index. */
export const getCurrentItem = ({ index }: Pick<PlayerState, 'index'>, items: Items) => items[index] ?? items[0]

export const getTheme = ({ themeId }: PlayerState) => findTrack(themeId) ?? MEDITATION_TRACKS[0]

/** The initial state: a requested track plays at once; otherwise the last one is selected, but paused. */
export function createPlayerState(
  items: Items,
  requestedId: ThemeId | undefined,
  storedIndex: string | undefined,
): PlayerState {
  const requestedIndex = items.findIndex(({ id }) => id === requestedId)
  const savedIndex = Number.parseInt(storedIndex ?? '', 10)
  const lastIndex = items[savedIndex] ? savedIndex : 0
  const index = requestedId ? Math.max(0, requestedIndex) : lastIndex
  const themeId = requestedId ?? 'local-ocean'
  return withTheme({ index, isPlaying: requestedIndex >= 0, mode: 'list', themeId }, items)
}

/** Sets the theme of the current track; an import keeps the last one. */
const withTheme = (state: PlayerState, items: Items): PlayerState => ({
  ...state,
  themeId: findTrack(getCurrentItem(state, items)?.id)?.id ?? state.themeId,
})

export function playerReducer(state: PlayerState, items: Items, action: PlayerAction): PlayerState {
  const { index, mode } = state
  const playAt = (next: number) => withTheme({ ...state, index: next, isPlaying: items.length > 0 }, items)
  switch (action.type) {
    case 'play':
      return playAt(index)
    case 'pause':
      return { ...state, isPlaying: false }
    case 'next':
      return playAt(mod(index + 1, items.length || 1))
    case 'previous':
      return playAt(mod(index - 1, items.length || 1))
    case 'mode':
      return { ...state, mode: PLAY_MODES[(PLAY_MODES.indexOf(mode) + 1) % PLAY_MODES.length]! }
    case 'choose':
      return playAt(action.index)
    case 'theme': {
      // An import plays on, and only the background changes.
      if (!findTrack(getCurrentItem(state, items)?.id)) return { ...state, themeId: action.id }
      const newIndex = items.findIndex(({ id }) => id === action.id)
      return newIndex < 0 ? state : playAt(newIndex)
    }
    case 'ended':
      if (mode === 'single') return playAt(index)
      return mode === 'shuffle'
        ? playAt(Math.floor(action.chance * items.length))
        : playerReducer(state, items, { type: 'next' })
    case 'listChanged': {
      const current = getCurrentItem(state, action.before)
      const newIndex = items.findIndex(({ id }) => id === current?.id)
      // If the current track was deleted, the one before it becomes current.
      return withTheme({ ...state, index: newIndex < 0 ? Math.max(0, index - 1) : newIndex }, items)
    }
  }
}

/** Such as 2:05. An unknown duration becomes 0:00. */
export function formatTime(seconds: number) {
  if (!Number.isFinite(seconds) || seconds < 0) return '0:00'
  return `${Math.floor(seconds / 60)}:${twoDigits(Math.floor(seconds % 60))}`
}
