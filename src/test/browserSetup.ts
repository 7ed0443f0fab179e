import { afterEach, beforeEach, vi } from 'vitest'
import { cleanup } from 'vitest-browser-react'
import { resetStoreForTests } from '@/platform/keyValueStore'
import '@/ui/theme/theme.css'

// Otherwise tests would see data that earlier ones have stored. Databases that are opened later wait for the deletion.
beforeEach(async () => {
  resetStoreForTests()
  localStorage.clear()
  for (const { name } of await indexedDB.databases()) if (name) indexedDB.deleteDatabase(name)
})
afterEach(cleanup)
// Not imported above: modules that the setup loads can't be mocked.
afterEach(async () => (await import('@/ui/notices')).resetNoticesForTests())

// The default timeout of `vi.waitFor`, one second, is too short on a busy machine.
const { waitFor } = vi
vi.waitFor = (check, options = 10_000) => waitFor(check, options)

// Otherwise the first tap of a test could count as the second half of a double tap that began in the previous test.
// `detail: 1` marks a tap; a click by the keyboard has 0.
beforeEach(() => void dispatchEvent(new MouseEvent('click', { clientX: -1000, detail: 1 })))
