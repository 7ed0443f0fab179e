import { string } from 'valibot'
import { afterEach, expect, test, vi } from 'vitest'
import { writeText } from '@/platform/keyValueStore'
import { cachedAnswer } from './cachedValue'

afterEach(() => void vi.useRealTimers())

test('returns a cached answer until its input changes or it expires', () => {
  vi.useFakeTimers()
  const answerFor = (stamp: Parameters<typeof cachedAnswer>[2]) => cachedAnswer('advice', string(), stamp, 360_000)
  const stamp = { dateKey: '2024-05-05', age: 30, mbti: undefined }
  answerFor(stamp).keep('早睡')
  expect(answerFor(stamp).read()).toBe('早睡')
  for (const change of [{ dateKey: '2024-05-06' }, { age: 31 }, { mbti: 'INFJ' }, { age: undefined }])
    expect(answerFor({ ...stamp, ...change }).read()).toBeUndefined()
  vi.advanceTimersByTime(359_999)
  expect(answerFor(stamp).read()).toBe('早睡')
  vi.advanceTimersByTime(1)
  expect(answerFor(stamp).read()).toBeUndefined()

  void writeText('advice', '{"cachedAt":')
  expect(answerFor({}).read()).toBeUndefined()
})
