import { afterEach, expect, test, vi } from 'vitest'
import { MINUTE_MS } from '@/utils/days'
import { createRateLimiter } from './rateLimiter'

afterEach(() => void vi.useRealTimers())

/** In five minutes: those of a long sync, and those that are reserved for the user. */
const SYNC_REQUESTS = 150
const RESERVED_REQUESTS = 50

test('a long sync leaves room for other requests, and waits when it has reached its limit', async () => {
  vi.useFakeTimers()
  const rateLimiter = createRateLimiter()
  const total = SYNC_REQUESTS + 10
  let synced = 0
  const sync = async () => {
    for (; synced < total; synced++) await rateLimiter.take(true)
  }
  const done = sync()
  await vi.advanceTimersByTimeAsync(1000)
  expect(synced).toBe(SYNC_REQUESTS)
  for (let count = 0; count < RESERVED_REQUESTS; count++) await rateLimiter.take(false)
  await expect(rateLimiter.take(false)).rejects.toThrow('Too many requests')
  await vi.advanceTimersByTimeAsync(5 * MINUTE_MS)
  await done
  expect(synced).toBe(total)
})
