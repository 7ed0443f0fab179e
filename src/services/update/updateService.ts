/** Checks for a newer build, and passes its package to the shell's installer or to the browser. */

import {
  boolean,
  fallback,
  type InferOutput,
  number,
  object,
  pipe,
  safeParse,
  string,
  transform,
  union,
  unknown,
} from 'valibot'
import { readText, removeText, writeText } from '@/platform/keyValueStore'
import { isNativeShell, nativeRequest, shellPlugin } from '@/platform/shell'
import { parseJson } from '@/platform/storedValue'
import { wait } from '@/utils/wait'
import { SERVICE_URLS } from '../serviceUrls'
import { getAppVersionCode, saveInstalledVersion } from './version'

const VersionName = fallback(pipe(union([string(), number()]), transform(String)), '')
const ManifestSchema = object({
  latest: object({
    versionName: VersionName,
    versionCode: fallback(pipe(unknown(), transform(Number)), Number.NaN),
    buildNumber: fallback(number(), 0),
    url: fallback(string(), ''),
    releaseDate: fallback(string(), ''),
    releaseNotes: fallback(string(), ''),
    forceUpdate: fallback(boolean(), false),
  }),
})
export type UpdateInfo = InferOutput<typeof ManifestSchema>['latest']

export type DownloadProgress = {
  downloaded: number
  /** In bytes; 0 or less until the size is known. */
  total: number
  status: number
}
/** The `status` of a finished download, as in Android's download manager. */
export const DOWNLOAD_FINISHED = 8

interface UpdatePlugin {
  installUpdate(options: { url: string }): Promise<unknown>
  addListener(event: 'downloadProgress', listener: (progress: DownloadProgress) => void): Promise<{ remove(): unknown }>
  removeAllListeners(): Promise<void>
}
const getPlugin = () => shellPlugin<UpdatePlugin>('UpdatePlugin')

const MANIFESTS = ['update.json', 'update-backup.json']
/**
 * The version code whose package was last passed to the installer or the browser, unless that failed. Browsers offer no
 * package twice; the shell does, as the user may have cancelled the installer.
 */
const HANDED_OVER_VERSION = 'solvane_update_ignore_version_v1'
const ACCEPT = 'application/json, text/plain, */*'
const TIMEOUT_MS = 20_000
const RETRY_DELAY_MS = 1000

const log = (message: string, ...details: unknown[]) => console.log(`[Update] ${message}`, ...details)
const getMessage = (error: unknown) => (error instanceof Error ? error.message : String(error))
const isSuccess = (status: number) => status >= 200 && status < 300
const isSecure = (address: string) => address.startsWith('https://')

export const UpdateService = {
  isNetworkAvailable: () => navigator.onLine,

  /** Uses `XMLHttpRequest`, so that each attempt of `fetchWithRetry` is made in a different way. */
  fetchWithTimeout: (url: string) =>
    new Promise<string>((resolve, reject) => {
      log('XHR: Starting request to', url)
      const fail = (message: string) => reject(new Error(message))
      try {
        const request = new XMLHttpRequest()
        request.open('GET', url)
        request.timeout = TIMEOUT_MS
        request.setRequestHeader('Accept', ACCEPT)
        request.onload = () => {
          const { status, statusText, responseText } = request
          if (isSuccess(status)) resolve(responseText)
          else if (status === 0) fail('HTTP 0: Request blocked - possible CORS or SSL issue')
          else fail(`HTTP ${status}: ${statusText || 'Unknown error'}`)
        }
        request.onerror = () => fail('Network error - check internet connection and CORS policy')
        request.ontimeout = () => fail(`Request timeout (${TIMEOUT_MS / 1000}s)`)
        request.send()
      } catch {
        fail('Failed to open XHR connection')
      }
    }),

  /** Has no timeout, so it also succeeds on very slow networks. */
  async fetchWithoutCache(url: string): Promise<string> {
    log('Fetch: Trying fetch API...')
    try {
      // `no-store` makes the browser send `Cache-Control: no-cache`. Setting it here would need a CORS preflight.
      const response = await fetch(url, { cache: 'no-store', headers: { Accept: ACCEPT } })
      if (!response.ok) throw new Error(`HTTP ${response.status}: ${response.statusText}`)
      return await response.text()
    } catch (error) {
      log('Fetch failed:', getMessage(error))
      throw error
    }
  },

  async fetchWithNativeHttp(url: string): Promise<string> {
    log('Trying native HTTP...')
    try {
      const { status, text } = await nativeRequest({ url, headers: { Accept: ACCEPT } })
      if (!isSuccess(status)) throw new Error(`HTTP ${status}`)
      return text
    } catch (error) {
      log('CapacitorHttp failed:', getMessage(error))
      throw error
    }
  },

  /** Tries by the native shell, then with a timeout, then without one. Rejects with the last error. */
  async fetchWithRetry(url: string): Promise<string> {
    const { fetchWithNativeHttp, fetchWithTimeout, fetchWithoutCache } = UpdateService
    const attempts = [...(isNativeShell() ? [fetchWithNativeHttp] : []), fetchWithTimeout, fetchWithoutCache]
    let failure: unknown = new Error('All fetch attempts failed')
    for (const [index, attempt] of attempts.entries()) {
      if (index > 0) await wait(RETRY_DELAY_MS)
      try {
        return await attempt(url)
      } catch (error) {
        failure = error
      }
    }
    throw failure
  },

  /**
   * Resolves to the published build if it is newer than this one. If it is the same, saves its published name. The
   * second manifest is a fallback for the first.
   */
  async checkUpdate(): Promise<UpdateInfo | undefined> {
    if (!SERVICE_URLS.updates) return undefined
    if (!UpdateService.isNetworkAvailable()) {
      log('Update check skipped: Network is offline')
      return undefined
    }
    const local = getAppVersionCode()
    for (const manifest of MANIFESTS) {
      const source = `${SERVICE_URLS.updates}/artifacts/download/apks/${manifest}`
      const latest = await fetchLatest(source)
      if (!latest) continue
      const { versionCode, versionName } = latest
      const versions = `(Remote: ${versionCode}, Local: ${local})`
      // Negated, as an invalid version code is `NaN`.
      if (!(versionCode > local)) {
        console.log('Update check: Current version is up to date', versions, 'source:', source)
        if (versionCode === local) saveInstalledVersion(versionCode, versionName)
        return undefined
      }
      if (!isSecure(latest.url)) {
        console.error('Check update failed (source:', source, ')', 'The package URL is not https:', latest.url)
        continue
      }
      // The browser has already received this package.
      if (!getPlugin() && readText(HANDED_OVER_VERSION) === String(versionCode)) return undefined
      log('Update available:', versionName, versions)
      return latest
    }
    return undefined
  },

  /** Resolves to where the package was sent. Whether it was installed shows only when the new build starts. */
  async performUpdate({ url, versionCode }: UpdateInfo): Promise<'installer' | 'browser'> {
    if (!isSecure(url)) throw new Error('安装包的地址不安全，没有下载。')
    const plugin = getPlugin()
    void writeText(HANDED_OVER_VERSION, String(versionCode))
    if (!plugin) {
      log('Web platform detected, opening URL directly:', url)
      window.open(url, '_blank', 'noopener')
      return 'browser'
    }
    try {
      await plugin.installUpdate({ url })
      return 'installer'
    } catch (error) {
      console.error('Perform update failed:', error)
      void removeText(HANDED_OVER_VERSION)
      throw error
    }
  },

  addProgressListener(listener: (progress: DownloadProgress) => void): { remove: () => void } {
    const handle = getPlugin()?.addListener('downloadProgress', listener)
    return { remove: () => void handle?.then((added) => added.remove()) }
  },

  removeAllListeners: () => void getPlugin()?.removeAllListeners(),
}

async function fetchLatest(source: string): Promise<UpdateInfo | undefined> {
  const address = `${source}?t=${Date.now()}`
  log('Checking update from:', address)
  let body: string
  try {
    body = await UpdateService.fetchWithRetry(address)
  } catch (error) {
    console.error('Check update failed (source:', source, ')', getMessage(error))
    return undefined
  }
  const manifest = parseJson(body)
  if (manifest === undefined) {
    console.error('Update check failed: Invalid JSON response', body.slice(0, 200), 'source:', source)
    return undefined
  }
  const { success, output } = safeParse(ManifestSchema, manifest)
  if (!success) {
    console.log('Update check: No update info in response', 'source:', source)
    return undefined
  }
  const { latest } = output
  return { ...latest, url: latest.url.startsWith('/') ? SERVICE_URLS.updates + latest.url : latest.url }
}
