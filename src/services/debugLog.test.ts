import { expect, test, vi } from 'vitest'
import { DebugLogStore } from './debugLog'

test('keeps the newest thousand entries, and calls its listeners after each', () => {
  const log = new DebugLogStore()
  const listener = vi.fn()
  const unsubscribe = log.subscribe(listener)
  for (let index = 0; index <= 1000; index++) log.warn(String(index))
  unsubscribe()
  log.clear()
  expect(listener).toHaveBeenCalledTimes(1002)
  const messages = listener.mock.lastCall![0].map(({ message }: { message: string }) => message)
  expect([messages.length, messages[0], messages.at(-1)]).toEqual([1000, '1000', '1'])
})
