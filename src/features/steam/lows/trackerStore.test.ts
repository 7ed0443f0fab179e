import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as keyValueStore from '@/platform/keyValueStore'
import { importTrackedGamesCsv } from './trackerCsv'
import {
  addPublisher,
  DEFAULT_GAME_PUBLISHERS,
  deletePublisher,
  gamePublishers,
  initTracker,
  readTracker,
  replaceTracker,
  selectedPublisherId,
} from './trackerStore'

beforeEach(() => {
  keyValueStore.resetStoreForTests()
  initTracker()
})
afterEach(() => vi.restoreAllMocks())

test('an import changes nothing if a part of it can’t be saved', async () => {
  const before = readTracker()
  const outcome = importTrackedGamesCsv('发行商,游戏名称,折扣率\n卡普空,怪物猎人,33', before)
  if (!outcome.ok) throw new Error(outcome.message)
  // Saving the first part fails. As in reality, the new text is in memory then, so the old one must be restored.
  const { writeText } = keyValueStore
  const write = vi.spyOn(keyValueStore, 'writeText')
  write.mockImplementationOnce(async (...args) => {
    await writeText(...args)
    return false
  })
  expect(await replaceTracker(outcome.tracker)).toBe(false)
  expect(readTracker()).toEqual(before)
  expect(await replaceTracker(outcome.tracker)).toBe(true)
  expect(readTracker()).toEqual(outcome.tracker)
})

test('selects the first remaining publisher after the selected one was deleted', () => {
  const [first, second] = DEFAULT_GAME_PUBLISHERS
  expect(selectedPublisherId.read()).toBe(first!.id)
  deletePublisher(first!)
  expect(selectedPublisherId.read()).toBe(second!.id)
})

test('restores the default publishers the next time it opens if all were deleted', () => {
  for (const publisher of gamePublishers.read()) deletePublisher(publisher)
  expect([gamePublishers.read(), selectedPublisherId.read()]).toEqual([[], ''])
  initTracker()
  expect(gamePublishers.read()).toEqual(DEFAULT_GAME_PUBLISHERS)
  expect(selectedPublisherId.read()).toBe(DEFAULT_GAME_PUBLISHERS[0]!.id)
})

test('does not add a publisher without a name', () => {
  expect(addPublisher('  ')).toBe(false)
  expect(gamePublishers.read()).toEqual(DEFAULT_GAME_PUBLISHERS)
})
