import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isNativeShell, nativeRequest } from '@/platform/shell'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { buildCookieHeader, fetchText, fetchVendorGames, vendorCookies } from './vendorRequests'
import { VENDORS } from './vendors'

vi.mock('@/platform/shell', () => ({ isNativeShell: vi.fn(), nativeRequest: vi.fn(), shellPlugin: vi.fn() }))

const COOKIES = [
  '# Netscape HTTP Cookie File',
  '#HttpOnly_.stats.example\tTRUE\t/\tTRUE\t0\tsession\tfirst',
  '#.stats.example\tTRUE\t/\tTRUE\t0\tremark\tx',
  'www.stats.example\tFALSE\t/\tTRUE\t0\tplace\ta\tb',
  'other-stats.example\tFALSE\t/\tTRUE\t0\tforeign\tx',
  'stats.example\tFALSE\t/\tTRUE\t0\tshort',
  'Stats.Example\tFALSE\t/\tTRUE\t0\tsession\tlast\r',
].join('\n')
/** Of two cookies with the same name, the last one counts. */
const HEADER = 'session=last; place=a\tb'
const GAMES = '{"10":{"name":"Portal"}}'
const originalUrls = { ...SERVICE_URLS }
const setServiceUrls = (urls: Partial<Record<keyof typeof SERVICE_URLS, string>>) => Object.assign(SERVICE_URLS, urls)

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.mocked(nativeRequest).mockReset()
  setServiceUrls({
    steamSpy: 'https://stats.example',
    firstRelay: 'https://one.example',
    secondRelay: 'https://two.example',
  })
  await vendorCookies.write(COOKIES)
})
afterEach(() => {
  setServiceUrls(originalUrls)
  vi.unstubAllGlobals()
})

test('uses only the cookies of the domain and its subdomains', () => {
  expect(buildCookieHeader(COOKIES, 'stats.example')).toBe(HEADER)
  expect(buildCookieHeader('', 'stats.example')).toBe('')
})

test('in the native shell, tries one route after the other, and sends cookies only on the first', async () => {
  vi.mocked(isNativeShell).mockReturnValue(true)
  const responses = ['{}', 'no JSON', '', JSON.stringify({ contents: GAMES })]
  vi.mocked(nativeRequest).mockImplementation(async () => ({ status: 200, text: responses.shift()! }))
  expect(await fetchVendorGames(VENDORS[0]!)).toMatchObject({ games: [{ appid: 10 }], usedCookies: false })
  const requests = vi.mocked(nativeRequest).mock.calls.map(([request]) => request)
  const url = 'https://stats.example/api.php?request=developer&dev=2K'
  expect(requests.map((request) => request.url)).toEqual([
    url,
    url,
    `https://one.example/raw?url=${encodeURIComponent(url)}`,
    `https://one.example/get?url=${encodeURIComponent(url)}`,
  ])
  expect(requests.map((request) => request.headers?.Cookie)).toEqual([HEADER, undefined, undefined, undefined])
  // The failed attempts are logged, but without the cookies.
  expect(JSON.stringify(vi.mocked(console.warn).mock.calls)).not.toContain('session')
})

test.each([
  ['over unencrypted HTTP', { steamSpy: 'http://stats.example' }, true],
  ['in a browser', {}, false],
])('sends no cookies %s', async (_, urls, inShell) => {
  setServiceUrls({ ...urls, firstRelay: '', secondRelay: '' })
  vi.mocked(isNativeShell).mockReturnValue(inShell)
  vi.mocked(nativeRequest).mockResolvedValue({ status: 503, text: '' })
  const fetch = vi.fn(async () => new Response('', { status: 503 }))
  vi.stubGlobal('fetch', fetch)
  await expect(fetchVendorGames(VENDORS[0]!)).rejects.toThrow('HTTP 503')
  const calls = inShell ? vi.mocked(nativeRequest).mock.calls : fetch.mock.calls
  expect(calls).toHaveLength(1)
  expect(JSON.stringify(calls)).not.toContain('session')
})

test('requests a text with a given timeout', async () => {
  vi.mocked(isNativeShell).mockReturnValue(true)
  vi.mocked(nativeRequest).mockResolvedValue({ status: 200, text: GAMES })
  expect(await fetchText('https://stats.example', 50)).toBe(GAMES)
  expect(nativeRequest).toHaveBeenCalledWith({ url: 'https://stats.example', headers: {}, timeoutMs: 50 })
})
