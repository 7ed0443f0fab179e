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
  ['inside the shell, with its proxy', true, { enabled: true }, 'shell'],
  ['inside the shell, without a proxy', true, { enabled: false }, 'page'],
  ['with a proxy of its own', true, { enabled: true, type: 'custom' as const }, 'page'],
  ['in a browser', false, { enabled: true }, 'page'],
])('a request %s', async (_, inShell, proxy, by) => {
  vi.mocked(isNativeShell).mockReturnValue(inShell)
  await saveProxyConfig({ ...loadProxyConfig(), ...proxy })
  expect(await SteamApiClient.getInstance().requestJson(url)).toEqual({ by })
  const asked = vi.mocked(nativeRequest).mock.calls.map(([request]) => request)
  expect(asked).toMatchObject(by === 'shell' ? [{ url, headers: { Accept: 'application/json' } }] : [])
})

test.each([
  ['a refusal', { status: 403, text: '' }, 'HTTP error! status: 403'],
  ['no JSON', { status: 200, text: '<html>' }, 'JSON'],
])('%s of the shell fails with its address and reason', async (_, answer, reason) => {
  vi.mocked(isNativeShell).mockReturnValue(true)
  await saveProxyConfig({ ...loadProxyConfig(), enabled: true })
  vi.mocked(nativeRequest).mockResolvedValue(answer)
  const request = SteamApiClient.getInstance().requestJson(url)
  await expect(request).rejects.toThrow(`Failed to fetch data from ${url}: `)
  await expect(request).rejects.toThrow(reason)
})
