import { beforeEach, expect, test } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { computeGamePoints, TRACKED_GAME_IDS } from './gameLevels'
import { createEmptyProgression, gameProgression } from './gameProgression'

beforeEach(resetStoreForTests)

test.each([
  [{}, 20],
  [{ result: 'win', difficulty: 'HARD', score: 900, duration: 300 }, 125],
  [{ result: 'draw', difficulty: 'normal', score: Number.NaN, duration: -9 }, 45],
  [{ isWin: true, difficulty: 'hard', score: 1e9, duration: 1e9 }, 385],
  [{ isWin: true, result: 'draw' }, 50],
] as const)('the game %j earns %i points', (game, points) => {
  expect(computeGamePoints(game)).toBe(points)
})

test.each([
  [0, 1, '新手', 0],
  [119, 1, '新手', 119 / 120],
  [120, 2, '新手', 0],
  [839, 4, '新手', 299 / 300],
  [840, 5, '进阶', 0],
  [9120, 17, '大师', 0],
  [19_440, 25, '传奇', 0],
  [302_939, 99, '传奇', 5999 / 6000],
])('%i points are level %i, %s', (points, level, name, progress) => {
  expect(gameProgression.getLevelInfo(points)).toEqual({ level, name, progress })
})

test('records the newest 120 games, counts chess as xiangqi, and ignores untracked games', () => {
  gameProgression.recordFromGameCompleted('default', { gameType: ' chess ', result: 'completed', score: 90 })
  for (let score = 1; score <= 120; score++) {
    gameProgression.recordFromGameCompleted('default', { gameId: 'xiangqi', result: 'terminated', score })
  }
  gameProgression.recordFromGameCompleted('default', { gameId: 'fishing', result: 'win' })
  const { perGame, recentRecords, totalPoints } = gameProgression.getSnapshot()
  // The totals still include the oldest game, which is no longer among the recent ones.
  expect(perGame.xiangqi).toMatchObject({ totalGames: 121, wins: 1, losses: 120, highScore: 120, totalPoints })
  expect(recentRecords.map(({ score }) => score)).toEqual(Array.from({ length: 120 }, (_, index) => 120 - index))
})

test('saves a progression for its own user', () => {
  void gameProgression.saveSnapshot({ ...createEmptyProgression('guest'), totalPoints: 120 })
  expect(gameProgression.getSnapshot('guest').totalPoints).toBe(120)
  expect(gameProgression.getSnapshot().totalPoints).toBe(0)
})

test('fills in missing fields of a stored record, and computes the levels from its points', () => {
  const stored = {
    totalPoints: '840',
    totalLevel: 99,
    perGame: { snake: { totalPoints: 120, wins: null, level: 7 }, fishing: { totalPoints: 5 } },
    recentRecords: [{ score: 3 }],
  }
  void writeText('solvane_game_progression_v1_default', JSON.stringify(stored))
  const snapshot = gameProgression.getSnapshot()
  expect(snapshot).toMatchObject({ totalPoints: 840, totalLevel: 5, totalLevelName: '进阶', recentRecords: [] })
  expect(Object.keys(snapshot.perGame)).toEqual(TRACKED_GAME_IDS)
  expect(snapshot.perGame.snake).toMatchObject({ totalPoints: 120, level: 2, wins: 0, highScore: 0 })
})
