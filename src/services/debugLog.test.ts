import { expect, test, vi } from 'vitest'
import { DebugLogStore } from './debugLog'

test('keeps the newest thousand entries, newest first', () => {
  const log = new DebugLogStore()
  for (let index = 0; index <= 1000; index++) log.warn(String(index))
  const messages = log.getLogs().map(({ message }) => message)
  expect(messages).toHaveLength(1000)
  expect([messages[0], messages.at(-1)]).toEqual(['1000', '1'])
})

test('calls a listener at once, and after each entry until it unsubscribes', () => {
  const log = new DebugLogStore()
  const listener = vi.fn()
  const unsubscribe = log.subscribe(listener)
  expect(listener).toHaveBeenCalledTimes(1)
  log.warn('慢')
  expect(listener).toHaveBeenCalledTimes(2)
  unsubscribe()
  log.clear()
  expect(listener).toHaveBeenCalledTimes(2)
})
