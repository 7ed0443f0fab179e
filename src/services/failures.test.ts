import { expect, test } from 'vitest'
import { AIRequestError, IncompleteAnswerError, MissingApiKeyError } from './ai/requests'
import { describeFailure, isApiKeyError } from './failures'

const requestError = (status: number, detail = '') =>
  new AIRequestError('AI Request failed with status ', status, detail)

test.each<[string, unknown, string, boolean?]>([
  ['a wrong key', requestError(401), 'API Key', true],
  ['a wrong key reported by Gemini', requestError(400, '{"reason":"API_KEY_INVALID"}'), 'API Key', true],
  ['a missing key', new MissingApiKeyError('请先在设置里填写 Kimi 的 API Key'), '请先在设置里填写', true],
  ['a used-up quota', requestError(429, '{"code":"insufficient_quota"}'), '额度'],
  ['too many requests', requestError(429), '频繁'],
  ['an overloaded server', requestError(503, 'insufficient_system_resource'), '故障'],
  ['no connection', new TypeError('Failed to fetch'), '网络'],
  ['an incomplete answer', new IncompleteAnswerError('冬', 'length'), '没有说完'],
  ['an answer without text', new IncompleteAnswerError('', 'error'), '请稍后再试'],
  ['a full disk', new DOMException('', 'QuotaExceededError'), '存储空间已满'],
  ['a message for developers', new Error('x is undefined'), '请稍后再试'],
])('describes %s to the user', (_name, failure, words, concernsKey = false) => {
  expect(describeFailure(failure)).toContain(words)
  expect(isApiKeyError(failure)).toBe(concernsKey)
})
