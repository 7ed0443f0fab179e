import { string } from 'valibot'
import { afterEach, expect, test, vi } from 'vitest'
import { writeText } from '@/platform/keyValueStore'
import { cachedAnswer } from './cachedValue'

afterEach(() => void vi.useRealTimers())

const MAX_AGE_MS = 360_000
const STAMP = { dateKey: '2024-05-05', age: 30, mbti: undefined }
const answerFor = (stamp: Parameters<typeof cachedAnswer>[2]) => cachedAnswer('advice', string(), stamp, MAX_AGE_MS)

test('returns a cached answer until a field of its input changes', () => {
  answerFor(STAMP).keep('早睡')
  expect(answerFor(STAMP).read()).toBe('早睡')
  for (const change of [{ dateKey: '2024-05-06' }, { age: 31 }, { mbti: 'INFJ' }, { age: undefined }])
    expect(answerFor({ ...STAMP, ...change }).read()).toBeUndefined()
})

test('returns a cached answer until it expires', () => {
  vi.useFakeTimers()
  answerFor(STAMP).keep('早睡')
  vi.advanceTimersByTime(MAX_AGE_MS - 1)
  expect(answerFor(STAMP).read()).toBe('早睡')
  vi.advanceTimersByTime(1)
  expect(answerFor(STAMP).read()).toBeUndefined()
})

test('ignores an invalid cached answer', () => {
  void writeText('advice', '{"cachedAt":')
  expect(answerFor({}).read()).toBeUndefined()
})
