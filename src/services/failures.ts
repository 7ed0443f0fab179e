/**
 * Turns exceptions into messages for the user. Throughout the application, an error with a Chinese message is meant for
 * the user, and shown as it is; messages for developers are in English.
 */

import { AIRequestError, IncompleteAnswerError, MissingApiKeyError, ModelTimeoutError } from './ai/requests'

/** By the `code` of a `GeolocationPositionError`. */
const POSITION_FAILURES: Readonly<Record<number, string>> = {
  1: '没有定位权限，请在手机设置中允许定位。',
  2: '暂时无法确定位置，请稍后再试。',
  3: '定位超时，请到开阔处再试。',
}

const MENTIONS_KEY = /api[ _-]?key|invalid[ _-]?(?:token|authentication)|unauthori[sz]ed/i
const MENTIONS_QUOTA = /quota|billing|balance|credit|欠费|余额|额度/i
const CHINESE = /\p{Script=Han}/u

/** Whether the API key is missing or rejected, so that the user has to correct it in the settings. */
export function isApiKeyError(error: unknown): boolean {
  if (error instanceof AIRequestError) {
    const { status, detail } = error
    if (status === 403) return !MENTIONS_QUOTA.test(detail)
    return status === 401 || (status === 400 && MENTIONS_KEY.test(detail))
  }
  return error instanceof MissingApiKeyError
}

/** Returns a sentence for the user; `fallback` if the reason is unknown or only makes sense to developers. */
export function describeFailure(error: unknown, fallback = '没有成功，请稍后再试。'): string {
  if (error instanceof AIRequestError) return describeRequestError(error, fallback)
  if (error instanceof IncompleteAnswerError && error.text) return '回答没有说完，可以再试一次。'
  if (error instanceof ModelTimeoutError) return 'AI 一直没有回应，请稍后再试。'
  if (isPositionError(error)) return POSITION_FAILURES[error.code] ?? fallback
  const { name, message } = error instanceof Error ? error : { name: '', message: '' }
  if (CHINESE.test(message)) return message
  if (name === 'QuotaExceededError') return '存储空间已满。'
  if (name === 'SyntaxError') return '内容不完整，或者不是 JSON。'
  if (isConnectionError(error)) {
    return globalThis.navigator?.onLine === false ? '没有网络连接，请联网后再试。' : '连接不上服务，请检查网络。'
  }
  return fallback
}

function describeRequestError(error: AIRequestError, fallback: string): string {
  const { status, detail } = error
  if (isApiKeyError(error)) return 'API Key 不正确或已失效，请在系统设置中检查。'
  // The detail of a 404 repeats the model's name or the URL, which may contain such a word.
  if (status === 402 || (status !== 404 && MENTIONS_QUOTA.test(detail)))
    return 'AI 服务的额度已用完，请充值或换一个模型。'
  if (status === 429) return '问得太频繁了，请稍等片刻再试。'
  if (status === 404) return '找不到这个模型，请在系统设置中检查接口地址和模型名称。'
  return status >= 500 ? 'AI 服务暂时出了故障，请稍后再试。' : fallback
}

const isPositionError = (error: unknown): error is GeolocationPositionError =>
  typeof GeolocationPositionError === 'function' && error instanceof GeolocationPositionError

/** `fetch` throws a `TypeError` for a failed connection, and each browser words its message differently. */
const isConnectionError = (error: unknown) =>
  error instanceof TypeError && /fetch|load failed|network|terminated/i.test(error.message)
