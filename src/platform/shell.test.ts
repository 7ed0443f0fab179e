import { CapacitorHttp } from '@capacitor/core'
import { expect, test, vi } from 'vitest'
import { nativeRequest } from './shell'

vi.mock('@capacitor/core', () => ({ CapacitorHttp: { request: vi.fn() } }))

const answerWith = (data: unknown) =>
  vi.mocked(CapacitorHttp.request).mockResolvedValueOnce({ status: 200, data, headers: {}, url: '' })

test('returns the response as text, even if the shell has parsed it', async () => {
  const texts = []
  for (const data of ['{"a":1}', { a: 1 }, undefined]) {
    answerWith(data)
    texts.push((await nativeRequest({ url: 'https://games.example' })).text)
  }
  expect(texts).toEqual(['{"a":1}', '{"a":1}', ''])
})

test('rejects a request that times out', async () => {
  vi.useFakeTimers()
  vi.mocked(CapacitorHttp.request).mockReturnValueOnce(new Promise(() => {}))
  const request = expect(nativeRequest({ url: 'https://games.example', timeoutMs: 5000 })).rejects.toThrow('timeout')
  await vi.advanceTimersByTimeAsync(5000)
  await request
  vi.useRealTimers()
})
