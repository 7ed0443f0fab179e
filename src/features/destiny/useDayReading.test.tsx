import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { storedKeys, writeText } from '@/platform/keyValueStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { PLAIN_TEXT, useDayReading } from './useDayReading'

beforeEach(installTestModel)

test('a new gender or hour of birth needs a new reading, and saving it deletes those of past days', async () => {
  const woman = { ...DEFAULT_USER_PROFILE, birthday: '1991-05-05', gender: 'female' } as const
  const ask = vi.fn(async () => `解读${ask.mock.calls.length}`)
  const key = (day: string) => `reading_${day}_1991-05-05`
  void writeText(key('2026-03-03'), '昨日')
  void writeText(key('2026-03-04'), '旧版')
  const question = { prefix: 'reading', key: key('2026-03-04'), days: ['2026-03-04'], ask, ...PLAIN_TEXT }
  const read = (gender: 'male' | 'female', hour: string) =>
    useDayReading({ ...question, profile: { ...woman, gender }, pillars: [hour] })
  const { result, rerender } = await renderHook((props?: Parameters<typeof read>) =>
    read(...(props ?? ['female', '甲辰'])),
  )
  // Readings of older versions have no `_for` key, but are still valid.
  expect(result.current.answer).toBe('旧版')
  result.current.ask()
  await expect.poll(() => result.current.answer).toBe('解读1')
  expect(
    storedKeys()
      .filter((name) => name.startsWith('reading'))
      .sort(),
  ).toEqual([key('2026-03-04'), `${key('2026-03-04')}_for`])
  await rerender(['male', '甲辰'])
  await expect.poll(() => result.current.answer).toBe('解读2')
  await rerender(['male', '乙巳'])
  await expect.poll(() => result.current.answer).toBe('解读3')
  await rerender(['male', '乙巳'])
  expect(ask).toHaveBeenCalledTimes(3)
})
