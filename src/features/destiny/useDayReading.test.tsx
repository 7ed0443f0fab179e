import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { storedKeys, writeText } from '@/platform/keyValueStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { PLAIN_TEXT, useDayReading } from './useDayReading'

beforeEach(installTestModel)

const YESTERDAY_KEY = 'reading_2026-03-03_1991-05-05'
const KEY = 'reading_2026-03-04_1991-05-05'
const profile = { ...DEFAULT_USER_PROFILE, birthday: '1991-05-05' }

type Birth = { gender: 'male' | 'female'; hour: string }

async function renderReading() {
  const ask = vi.fn(async () => `解读${ask.mock.calls.length}`)
  const question = { prefix: 'reading', key: KEY, days: ['2026-03-04'], ask, ...PLAIN_TEXT }
  const hook = await renderHook(({ gender, hour }: Birth = { gender: 'female', hour: '甲辰' }) =>
    useDayReading({ ...question, profile: { ...profile, gender }, pillars: [hour] }),
  )
  return { ask, ...hook }
}

test('saving a reading deletes those of past days', async () => {
  void writeText(YESTERDAY_KEY, '昨日')
  const { result } = await renderReading()
  await expect.poll(() => result.current.answer).toBe('解读1')
  const savedKeys = storedKeys().filter((name) => name.startsWith('reading'))
  expect(savedKeys.sort()).toEqual([KEY, `${KEY}_for`])
})

test('shows a saved reading of an earlier version, which has no `_for` key', async () => {
  void writeText(KEY, '旧版')
  const { result, ask } = await renderReading()
  expect(result.current.answer).toBe('旧版')
  expect(ask).not.toHaveBeenCalled()
})

test('a new gender or hour of birth needs a new reading', async () => {
  const { result, rerender, ask } = await renderReading()
  await expect.poll(() => result.current.answer).toBe('解读1')
  await rerender({ gender: 'male', hour: '甲辰' })
  await expect.poll(() => result.current.answer).toBe('解读2')
  await rerender({ gender: 'male', hour: '乙巳' })
  await expect.poll(() => result.current.answer).toBe('解读3')
  expect(ask).toHaveBeenCalledTimes(3)
})
