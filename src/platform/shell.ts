import { Capacitor, CapacitorHttp, registerPlugin } from '@capacitor/core'

/** Whether the application runs inside the native shell rather than in a browser. */
export const isNativeShell = () => Capacitor.isNativePlatform()

/** "android", "ios", or "web" in a browser. */
export const getPlatform = () => Capacitor.getPlatform()

export const isAndroidShell = () => getPlatform() === 'android'

/** Returns a Capacitor plugin by name; `undefined` in a browser or if it is missing. */
export function shellPlugin<Plugin extends object>(name: string): Plugin | undefined {
  return isNativeShell() && Capacitor.isPluginAvailable(name) ? registerOnce(name) : undefined
}

const registered = new Map<string, unknown>()

function registerOnce<Plugin>(name: string): Plugin {
  if (!registered.has(name)) registered.set(name, registerPlugin(name))
  return registered.get(name) as Plugin
}

export type NativeRequest = {
  url: string
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  data?: unknown
  /** Timeout for the whole response, in milliseconds. */
  timeoutMs?: number
}

/** Sends a request through the native shell, where CORS doesn't apply. */
export async function nativeRequest({ timeoutMs = 20_000, ...request }: NativeRequest) {
  const timeouts = { connectTimeout: timeoutMs, readTimeout: timeoutMs }
  const response = CapacitorHttp.request({ method: 'GET', responseType: 'text', ...timeouts, ...request })
  const { status, data } = await withTimeout(response, timeoutMs)
  return { status, text: toText(data) }
}

/** The shell returns JSON already parsed. */
const toText = (data: unknown) => (typeof data === 'string' ? data : (JSON.stringify(data) ?? ''))

/** The shell's own read timeout restarts with each chunk. */
function withTimeout<T>(response: Promise<T>, timeoutMs: number): Promise<T> {
  let timer: ReturnType<typeof setTimeout>
  const timedOut = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(`Request timeout (${timeoutMs / 1000}s)`)), timeoutMs)
  })
  return Promise.race([response, timedOut]).finally(() => clearTimeout(timer))
}
