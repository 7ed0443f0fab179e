import { expect, test, vi } from 'vitest'
import { openVault } from '@/features/tools/vault/passwordVault'
import { decodeXiangqiSave, encodeXiangqiSave, savedXiangqiGame } from '@/games/board/xiangqi/savedGame'
import { writeText } from '@/platform/keyValueStore'
import { writeSecret } from '@/platform/secretStore'
import { isRecord, type StoredValue, storedIn, storedList, storedValue } from '@/platform/storedValue'
import { findModel } from '@/services/ai/models'
import { achievementManager } from '@/services/games/achievementManager'
import { gameProgression } from '@/services/games/gameProgression'
import { loadInitialProfile } from '@/services/profile/profileStore'
import { toGame } from '@/services/steam/steamGames'
import { restoreEncryptedAccounts, totpAccounts } from '@/services/vault/totpAccounts'
import { vaultCrypto } from '@/services/vault/vaultCrypto'
import { storedPedometerDay } from '@/services/wellness/pedometerDays'
import { storedProgress } from '@/ui/hooks/useQuestionnaire'
import { SAVED_RECORDS } from './savedRecords'

vi.mock('@/platform/storedValue', { spy: true })

const MODULES = import.meta.glob([
  '../**/*.{ts,tsx}',
  '!../**/*.{test,bench}.*',
  '!../{test,workers}/**',
  '!../main.tsx',
])

type Store = Pick<StoredValue<unknown>, 'key' | 'read'>

/**
 * Returns all stores by their keys. Most are created when their module loads; those that functions create later, such
 * as one per day, need a call here.
 */
async function createStores(): Promise<Map<string, Store>> {
  await Promise.all(Object.values(MODULES).map((load) => load()))
  storedPedometerDay('2026-01-05')
  // The answers in `savedRecords.ts` belong to these questions, and would be ignored for others.
  storedProgress('example', [{ id: 1 }, { id: 2 }])
  gameProgression.snapshotOf('default')
  achievementManager.getUserData('default')
  const stores = [storedValue, storedList, storedIn].flatMap((create): Store[] =>
    vi.mocked(create).mock.results.map(({ value }) => value),
  )
  return new Map(stores.map((store) => [store.key, store]))
}

const LOCKED_ACCOUNTS = 'solvane_two_factor_backup_1767600000000'

/** How to load records that the `read` of a store doesn't load, or doesn't check completely. */
const READERS: Record<string, (saved: object) => unknown> = {
  userProfile: loadInitialProfile,
  solvane_steam_db: toGame,
  solvane_password_vault: async () => ({ passwords: (await openVault(''))?.entries }),
  async [LOCKED_ACCOUNTS]() {
    await restoreEncryptedAccounts(LOCKED_ACCOUNTS, '')
    return { accounts: totpAccounts.read() }
  },
  'custom_model:custom-1'() {
    const { API_KEY, ServiceEndPoint } = findModel('custom-1')
    return { key: API_KEY, endpoint: ServiceEndPoint }
  },
  solvane_xiangqi_save_v1() {
    const save = savedXiangqiGame.read()
    return { ...save, state: encodeXiangqiSave(decodeXiangqiSave(save.state)!) }
  },
}

/** Matches data with at least these records and fields: a store may add others while loading. */
function containing(saved: unknown): unknown {
  if (Array.isArray(saved)) return expect.arrayContaining(saved.map(containing))
  if (!isRecord(saved)) return saved
  const fields = Object.entries(saved).map(([name, value]) => [name, containing(value)])
  return expect.objectContaining(Object.fromEntries(fields))
}

test('all stores load the records of released versions', async () => {
  vi.spyOn(vaultCrypto, 'decrypt').mockImplementation(async (text) => JSON.parse(text))
  const stores = await createStores()
  for (const [key, saved] of SAVED_RECORDS) {
    const text = JSON.stringify(saved)
    // A store reads only one of these.
    void writeText(key, text)
    void writeSecret(key, text)
    const read = READERS[key] ?? stores.get(key)?.read
    const loaded = await read?.(saved as object)
    expect.soft(JSON.parse(JSON.stringify(loaded ?? null)), `${key} has lost records`).toEqual(containing(saved))
  }
  const keys = new Set(SAVED_RECORDS.map(([key]) => key))
  // Drafts of forms have no schema: a new field gets its default.
  const missing = [...stores.keys()].filter((key) => !keys.has(key) && !key.startsWith('solvane_draft:'))
  expect(missing, 'stores without records in savedRecords.ts').toEqual([])
})
