import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { storedKeys, writeText } from '@/platform/keyValueStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { PLAIN_TEXT, useDayReading } from './useDayReading'

beforeEach(installTestModel)

test('a new gender or hour of birth needs a new reading, and saving it deletes those of past days', async () => {
  const profile = { ...DEFAULT_USER_PROFILE, birthday: '1991-05-05' }
  const ask = vi.fn(async () => `解读${ask.mock.calls.length}`)
  const key = (day: string) => `reading_${day}_1991-05-05`
  void writeText(key('2026-03-03'), '昨日')
  void writeText(key('2026-03-04'), '旧版')
  const question = { prefix: 'reading', key: key('2026-03-04'), days: ['2026-03-04'], ask, ...PLAIN_TEXT }
  type Birth = { gender: 'male' | 'female'; hour: string }
  const { result, rerender } = await renderHook(({ gender, hour }: Birth = { gender: 'female', hour: '甲辰' }) =>
    useDayReading({ ...question, profile: { ...profile, gender }, pillars: [hour] }),
  )
  // Readings of older versions have no `_for` key, but are still valid.
  expect(result.current.answer).toBe('旧版')
  result.current.ask()
  await expect.poll(() => result.current.answer).toBe('解读1')
  const savedKeys = storedKeys().filter((name) => name.startsWith('reading'))
  expect(savedKeys.sort()).toEqual([key('2026-03-04'), `${key('2026-03-04')}_for`])
  await rerender({ gender: 'male', hour: '甲辰' })
  await expect.poll(() => result.current.answer).toBe('解读2')
  await rerender({ gender: 'male', hour: '乙巳' })
  await expect.poll(() => result.current.answer).toBe('解读3')
  await rerender({ gender: 'male', hour: '乙巳' })
  expect(ask).toHaveBeenCalledTimes(3)
})
