import { string } from 'valibot'
import { storedSecret } from '@/platform/secretStore'
import { isNativeShell, nativeRequest } from '@/platform/shell'
import { isRecord, parseJsonOrThrow } from '@/platform/storedValue'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { parseVendorGames, type VendorGame } from './vendorGames'
import type { Vendor } from './vendors'

/** Asks the statistics service for a publisher's games, on one way after the other. */

const LIMIT_MS = 20_000

/** Where a developer's games are listed; the name follows. */
export const getStatsPattern = () => `${SERVICE_URLS.steamSpy}/api.php?request=developer&dev=`

export const buildVendorStatsUrl = ({ steamSpyDevName }: Vendor) =>
  getStatsPattern() + encodeURIComponent(steamSpyDevName)

// --- cookies ------------------------------------------------------------------------------------------------------

/** The person's own cookies for the statistics service: a cookie file in the Netscape format. */
export const vendorCookies = storedSecret('VENDOR_COOKIE_TEXT', string(), () => '')

/** Marks a cookie that pages can't read, such as that of a login. Any other line with a "#" is a comment. */
const HIDDEN_FROM_PAGES = /^#HttpOnly_/

/** The cookies of a domain, and of those below it, as a request takes them. */
export function buildCookieHeader(cookieFile: string, domain: string): string {
  const cookies = new Map<string, string>()
  for (const line of cookieFile.split('\n').map((text) => text.trim().replace(HIDDEN_FROM_PAGES, ''))) {
    const [site = '', , , , , name, ...value] = line.split('\t')
    const host = site.replace(/^\./, '').toLowerCase()
    const isWanted = host === domain || host.endsWith(`.${domain}`)
    if (!line.startsWith('#') && isWanted && name && value.length > 0) cookies.set(name, value.join('\t'))
  }
  return [...cookies].map(([name, value]) => `${name}=${value}`).join('; ')
}

/** The headers with the person's cookies; nothing where there are none, or the way there is open to others. */
export function getCookieHeaders(): Record<string, string> | undefined {
  if (!isNativeShell() || !SERVICE_URLS.steamSpy.startsWith('https:')) return undefined
  const { hostname, origin } = new URL(SERVICE_URLS.steamSpy)
  const cookies = buildCookieHeader(vendorCookies.read(), hostname)
  if (!cookies) return undefined
  return { Accept: 'application/json,text/plain,*/*', Referer: `${origin}/`, Origin: origin, Cookie: cookies }
}

// --- requests -----------------------------------------------------------------------------------------------------

export async function fetchText(url: string, limit = LIMIT_MS, headers: Record<string, string> = {}): Promise<string> {
  if (isNativeShell()) {
    const { status, text } = await nativeRequest({ url, headers, limit })
    if (status < 200 || status > 299) throw new Error(`HTTP ${status}`)
    return text
  }
  const { Cookie: _, ...others } = headers
  const response = await fetch(url, { headers: others, signal: AbortSignal.timeout(limit) })
  if (!response.ok) throw new Error(`HTTP ${response.status}`)
  return response.text()
}

type Route = { fetch: () => Promise<string>; usesCookies?: boolean }

/** The ways to the statistics; a relay without an address is none. */
function listRoutes(vendor: Vendor): Route[] {
  const { firstRelay, secondRelay } = SERVICE_URLS
  const url = buildVendorStatsUrl(vendor)
  const target = encodeURIComponent(url)
  const cookieHeaders = getCookieHeaders()
  const routes: (Route | '' | undefined)[] = [
    cookieHeaders && { fetch: () => fetchText(url, LIMIT_MS, cookieHeaders), usesCookies: true },
    { fetch: () => fetchText(url) },
    firstRelay && { fetch: () => fetchText(`${firstRelay}/raw?url=${target}`) },
    firstRelay && { fetch: async () => unwrap(await fetchText(`${firstRelay}/get?url=${target}`)) },
    secondRelay && { fetch: () => fetchText(`${secondRelay}/?${target}`) },
  ]
  return routes.filter((route) => !!route)
}

/** The first relay can also wrap what it was told in an answer of its own. */
function unwrap(text: string): string {
  const answer = parseJsonOrThrow(text)
  return isRecord(answer) && typeof answer.contents === 'string' ? answer.contents : '{}'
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
