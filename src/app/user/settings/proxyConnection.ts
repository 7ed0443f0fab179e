import { isNativeShell, nativeRequest } from '@/platform/shell'
import { aiService } from '@/services/ai/aiService'

/** Tests the phone's connection and proxy: any HTTP response from the endpoint of the selected AI model is a success. */
export async function testSystemConnection(): Promise<boolean> {
  const url = aiService.getCurrentModel().ServiceEndPoint
  if (!url) return false
  try {
    if (isNativeShell()) await nativeRequest({ url })
    // The page can't read this response, but receiving it is enough.
    else await fetch(url, { mode: 'no-cors' })
    return true
  } catch {
    return false
  }
}
