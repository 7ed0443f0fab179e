/*
 * Runs update checks and hand-overs against prepared manifests, without a network or a real shell.
 * `check` replaces `fetchWithRetry`, so the comparison with the built-in version code 6, the URL
 * handling and the fallback to the second manifest still run for real. The key-value store links
 * the steps: a check or a hand-over writes to it, and a later check or version name reads it. One
 * test keeps the real `fetchWithRetry` and drives its pauses with fake timers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests, storedKeys, writeText } from '@/platform/keyValueStore'
import { nativeRequest, shellPlugin } from '@/platform/shell'
import { type UpdateInfo, UpdateService } from './updateService'
import { getAppVersionName } from './version'

const BASE = 'https://updates.example'
// Hoisted above `BASE`, so it can't use it.
vi.mock('../serviceUrls', () => ({ SERVICE_URLS: { updates: 'https://updates.example' } }))
vi.mock('@/platform/shell', () => ({ isNativeShell: () => true, nativeRequest: vi.fn(), shellPlugin: vi.fn() }))

/**
 * Its code is one above the built-in 6, so a check offers it.
 */
const publishedBuild = {
  versionName: '2.5',
  versionCode: 7,
  url: `${BASE}/app.apk`,
  releaseDate: '2026-12-01',
  releaseNotes: '',
}
/**
 * The manifest omits the last two fields, so the schema's fallbacks fill in 0 and `false`.
 */
const newerBuild: UpdateInfo = { ...publishedBuild, buildNumber: 0, forceUpdate: false }

beforeEach(() => {
  // A version code left over from a hand-over to the browser would hide the same build in a later
  // test.
  resetStoreForTests()
  // Brings back the real `fetchWithRetry`, which `check` replaces and the test of the pauses
  // needs.
  vi.restoreAllMocks()
  vi.stubGlobal('navigator', { onLine: true })
  for (const method of ['log', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => {})
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** Checks for an update while the manifests contain these bodies, in this order. */
async function check(...bodies: unknown[]) {
  // Works because `fetchLatest` calls the method through the `UpdateService` object. It counts one
  // request for each manifest, not for each attempt.
  const fetch = vi.spyOn(UpdateService, 'fetchWithRetry').mockImplementation(async () => {
    // Once the bodies are used up, a request fails as if the server were down.
    const body = bodies.shift()
    if (body === undefined) throw new Error('down')
    return typeof body === 'string' ? body : JSON.stringify(body)
  })
  const found = await UpdateService.checkUpdate()
  return { found, requestCount: fetch.mock.calls.length }
}

// The last number shows whether the second manifest was requested. An unusable first one leads to
// 2 requests, but a build that isn't newer ends the check after 1. A missing version code becomes
// `NaN`, and `NaN > 6` is false, so it counts as not newer.
test.each([
  ['a newer build', [{ latest: publishedBuild }], newerBuild, 1],
  [
    'a newer build with its code as text and a relative URL',
    [{ latest: { ...publishedBuild, versionCode: '7', url: '/app.apk' } }],
    newerBuild,
    1,
  ],
  [
    'a newer build in the second manifest if the first is not JSON',
    ['<html>', { latest: publishedBuild }],
    newerBuild,
    2,
  ],
  ['a newer build in the second manifest if the first is empty', [{}, { latest: publishedBuild }], newerBuild, 2],
  ['no build without HTTPS', [{ latest: { ...publishedBuild, url: 'http://updates.example/app.apk' } }], undefined, 2],
  ['no build without a version code', [{ latest: { versionName: '9' } }], undefined, 1],
  ['no older build', [{ latest: { ...publishedBuild, versionCode: 5 } }], undefined, 1],
  ['no build if all requests fail', [], undefined, 2],
])('finds %s', async (_, bodies, found, requestCount) => {
  expect(await check(...bodies)).toEqual({ found, requestCount })
  // Finding a build stores nothing; `performUpdate` records it later.
  expect(storedKeys()).toEqual([])
})

test("shows the server's name for this build until another build is installed", async () => {
  // Code 6 equals the built-in one, so the check offers nothing but saves the published name.
  await check({ latest: { ...publishedBuild, versionName: '2.4.1', versionCode: 6 } })
  expect(getAppVersionName()).toBe('2.4.1')
  // The saved name 2.4.1 is still there, but now belongs to code 7, so the built-in name is shown.
  await writeText('solvane_last_installed_version_v1', '7')
  expect(getAppVersionName()).toBe('2.4')
})

test('sends no request while offline', async () => {
  vi.stubGlobal('navigator', { onLine: false })
  expect(await check({ latest: publishedBuild })).toEqual({ found: undefined, requestCount: 0 })
})

test('tries native HTTP, `XMLHttpRequest` and `fetch`, with pauses of one second', async () => {
  vi.useFakeTimers()
  // Node has no `XMLHttpRequest`, so the second attempt also fails.
  vi.mocked(nativeRequest).mockResolvedValue({ status: 502, text: '' })
  const fetch = vi.fn(async () => new Response('{"latest":{}}'))
  vi.stubGlobal('fetch', fetch)
  // Not awaited yet, as the pauses end only when the fake clock is advanced below.
  const body = UpdateService.fetchWithRetry('https://updates.example/update.json')
  // The pauses after the first two failures end at 1000 and 2000 ms, so `fetch` is still due 1 ms
  // later.
  await vi.advanceTimersByTimeAsync(1999)
  expect(fetch).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(await body).toBe('{"latest":{}}')
})

test('offers a build again if the installer received it, as the user may have cancelled', async () => {
  const installUpdate = vi.fn(async () => {})
  vi.mocked(shellPlugin).mockReturnValue({ installUpdate })
  expect(await UpdateService.performUpdate(newerBuild)).toBe('installer')
  expect(installUpdate).toHaveBeenCalledWith({ url: newerBuild.url })
  // Code 7 is recorded by now, but with a plugin present the check doesn't compare it.
  expect((await check({ latest: publishedBuild })).found).toEqual(newerBuild)
})

test('does not offer a build again if the browser received it, but offers the next one', async () => {
  vi.mocked(shellPlugin).mockReturnValue(undefined)
  const open = vi.fn()
  vi.stubGlobal('window', { open })
  expect(await UpdateService.performUpdate(newerBuild)).toBe('browser')
  expect(open).toHaveBeenCalledWith(newerBuild.url, '_blank', 'noopener')
  // The recorded 7 equals the published code, while 8 in the next check differs from it.
  expect((await check({ latest: publishedBuild })).found).toBeUndefined()
  expect((await check({ latest: { ...publishedBuild, versionCode: 8 } })).found).toBeDefined()
})

test('does not record a build as handed over if the installer fails or its URL is not HTTPS', async () => {
  vi.mocked(shellPlugin).mockReturnValue({ installUpdate: async () => Promise.reject(new Error('签名不符')) })
  await expect(UpdateService.performUpdate(newerBuild)).rejects.toThrow('签名不符')
  await expect(UpdateService.performUpdate({ ...newerBuild, url: 'http://updates.example/app.apk' })).rejects.toThrow()
  // The first call recorded the code and removed it when the installer failed; the second threw
  // before recording anything.
  expect(readText('solvane_update_ignore_version_v1')).toBeUndefined()
})
