import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { askAndParse, askForText, isStandIn, parseJsonObject, retryOn429, standIn } from './answers'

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

test('askAndParse resolves to null if the answer contains no JSON', async () => {
  answer.mockResolvedValueOnce('')
  expect(await askAndParse({ prompt: '问', label: 'Test:' }, parseJsonObject)).toBeNull()
})

test('retries only rate-limited requests, and doubles the delay each time', async () => {
  vi.useFakeTimers()
  const limited = vi.fn(() => Promise.reject(Object.assign(new Error('too many requests'), { status: 429 })))
  const outcome = expect(retryOn429(limited)).rejects.toThrow('too many requests')
  await vi.advanceTimersByTimeAsync(13_999)
  expect(limited).toHaveBeenCalledTimes(3)
  await vi.advanceTimersByTimeAsync(1)
  await outcome
  expect(limited).toHaveBeenCalledTimes(4)

  const broken = vi.fn(() => Promise.reject(new Error('status 500')))
  await expect(retryOn429(broken)).rejects.toThrow('500')
  expect(broken).toHaveBeenCalledOnce()
})
