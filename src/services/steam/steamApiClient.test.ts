import { beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { isNativeShell, nativeRequest } from '@/platform/shell'
import { loadProxyConfig, saveProxyConfig } from '../ai/proxyConfig'
import { SteamApiClient } from './steamApiClient'

vi.mock('@/platform/shell', () => ({ isNativeShell: vi.fn(), nativeRequest: vi.fn(), shellPlugin: vi.fn() }))

const url = 'https://games.example/list'

beforeEach(() => {
  resetStoreForTests()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.mocked(nativeRequest).mockReset().mockResolvedValue({ status: 200, text: '{"by":"shell"}' })
  vi.stubGlobal('fetch', async () => new Response('{"by":"page"}'))
})

test.each([
  ['the shell if its proxy is enabled', true, { enabled: true }, 'shell'],
  ['the page if the proxy is disabled', true, { enabled: false }, 'page'],
  ['the page if the proxy is a custom one', true, { enabled: true, type: 'custom' as const }, 'page'],
  ['the page in a browser', false, { enabled: true }, 'page'],
])('sends requests through %s', async (_, inShell, proxy, by) => {
  vi.mocked(isNativeShell).mockReturnValue(inShell)
  await saveProxyConfig({ ...loadProxyConfig(), ...proxy })
  expect(await SteamApiClient.getInstance().requestJson(url)).toEqual({ by })
  const requests = vi.mocked(nativeRequest).mock.calls.map(([request]) => request)
  expect(requests).toMatchObject(by === 'shell' ? [{ url, headers: { Accept: 'application/json' } }] : [])
})

test.each([
  ['an HTTP error', { status: 403, text: '' }, 'HTTP error! status: 403'],
  ['invalid JSON', { status: 200, text: '<html>' }, 'JSON'],
])('rejects with the URL and reason if the shell returns %s', async (_, answer, reason) => {
  vi.mocked(isNativeShell).mockReturnValue(true)
  await saveProxyConfig({ ...loadProxyConfig(), enabled: true })
  vi.mocked(nativeRequest).mockResolvedValue(answer)
  const request = SteamApiClient.getInstance().requestJson(url)
  await expect(request).rejects.toThrow(`Failed to fetch data from ${url}: `)
  await expect(request).rejects.toThrow(reason)
})
