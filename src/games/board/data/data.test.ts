import { beforeEach, expect, test } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { achievementManager } from '@/services/games/achievementManager'
import { gameEvents } from '@/services/games/eventBus'
import { computeAchievementFacts } from './achievementFacts'
import { formatStorageSize, listGameStorageEntries } from './gameStorage'

beforeEach(() => {
  resetStoreForTests()
  // Forgets the achievements of the previous test.
  achievementManager.destroy()
  achievementManager.setupEventListeners()
})

test('counts an achievement in the totals and its category', () => {
  gameEvents.gameCompleted({ gameId: 'gomoku' })
  const facts = computeAchievementFacts(achievementManager.getUserData('default'))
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
