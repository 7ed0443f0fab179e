import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as keyValueStore from '@/platform/keyValueStore'
import { importTrackedGamesCsv } from './trackerCsv'
import {
  addPublisher,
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
  const { writeText } = keyValueStore
  const write = vi.spyOn(keyValueStore, 'writeText')
  write.mockImplementationOnce((...args) => writeText(...args).then(() => false))
  expect(await replaceTracker(outcome.tracker)).toBe(false)
  expect(readTracker()).toEqual(before)
  expect(await replaceTracker(outcome.tracker)).toBe(true)
  expect(readTracker()).toEqual(outcome.tracker)
})

test('selects the first publisher after a deletion, and restores the default ones if all were deleted', () => {
  deletePublisher(gamePublishers.read()[0]!)
  expect(selectedPublisherId.read()).toBe('2')
  for (const publisher of gamePublishers.read()) deletePublisher(publisher)
  expect([gamePublishers.read(), selectedPublisherId.read()]).toEqual([[], ''])
  expect(addPublisher('  ')).toBe(false)
  initTracker()
  expect([gamePublishers.read().length, selectedPublisherId.read()]).toEqual([5, '1'])
})
