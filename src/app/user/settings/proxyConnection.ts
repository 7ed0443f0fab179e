import { isNativeShell, nativeRequest } from '@/platform/shell'
import { aiService } from '@/services/ai/aiService'
import type { ProxyConfig } from '@/services/ai/proxyConfig'

/**
 * Tests the current connection: any HTTP response from the endpoint of the selected model is a success. Always fails
 * for a custom proxy, because the app doesn't use its settings.
 */
export async function testProxy({ type }: ProxyConfig): Promise<boolean> {
  const url = aiService.getCurrentModel().ServiceEndPoint
  if (type !== 'system' || !url) return false
  try {
    if (isNativeShell()) await nativeRequest({ url })
    // The page can't read this response, but receiving it is enough.
    else await fetch(url, { mode: 'no-cors' })
    return true
  } catch {
    return false
  }
}
