/** Requests a publisher's games from the statistics service: directly, then through relays. */

import { string } from 'valibot'
import { storedSecret } from '@/platform/secretStore'
import { isNativeShell } from '@/platform/shell'
import { isRecord, parseJsonOrThrow } from '@/platform/storedValue'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { requestText } from '@/services/steam/requestText'
import { parseVendorGames, type VendorGame } from './vendorGames'
import type { Vendor } from './vendors'

const TIMEOUT_MS = 20_000

/** The URL of a developer's games, to which the name is appended. */
export const getStatsPattern = () => `${SERVICE_URLS.steamSpy}/api.php?request=developer&dev=`

export const buildVendorStatsUrl = ({ steamSpyDevName }: Vendor) =>
  getStatsPattern() + encodeURIComponent(steamSpyDevName)

// --- cookies ------------------------------------------------------------------------------------------------------

/** The user's cookies for the statistics service: a cookie file in the Netscape format. */
export const vendorCookies = storedSecret('VENDOR_COOKIE_TEXT', string(), () => '')

/** Prefix of cookies that scripts can't read, such as login cookies. All other lines with "#" are comments. */
const HTTP_ONLY_PREFIX = /^#HttpOnly_/

/** Builds the `Cookie` header from the cookies of a domain and its subdomains. */
export function buildCookieHeader(cookieFile: string, domain: string): string {
  const cookies = new Map<string, string>()
  for (const line of cookieFile.split('\n').map((text) => text.trim().replace(HTTP_ONLY_PREFIX, ''))) {
    // The columns: domain, subdomains, path, secure, expiry, name, value. A value may contain tabs.
    const [site = '', , , , , name, ...value] = line.split('\t')
    const host = site.replace(/^\./, '').toLowerCase()
    const isInDomain = host === domain || host.endsWith(`.${domain}`)
    const isCookie = !line.startsWith('#') && isInDomain
    if (isCookie && name && value.length > 0) cookies.set(name, value.join('\t'))
  }
  return [...cookies].map(([name, value]) => `${name}=${value}`).join('; ')
}

/** Headers with the user's cookies; `undefined` if there are none, in browsers, and over unencrypted HTTP. */
export function getCookieHeaders(): Record<string, string> | undefined {
  if (!isNativeShell() || !SERVICE_URLS.steamSpy.startsWith('https:')) return undefined
  const { hostname, origin } = new URL(SERVICE_URLS.steamSpy)
  const cookies = buildCookieHeader(vendorCookies.read(), hostname)
  if (!cookies) return undefined
  return { Accept: 'application/json,text/plain,*/*', Referer: `${origin}/`, Origin: origin, Cookie: cookies }
}

// --- requests -----------------------------------------------------------------------------------------------------

export const fetchText = (url: string, timeoutMs = TIMEOUT_MS, headers: Record<string, string> = {}) =>
  requestText({ url, headers, timeoutMs, byShell: isNativeShell() }, (status) => new Error(`HTTP ${status}`))

type Route = { fetch: () => Promise<string>; usesCookies?: boolean }

/** The routes to the statistics service, in the order in which they are tried. Omits relays without a URL. */
function listRoutes(vendor: Vendor): Route[] {
  const { firstRelay, secondRelay } = SERVICE_URLS
  const url = buildVendorStatsUrl(vendor)
  const target = encodeURIComponent(url)
  const cookieHeaders = getCookieHeaders()
  const routes: (Route | '' | undefined)[] = [
    cookieHeaders && { fetch: () => fetchText(url, TIMEOUT_MS, cookieHeaders), usesCookies: true },
    { fetch: () => fetchText(url) },
    firstRelay && { fetch: () => fetchText(`${firstRelay}/raw?url=${target}`) },
    firstRelay && { fetch: async () => unwrap(await fetchText(`${firstRelay}/get?url=${target}`)) },
    secondRelay && { fetch: () => fetchText(`${secondRelay}/?${target}`) },
  ]
  return routes.filter((route) => !!route)
}

/** The route `/get` of the first relay wraps the response in JSON. */
function unwrap(text: string): string {
  const response = parseJsonOrThrow(text)
  return isRecord(response) && typeof response.contents === 'string' ? response.contents : '{}'
}

export async function fetchVendorGames(vendor: Vendor): Promise<{ games: VendorGame[]; usedCookies: boolean }> {
  let failure: unknown
  for (const [index, { fetch, usesCookies = false }] of listRoutes(vendor).entries()) {
    try {
      return { games: parseVendorGames(await fetch()), usedCookies: usesCookies }
    } catch (error) {
      console.warn(`Attempt ${index + 1} failed:`, error)
      failure = error
    }
  }
  if (failure instanceof Error && failure.message) throw failure
  throw new Error('SteamSpy 请求失败，所有代理方法均失败')
}
