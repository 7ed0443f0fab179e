import { expect, test } from 'vitest'
import {
  createPlayerState,
  formatTime,
  getTheme,
  type PlayerAction,
  type PlayerState,
  playerReducer,
} from './playerState'
import type { PlaylistItem } from './playlist'

/** Tracks whose ids begin with `local-` are built-in, all others are imports. */
const createItems = (...ids: string[]) =>
  ids.map((id): PlaylistItem => ({ id, name: id, path: id, isLocalFile: !id.startsWith('local-'), addedAt: 0 }))
const items = createItems('local-ocean', 'local-ambient1', 'imported', 'local-yoga')
const paused: PlayerState = { index: 0, isPlaying: false, mode: 'list', themeId: 'local-ocean' }

test.each([
  ['local-yoga', '1', 3, true],
  [undefined, '2', 2, false],
  [undefined, '5', 0, false],
  [undefined, '-1', 0, false],
  [undefined, 'x', 0, false],
] as const)(
  'with %s requested and index %j saved, starts at %i; playing: %s',
  (requestedId, stored, index, isPlaying) => {
    expect(createPlayerState(items, requestedId, stored)).toMatchObject({ index, isPlaying })
  },
)

test.each<[string, Partial<PlayerState>, PlayerAction, Partial<PlayerState>]>([
  ['after the last track, continues with the first', { index: 3 }, { type: 'next' }, { index: 0, isPlaying: true }],
  ['back from the first track, plays the last', {}, { type: 'previous' }, { index: 3, themeId: 'local-yoga' }],
  ['at the end of a track, plays the next', { isPlaying: true }, { type: 'ended', chance: 0 }, { index: 1 }],
  ['in shuffle mode, plays a random track', { mode: 'shuffle' }, { type: 'ended', chance: 0.99 }, { index: 3 }],
  ['repeats in single mode', { mode: 'single', index: 1 }, { type: 'ended', chance: 0 }, { index: 1, isPlaying: true }],
  ['a selected theme plays its track', {}, { type: 'theme', id: 'local-yoga' }, { index: 3, isPlaying: true }],
  ['no theme replaces an import', { index: 2 }, { type: 'theme', id: 'local-yoga' }, { index: 2, isPlaying: false }],
])('%s', (_name, before, action, after) => {
  expect(playerReducer({ ...paused, ...before }, items, action)).toMatchObject(after)
})

test('an import keeps the current theme until the user selects another', () => {
  const onImport = playerReducer({ ...paused, index: 1, themeId: 'local-ambient1' }, items, { type: 'next' })
  expect(getTheme(onImport).animation).toBe('forest')
  expect(getTheme(playerReducer(onImport, items, { type: 'theme', id: 'local-yoga' })).animation).toBe('stars')
})

test.each([
  ['before the current one', 3, ['local-ocean', 'local-ambient1', 'local-yoga'], 2],
  ['the current one', 2, ['local-ocean', 'local-ambient1', 'local-yoga'], 1],
  ['after the current one', 1, ['local-ocean', 'local-ambient1', 'local-yoga'], 1],
  ['the first one, which is current', 0, ['local-ambient1', 'imported', 'local-yoga'], 0],
])('updates the index if the deleted track is %s', (_name, index, remaining, next) => {
  const action = { type: 'listChanged', before: items } as const
  expect(playerReducer({ ...paused, index }, createItems(...remaining), action).index).toBe(next)
})

test('formats a time as minutes and seconds, and an invalid one as zero', () => {
  expect([125.7, Number.NaN, -1, 60].map(formatTime)).toEqual(['2:05', '0:00', '0:00', '1:00'])
})
