/*
 * Seeds entries in the database, makes the store's first load fail, then runs code that writes on
 * its own, and checks that the entries are unchanged. The order matters: the entries must exist
 * before `openStore` reads, and the mocks must be gone before the final `get` calls.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { NameScoreConfigs } from '@/app/user/configs/NameScoreConfigs'
import { nameScoreConfigs } from '@/app/user/configs/nameScoreStore'
import { meditationPlaylist, preparePlaylist } from '@/features/healing/meditation/playlist'
import { indexedDatabase } from '@/platform/indexedDatabase'
import { openStore, writeText } from '@/platform/keyValueStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { bodyMetrics } from '@/services/wellness/bodyMetrics'
import { copyNewestWeight, weightTrendStore } from '@/services/wellness/weightTrend'

// If the test throws before its own `mockRestore` calls, this still repairs the shared
// `IDBObjectStore` prototype.
afterEach(() => void vi.restoreAllMocks())

test('starting the app and opening screens does not overwrite values that could not be read', async () => {
  // Values into which the application writes without being asked to.
  const keys = [bodyMetrics, meditationPlaylist, nameScoreConfigs].map(({ key }) => key)
  const database = await indexedDatabase('solvane_store', 1, (db) => void db.createObjectStore('entries'))()
  for (const key of keys) await database.put('entries', 'saved', key)
  const fail = () => {
    throw new Error('Failed to read large value')
  }
  // If the store can't read all values together, it reads each one.
  const readMethods = [vi.spyOn(IDBObjectStore.prototype, 'getAll'), vi.spyOn(IDBObjectStore.prototype, 'get')]
  for (const method of readMethods) method.mockImplementation(fail)
  await openStore(() => {})
  for (const method of readMethods) method.mockRestore()

  // Gives `copyNewestWeight` a weight to copy.
  await weightTrendStore.add({ weightKg: 70 })
  copyNewestWeight()
  preparePlaylist()
  await render(<NameScoreConfigs profile={DEFAULT_USER_PROFILE} onUpdateProfile={() => {}} />)
  // Once this is saved, all earlier writes are, too.
  await writeText('later', 'saved')
  // `later` holds the same text as the seeded entries, so the loop also proves that writes reach
  // the database; otherwise a store that dropped them all would pass.
  for (const key of [...keys, 'later']) expect.soft(await database.get('entries', key), key).toBe('saved')
  // The defaults are still shown.
  expect(meditationPlaylist.read()).not.toEqual([])
})
