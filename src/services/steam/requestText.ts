import { nativeRequest } from '@/platform/shell'

type TextRequest = {
  url: string
  headers?: Record<string, string>
  timeoutMs: number
  /** Through the native shell, where CORS doesn't apply, instead of the page. */
  byShell: boolean
}

/** Fetches a text. If the server replies with an HTTP error, rejects with what `toError` returns for its status. */
export async function requestText(
  { url, headers, timeoutMs, byShell }: TextRequest,
  toError: (status: number) => Error,
): Promise<string> {
  if (byShell) {
    const { status, text } = await nativeRequest({ url, headers, timeoutMs })
    if (status < 200 || status > 299) throw toError(status)
    return text
  }
  const response = await fetch(url, { headers, signal: AbortSignal.timeout(timeoutMs) })
  if (!response.ok) throw toError(response.status)
  return response.text()
}
