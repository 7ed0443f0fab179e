import { expect, test } from 'vitest'
import { createEmptyProgression } from '@/services/games/gameProgression'
import { computeGamesHubStats, type GameRecords } from './gamesHubStats'
import { describeRecords } from './recordTexts'

const gomoku = (result: string, durationSec: number) => ({ id: result, createdAt: 1, result, durationSec })
const RECORDS: GameRecords = {
  xiangqi: [
    { id: 'new', createdAt: 1_700_000_000_000, winner: 'b', userColor: 'r', stats: { moves: 12, durationMs: 65_000 } },
    { id: 'old', date: 1_600_000_000_000, winner: 'r', userColor: 'r', moves: 31, duration: 3_725_000 },
  ],
  gomoku: [gomoku('win', 60), gomoku('draw', 65), gomoku('loss', 0)],
  sudoku: [{ id: 'solved', createdAt: 1, difficulty: 'hard', timeSeconds: 43, rank: '白银' }],
}

test('counts draws as played, and sums the play time of the records if no total is stored', () => {
  const { overview, perGame } = computeGamesHubStats(RECORDS, { xiangqi: 1000, snake: 4000 })
  expect(overview).toMatchObject({ totalPlayed: 6, winRate: 50, favoriteGame: '五子棋对战', totalTimeText: '2m 53s' })
  expect([perGame.xiangqi.winRate, perGame.gomoku.winRate, perGame.sudoku.winRate]).toEqual([50, 33, 100])
  expect([perGame.xiangqi.timeMs, perGame.gomoku.timeMs]).toEqual([1000, 125_000])
})

test('shows zeros before the first game', () => {
  const { overview } = computeGamesHubStats({ xiangqi: [], gomoku: [], sudoku: [] }, {})
  expect(overview).toEqual({ totalPlayed: 0, winRate: 0, favoriteGame: '暂无记录', totalTimeText: '0s' })
})

const LOST_MATCH = RECORDS.xiangqi[0]!

// The list of matches is full with 50 records. Only then can the progression know of older games.
test.each([
  { records: 49, games: 70, total: 49, winRate: 0 },
  { records: 50, games: 70, total: 70, winRate: 20 },
  { records: 50, games: 20, total: 50, winRate: 0 },
])('with $records records and $games games in the progression, counts $total', ({ records, games, total, winRate }) => {
  const { perGame } = createEmptyProgression('default')
  const progress = { ...perGame, xiangqi: { ...perGame.xiangqi, totalGames: games, wins: 14 } }
  const xiangqi = Array.from({ length: records }, () => LOST_MATCH)
  const stats = computeGamesHubStats({ xiangqi, gomoku: [], sudoku: [] }, {}, progress)
  expect(stats.perGame.xiangqi).toMatchObject({ total, winRate })
  expect(stats.overview.totalPlayed).toBe(total)
})

test('describes records, including old and incomplete ones', () => {
  expect(describeRecords.xiangqi(RECORDS)).toMatchObject([
    { date: '2023/11/15', result: '负', lines: ['难度：入门 · 步数：12', '时长：1m 5s'] },
    { date: '2020/9/13', result: '胜', lines: ['难度：入门 · 步数：31', '时长：1h 2m'] },
  ])
  expect(describeRecords.gomoku(RECORDS).map(({ result }) => result)).toEqual(['胜', '平', '负'])
  expect(describeRecords.sudoku(RECORDS)[0]?.lines).toEqual(['难度：困难 · 段位：白银', '用时：43s · 得分：'])
})
