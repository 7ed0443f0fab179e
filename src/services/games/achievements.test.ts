import { beforeEach, expect, test } from 'vitest'
import { readText, resetStoreForTests, storedKeys, writeText } from '@/platform/keyValueStore'
import { achievementManager } from './achievementManager'
import { type GameCompletedData, gameEventBus, gameEvents } from './eventBus'
import { gameProgression } from './gameProgression'
import { startGameRecords } from './start'

beforeEach(() => {
  resetStoreForTests()
  gameProgression.destroy()
  achievementManager.destroy()
  gameEventBus.clear()
  startGameRecords()
})
const getProgress = (id: string) => achievementManager.getProgress('default', id)

test('unlocks the achievement for the first game once, before the points of that game are recorded', () => {
  const announced: unknown[] = []
  gameEventBus.on('achievement:unlocked', ({ userId, data }) =>
    announced.push([userId, data.achievementName, gameProgression.getSnapshot().totalPoints]),
  )
  gameEvents.gameCompleted({ gameId: 'snake' })
  gameEvents.gameCompleted({ gameId: 'snake' })
  expect(announced).toEqual([['default', '初次体验', 0]])
  expect(gameProgression.getSnapshot().perGame.snake.totalGames).toBe(2)
})

test('loads the achievements after a restart', () => {
  gameEvents.gameCompleted({ gameId: 'snake' })
  const before = achievementManager.getUserData('default')
  achievementManager.destroy()
  expect(achievementManager.getUserData('default')).toEqual(before)
  expect(achievementManager.getUserStats('default')).toMatchObject({ totalPoints: 5, unlockedCount: 1 })
})

test('does not track achievements that were added after the record was created', () => {
  void writeText('achievements_default', '{"achievements":[{"achievementId":"first_game_play","isUnlocked":true}]}')
  gameEvents.coinsEarned(300)
  expect(achievementManager.getAllProgress('default').map(({ achievementId }) => achievementId)).toEqual([
    'first_game_play',
  ])
})

test('a reset locks the achievements again, and ends the winning streak', () => {
  gameEvents.gameWon({ gameId: 'xiangqi' })
  gameEvents.gameCompleted({ gameId: 'xiangqi', result: 'win' })
  achievementManager.resetProgress('default')
  expect(achievementManager.getUserStats('default')).toMatchObject({ totalPoints: 0, unlockedCount: 0 })
  gameEvents.gameWon({ gameId: 'xiangqi' })
  expect(getProgress('win_streak_10')?.currentProgress).toBe(1)
})

test('the progress towards a high score is the latest score above 0, until one reaches the target', () => {
  for (const score of [9000, 4000, 0]) gameEvents.scoreUpdated(score)
  expect(getProgress('high_score_10000')).toMatchObject({ currentProgress: 4000, isUnlocked: false })
  for (const score of [12000, 50]) gameEvents.scoreUpdated(score)
  expect(getProgress('high_score_10000')).toMatchObject({ currentProgress: 10000, isUnlocked: true })
})

test('collected items count only towards the achievement for their type', () => {
  gameEvents.itemCollected('stars', 900)
  gameEvents.coinsEarned(300)
  gameEvents.coinsEarned(Number.NaN)
  gameEvents.itemCollected('gems', 600)
  expect(getProgress('earn_coins_10000')?.currentProgress).toBe(300)
  expect(getProgress('collect_gems_500')).toMatchObject({ currentProgress: 500, isUnlocked: true })
  expect(getProgress('unlock_all_themes')?.currentProgress).toBe(0)
})

// For each win, games emit `gameWon` and `gameCompleted`, in either order.
const win = () => gameEvents.gameWon({ gameId: 'xiangqi' })
const end = (game: GameCompletedData) => () => gameEvents.gameCompleted(game)

test.each([
  ['counts wins whichever event comes first', [end({ isWin: true }), win, win, end({ result: 'win' })], 2],
  ['a draw does not end it', [win, end({ result: 'draw' }), win], 2],
  ['a loss ends it at once', [win, win, end({ gameId: 'gomoku', result: 'loss' })], 0],
  ['quitting a game ends it', [win, end({ gameId: 'xiangqi', result: 'terminated' }), win], 1],
  ['a game of snake does not end it', [win, end({ gameId: 'snake', isWin: false }), win], 2],
])('win streak: %s', (_case, events, streak) => {
  for (const emit of events) emit()
  expect(getProgress('win_streak_10')?.currentProgress).toBe(streak)
})

test('invalid dates do not affect the progress', () => {
  gameEvents.gameCompleted({ gameId: 'snake' })
  // Replaces all dates, such as `unlockedAt`.
  const stored = JSON.stringify(achievementManager.getUserData('default'), (key, value) =>
    key.endsWith('At') ? null : value,
  )
  achievementManager.destroy()
  void writeText('achievements_default', stored)
  expect(achievementManager.getUserStats('default')).toMatchObject({ totalPoints: 5, unlockedCount: 1 })
  expect(getProgress('first_game_play')).toMatchObject({ isUnlocked: true, unlockedAt: undefined })
})

test('replaces invalid fields with defaults, and drops only invalid entries', () => {
  const damaged = [
    null,
    { achievementId: 'first_game_play', currentProgress: 1, targetProgress: null, isUnlocked: true },
    { achievementId: 'daily_task_30', currentProgress: null, targetProgress: 30, isUnlocked: false },
  ]
  void writeText('achievements_default', JSON.stringify({ achievements: damaged, totalPoints: '5' }))
  gameEvents.taskCompleted('walk')
  expect(getProgress('daily_task_30')?.currentProgress).toBe(1)
  expect(getProgress('first_game_play')).toMatchObject({ isUnlocked: true, targetProgress: 1 })
  expect(achievementManager.getUserStats('default')).toMatchObject({ totalPoints: 5, unlockedCount: 1 })
})

test('starts a new record if the stored one is invalid, and saves the old one under another key', () => {
  void writeText('achievements_default', '{"totalPoints":35}')
  gameEvents.taskCompleted('walk')
  expect(getProgress('daily_task_30')?.currentProgress).toBe(1)
  const aside = storedKeys().find((key) => key.startsWith('set_aside:achievements_default'))
  expect(readText(aside ?? '')).toBe('{"totalPoints":35}')
})
