import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { ask, askAndParse, askForText, askListening, isStandIn, parseJsonObject, retryOn429, standIn } from './answers'

const answer = vi.spyOn(aiService, 'generateContent')

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => vi.useRealTimers())

test.each([
  ['好的：{"a":{"b":1}} 以上', { a: { b: 1 } }],
  ['{"a":1} {"b":2}', null],
  ['}{', null],
  ['没有数据', null],
  ['{"a":[1,],\n"b":"早睡\n早起",\n}', { a: [1], b: '早睡\n早起' }],
])('parses the JSON object in %j, or returns null', (text, object) => {
  expect(parseJsonObject(text)).toEqual(object)
})

test('isStandIn distinguishes stand-ins from AI answers', async () => {
  const texts = { empty: standIn('静心体悟。'), failed: standIn('稍后再试。') }
  const question = { prompt: '问', label: 'Test:' }
  answer.mockResolvedValueOnce(' \n').mockRejectedValueOnce(new Error('offline')).mockResolvedValueOnce(' 大吉 ')
  const shown = [
    await askForText(question, texts),
    await askForText(question, texts),
    await askForText(question, texts),
  ]
  expect(shown).toEqual(['静心体悟。', '稍后再试。', '大吉'])
  expect(shown.map(isStandIn)).toEqual([true, true, false])
})

test('askAndParse resolves to null if the answer contains no JSON, or the request fails', async () => {
  const question = { prompt: '问', label: 'Test:' }
  answer.mockResolvedValueOnce('').mockRejectedValueOnce(new Error('offline'))
  expect(await askAndParse(question, parseJsonObject)).toBeNull()
  expect(await askAndParse(question, parseJsonObject)).toBeNull()
})

test('logs a warning if a prompt function awaits anything before it sends its request', async () => {
  const warn = vi.mocked(console.warn).mockClear()
  answer.mockResolvedValue('吉')
  const question = { prompt: '问', label: 'Test:' }
  await askListening({}, () => ask(question))
  expect(warn).not.toHaveBeenCalled()
  await askListening({}, async () => {
    await Promise.resolve()
    return ask(question)
  })
  expect(warn).toHaveBeenCalledOnce()
})

test('retries a rate-limited request after 2, 4 and 8 seconds, then rejects', async () => {
  vi.useFakeTimers()
  const request = vi.fn(() => Promise.reject(Object.assign(new Error('too many requests'), { status: 429 })))
  const outcome = expect(retryOn429(request)).rejects.toThrow('too many requests')
  for (const [retries, delayMs] of [2000, 4000, 8000].entries()) {
    await vi.advanceTimersByTimeAsync(delayMs - 1)
    expect(request).toHaveBeenCalledTimes(1 + retries)
    await vi.advanceTimersByTimeAsync(1)
    expect(request).toHaveBeenCalledTimes(2 + retries)
  }
  await outcome
})

test('does not retry a request that fails for another reason', async () => {
  const request = vi.fn(() => Promise.reject(new Error('status 500')))
  await expect(retryOn429(request)).rejects.toThrow('500')
  expect(request).toHaveBeenCalledOnce()
})
