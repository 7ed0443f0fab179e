import { Capacitor, CapacitorHttp, registerPlugin } from '@capacitor/core'

/** Whether the application runs inside the native shell rather than in a browser. */
export const isNativeShell = () => Capacitor.isNativePlatform()

export const isAndroidShell = () => Capacitor.getPlatform() === 'android'

/** A plugin of the shell by its name, or nothing where the shell, or the plugin, is absent. */
export function shellPlugin<Plugin extends object>(name: string): Plugin | undefined {
  return isNativeShell() && Capacitor.isPluginAvailable(name) ? plugins(name) : undefined
}

const registered = new Map<string, unknown>()

function plugins<Plugin>(name: string): Plugin {
  if (!registered.has(name)) registered.set(name, registerPlugin(name))
  return registered.get(name) as Plugin
}

export type NativeRequest = {
  url: string
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  data?: unknown
}

/** A request through the shell, free of the web view's cross-origin limits. */
export const nativeRequest = (request: NativeRequest): Promise<{ status: number; data: unknown }> =>
  CapacitorHttp.request({ method: 'GET', ...request })
