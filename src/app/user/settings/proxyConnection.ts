import { isNativeShell, nativeRequest } from '@/platform/shell'
import { aiService } from '@/services/ai/aiService'
import type { ProxyConfig } from '@/services/ai/proxyConfig'

/**
 * Tries the connection as it is now: any HTTP answer of the current model's endpoint will do. Nothing applies the
 * custom fields, so there is no connection through them that could succeed.
 */
export async function testProxy({ type }: ProxyConfig): Promise<boolean> {
  const url = aiService.getCurrentModel().ServiceEndPoint
  if (type !== 'system' || !url) return false
  try {
    if (isNativeShell()) await nativeRequest({ url })
    // The answer itself stays closed to the page, but there is one.
    else await fetch(url, { mode: 'no-cors' })
    return true
  } catch {
    return false
  }
}
