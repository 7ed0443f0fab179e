import { beforeEach, expect, test } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { achievementManager } from '@/services/games/achievementManager'
import { gameEvents } from '@/services/games/eventBus'
import { createEmptyProgression } from '@/services/games/gameProgression'
import { computeAchievementFacts } from '../data/achievementFacts'
import { formatStorageSize, listGameStorageEntries } from '../data/gameStorage'
import { computeGamesHubStats, type GameRecords } from './gamesHubStats'
import { describeRecords } from './recordTexts'

beforeEach(() => {
  resetStoreForTests()
  achievementManager.destroy()
  achievementManager.setupEventListeners()
})

const gomoku = (result: string, durationSec: number) => ({ id: result, createdAt: 1, result, durationSec })
const RECORDS: GameRecords = {
  xiangqi: [
    { id: 'new', createdAt: 1_700_000_000_000, winner: 'b', userColor: 'r', stats: { moves: 12, durationMs: 65_000 } },
    { id: 'old', date: 1_600_000_000_000, winner: 'r', userColor: 'r', moves: 31, duration: 3_725_000 },
  ],
  gomoku: [gomoku('win', 60), gomoku('draw', 65), gomoku('loss', 0)],
  sudoku: [{ id: 'solved', createdAt: 1, difficulty: 'hard', timeSeconds: 43, rank: '白银' }],
}

test('counts draws as played, and sums the records if no total play time is stored', () => {
  const { overview, perGame } = computeGamesHubStats(RECORDS, { xiangqi: 1000, snake: 4000 })
  expect(overview).toMatchObject({ totalPlayed: 6, winRate: 50, favoriteGame: '五子棋对战', totalTimeText: '2m 53s' })
  expect([perGame.xiangqi.winRate, perGame.gomoku.winRate, perGame.sudoku.winRate]).toEqual([50, 33, 100])
  expect([perGame.xiangqi.timeMs, perGame.gomoku.timeMs]).toEqual([1000, 125_000])
  const nothing = computeGamesHubStats({ xiangqi: [], gomoku: [], sudoku: [] }, {})
  expect(nothing.overview).toEqual({ totalPlayed: 0, winRate: 0, favoriteGame: '暂无记录', totalTimeText: '0s' })
})

test.each([
  [49, 70, 49],
  [50, 70, 70],
  [50, 20, 50],
])('with %i records and %i games in the progression, counts %i', (records, known, total) => {
  const { perGame } = createEmptyProgression('default')
  const progress = { ...perGame, xiangqi: { ...perGame.xiangqi, totalGames: known, wins: 14 } }
  const xiangqi = Array.from({ length: records }, () => RECORDS.xiangqi[0]!)
  const stats = computeGamesHubStats({ xiangqi, gomoku: [], sudoku: [] }, {}, progress)
  expect(stats.perGame.xiangqi).toMatchObject({ total, winRate: total === known ? 20 : 0 })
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

test('counts an achievement in the totals and its category', () => {
  gameEvents.gameCompleted({ gameId: 'gomoku' })
  const facts = computeAchievementFacts(achievementManager.getAllProgress('default'))
  expect(facts).toMatchObject({ unlockedCount: 1, points: 5, completionRate: 9, recentUnlocks: [{ name: '初次体验' }] })
  expect(facts.categoryStats.filter(({ unlocked }) => unlocked > 0)).toHaveLength(1)
})

test('lists a total size of 0 on a device without games', () => {
  const { entries, totalSize } = listGameStorageEntries()
  expect(totalSize).toBe(0)
  expect(entries.map(({ summary }) => summary)).toContain('段位 青铜 · 积分 0')
})

test.each([
  [0, '0 B'],
  [500, '500 B'],
  [1536, '1.5 KB'],
  [2048, '2.0 KB'],
  [10_240, '10 KB'],
  [1_048_575, '1024 KB'],
])('formats %i characters as %s', (size, text) => {
  expect(formatStorageSize(size)).toBe(text)
})
