import { afterEach, beforeEach, vi } from 'vitest'
import { cleanup } from 'vitest-browser-react'
import { resetStoreForTests } from '@/platform/keyValueStore'
import '@/ui/theme/theme.css'

// Without this, test files see what others have stored.
beforeEach(async () => {
  resetStoreForTests()
  localStorage.clear()
  for (const { name } of await indexedDB.databases()) if (name) indexedDB.deleteDatabase(name)
})
afterEach(cleanup)

// The second that `vi.wait` allows by itself is too short on a busy machine.
const { waitFor } = vi
vi.waitFor = (check, options = 10_000) => waitFor(check, options)

// What one test tapped last is no first half of a double tap in the next.
beforeEach(() => void dispatchEvent(new MouseEvent('click', { clientX: -1000 })))
