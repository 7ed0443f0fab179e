import { beforeEach, expect, test, vi } from 'vitest'
import { emptySteamDb, setSteamServices } from '@/test/steamServices'
import { toLibraryItems } from './libraryImport'
import { libraryWork, syncOfficialMetadata } from './libraryMetadata'
import { steamDb } from './steamDb'

beforeEach(async () => {
  for (const method of ['log', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => {})
  await emptySteamDb()
  await steamDb.saveGamesBatch([{ id: 1, name: '空洞骑士', prices: [{ code: 'TR', name: '土耳其', cny: 9.5 }] }])
  await steamDb.saveLibraryBatch([...toLibraryItems([1], 'owned'), ...toLibraryItems([2], 'wishlist')])
})

test('the details of the whole library are fetched once at a time, and classify it', async () => {
  setSteamServices({ steamStore: 'answers' })
  const request = vi.spyOn(window, 'fetch')
  await Promise.all([syncOfficialMetadata(), syncOfficialMetadata()])
  // One for both games, which the store refuses, and one for each.
  expect(request).toHaveBeenCalledTimes(3)
  expect(libraryWork.read()).toEqual({ running: false, status: '分类完成', classified: 1 })
  expect(await steamDb.getLibraryAllGames()).toMatchObject([
    { category: '动作', provider: 'Team Cherry', currentPrice: 42, prices: [{ cny: 9.5 }] },
    { category: '动作', name: '游戏 2' },
  ])
})

test('a store that does not answer ends the sync as a failure', async () => {
  setSteamServices({ steamStore: '500' })
  await syncOfficialMetadata()
  expect(libraryWork.read()).toMatchObject({ running: false, status: '同步失败' })
  expect(await steamDb.getGamesCount()).toBe(1)
})
