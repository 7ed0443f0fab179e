import { CapacitorHttp } from '@capacitor/core'
import { afterEach, expect, test, vi } from 'vitest'
import { nativeRequest } from './shell'

vi.mock('@capacitor/core', () => ({ CapacitorHttp: { request: vi.fn() } }))

afterEach(() => void vi.useRealTimers())

test.each([
  ['text', '{"a":1}', '{"a":1}'],
  ['JSON that the shell has parsed', { a: 1 }, '{"a":1}'],
  ['an empty response', undefined, ''],
])('returns %s as text', async (_name, data, text) => {
  vi.mocked(CapacitorHttp.request).mockResolvedValueOnce({ status: 200, data, headers: {}, url: '' })
  expect(await nativeRequest({ url: 'https://games.example' })).toEqual({ status: 200, text })
})

test('rejects a request that times out', async () => {
  vi.useFakeTimers()
  vi.mocked(CapacitorHttp.request).mockReturnValueOnce(new Promise(() => {}))
  const request = expect(nativeRequest({ url: 'https://games.example', timeoutMs: 5000 })).rejects.toThrow('timeout')
  await vi.advanceTimersByTimeAsync(5000)
  await request
})
