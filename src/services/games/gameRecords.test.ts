import { beforeEach, expect, test } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { favoriteGames, GameRecordsStore, gomokuRecords, toggleFavoriteGame, xiangqiMatches } from './gameRecords'
import { formatPlayTime } from './playTime'

beforeEach(resetStoreForTests)

const { saveGomokuRecord, loadGomokuRecords, addGameTime, loadGameTimeTotals } = GameRecordsStore

test('saves only the newest hundred games', async () => {
  for (let index = 0; index <= 100; index++) await saveGomokuRecord({ id: `${index}`, createdAt: index })
  expect(loadGomokuRecords()).toHaveLength(100)
  expect(loadGomokuRecords()[0]?.id).toBe('100')
  expect(loadGomokuRecords().at(-1)?.id).toBe('1')
})

test('drops only invalid records from a list, and only invalid fields from a record', () => {
  void writeText(
    'solvane_gomoku_records_v1',
    '[null,{"id":"a","createdAt":1,"result":"win","durationSec":-9,"moveCount":"?"}]',
  )
  expect(gomokuRecords.read()).toEqual([{ id: 'a', createdAt: 1, result: 'win' }])
})

test('preserves the other fields of matches that earlier versions saved', () => {
  const older = { id: 'b', date: 1_700_000_000_000, duration: 60_000, moves: 31, winner: 'r', userColor: 'r' }
  void writeText('solvane_xiangqi_saved_matches_v1', JSON.stringify([older, 7]))
  void xiangqiMatches.add({ id: 'c', createdAt: 2 })
  expect(xiangqiMatches.read()).toEqual([{ id: 'c', createdAt: 2 }, older])
})

test('adds play time for any game, and ignores negative and invalid times', () => {
  void writeText('solvane_game_time_v1', '{"updatedAt":0,"totalsMs":{"gomoku":500,"sudoku":"long"}}')
  for (const ms of [-5000, Number.NaN, 42.5]) addGameTime('gomoku', ms)
  addGameTime('chess', 1000)
  const { totalsMs, updatedAt } = loadGameTimeTotals()
  expect(totalsMs).toMatchObject({ gomoku: 542.5, chess: 1000, sudoku: 0, snake: 0 })
  // The time of this change, not the stored 0.
  expect(Date.now() - updatedAt).toBeLessThan(1000)
})

test('adds and removes favourites, with the newest first', () => {
  const toggle = (id: string) => void toggleFavoriteGame({ id, title: id, description: '' })
  for (const id of ['gomoku', 'chess', 'gomoku']) toggle(id)
  expect(favoriteGames.read().map(({ id }) => id)).toEqual(['chess'])
  toggle('gomoku')
  expect(favoriteGames.read().map(({ id }) => id)).toEqual(['gomoku', 'chess'])
})

test.each([
  [999, '0s'],
  [59_999, '59s'],
  [65_000, '1m 5s'],
  [3_600_000, '1h 0m'],
  [3_725_000, '1h 2m'],
])('formats %i ms of play time as %s', (ms, text) => {
  expect(formatPlayTime(ms)).toBe(text)
})
