/** Finds the URL of the SSH gateway, which only browsers need. Users can also enter it. */

import { readText, writeText } from '@/platform/keyValueStore'
import { isNativeShell } from '@/platform/shell'
import { observable } from '@/utils/observable'

export const SSH_GATEWAY_URL_KEY = 'solvane_ssh_gateway_url'

/** `creating`: the search is running. */
export type GatewayStatus = 'idle' | 'creating' | 'ready' | 'error'
type Gateway = { status: GatewayStatus; url: string; error?: string }

const SSH_GATEWAY_ENDPOINTS: readonly string[] = [
  import.meta.env.VITE_SSH_GATEWAY_ENDPOINT ?? '',
  'http://127.0.0.1:3001/api/ssh-gateway',
  '/api/ssh-gateway',
].filter(Boolean)

const ENDPOINT_TIMEOUT_MS = 10_000
/** Up to this length, any text except HTML counts as a URL, even without `ws://`. */
const LONGEST_ADDRESS = 200

/** The gateway search of one terminal screen. Only the URL is saved. */
export function openGatewaySearch() {
  const known = readText(SSH_GATEWAY_URL_KEY) ?? ''
  const state = observable<Gateway>({ status: known ? 'ready' : 'idle', url: known })
  let search: Promise<string> | undefined

  const setGatewayUrl = (url: string) => {
    state.change(() => ({ status: 'ready', url }))
    void writeText(SSH_GATEWAY_URL_KEY, url)
  }
  /** `false` if the user has entered a URL during the search, which must not be overwritten. */
  const isStillSearching = () => state.read().status === 'creating'

  const searchEndpoints = async (): Promise<string> => {
    state.change(({ url }) => ({ status: 'creating', url }))
    for (const endpoint of SSH_GATEWAY_ENDPOINTS) {
      console.log('Trying SSH gateway at:', endpoint)
      try {
        const url = await requestGatewayUrl(endpoint)
        if (isStillSearching()) setGatewayUrl(url)
        return state.read().url
      } catch (error) {
        console.log(`Gateway connection failed for ${endpoint}:`, error)
      }
    }
    if (!isStillSearching()) return state.read().url
    state.change(({ url }) => ({ status: 'error', url, error: '请启动本地网关: npm run ssh-gateway' }))
    return ''
  }

  return {
    read: state.read,
    subscribe: state.subscribe,
    setGatewayUrl,
    /**
     * Resolves to the URL, or to an empty string if none is found. Searches only if no URL is known, or with `force`.
     * Concurrent calls share one search.
     */
    async ensureGatewayUrl(force = false): Promise<string> {
      if (isNativeShell()) return ''
      const isUrlReady = !search && !force && Boolean(state.read().url)
      if (isUrlReady) return state.read().url
      search ??= searchEndpoints().finally(() => {
        search = undefined
      })
      return search
    },
  }
}

export type GatewaySearch = ReturnType<typeof openGatewaySearch>

async function requestGatewayUrl(endpoint: string): Promise<string> {
  const response = await fetch(endpoint, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ source: 'solvane', createdAt: new Date().toISOString() }),
    signal: AbortSignal.timeout(ENDPOINT_TIMEOUT_MS),
  })
  const type = response.headers.get('content-type') ?? ''
  if (!response.ok)
    throw new Error(
      type.includes('text/html') ? 'Endpoint returned HTML instead of JSON/Text' : `网关响应失败 (${response.status})`,
    )
  // Gateways return JSON, or only the URL.
  const url = type.includes('application/json')
    ? readJsonReply(await response.json())
    : readTextReply(await response.text())
  if (!url) throw new Error('网关返回地址为空')
  return url
}

function readJsonReply(reply: unknown): string {
  const { wsUrl, url, gatewayUrl } = (reply ?? {}) as Record<string, unknown>
  const address = wsUrl || url || gatewayUrl
  return typeof address === 'string' ? address : ''
}

function readTextReply(reply: string): string {
  const text = reply.trim()
  if (/^wss?:\/\//.test(text)) return text
  if (text.includes('<!DOCTYPE html>') || text.includes('<html'))
    throw new Error('Received HTML content instead of Gateway URL')
  if (text.length > LONGEST_ADDRESS) throw new Error('Response too long')
  return text
}

/** The address to show on the screen: without user name and password. */
export const describeGateway = (address: string) => address.replace(/\/\/[^/?#]*@/, '//')

/** IPv4 and IPv6 addresses of this device and of local networks. */
const LOCAL_ADDRESS =
  /^(127|10|192\.168|169\.254|172\.(1[6-9]|2\d|3[01]))(\.\d+){1,3}$|^\[(::1|fe[89ab][\da-f]:.*|f[cd][\da-f]{2}:.*)\]$/

/** Whether a login would be sent unencrypted beyond the local network. */
export function isInsecureGateway(address: string): boolean {
  if (!URL.canParse(address)) return false
  const { protocol, hostname } = new URL(address)
  if (protocol !== 'ws:') return false
  // Such as `nas.local` and `nas`. IPv6 addresses have no dots, either, but begin with a bracket.
  const isLocalName = hostname.endsWith('.local') || (!hostname.includes('.') && !hostname.startsWith('['))
  return !isLocalName && !LOCAL_ADDRESS.test(hostname)
}
