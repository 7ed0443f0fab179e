import { afterEach, expect, test, vi } from 'vitest'
import { createRateLimiter } from './rateLimiter'

afterEach(() => void vi.useRealTimers())

test('a long sync leaves room for other requests, and waits when it has reached its limit', async () => {
  vi.useFakeTimers()
  const rateLimiter = createRateLimiter()
  let synced = 0
  const sync = async () => {
    for (; synced < 160; synced++) await rateLimiter.take(true)
  }
  const done = sync()
  await vi.advanceTimersByTimeAsync(1000)
  expect(synced).toBe(150)
  for (let count = 0; count < 50; count++) await rateLimiter.take(false)
  await expect(rateLimiter.take(false)).rejects.toThrow('Too many requests')
  await vi.advanceTimersByTimeAsync(5 * 60_000)
  await done
  expect(synced).toBe(160)
})
