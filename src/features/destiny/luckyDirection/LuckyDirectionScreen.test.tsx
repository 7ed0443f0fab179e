import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { storedKeys, writeText } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import type { LuckyDirectionReading } from '@/services/prompts/luckyDirection'
import { installTestModel } from '@/test/testModel'
import { LuckyDirectionScreen } from './LuckyDirectionScreen'
import { fillLuckyPlaces } from './luckyPlaces'

beforeEach(() => {
  installTestModel()
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-31T10:00') })
})

const keyOf = (day: string) => `solvane_lucky_direction_v2_${day}_1991-05-05_1200`

test('requests each day separately, even across New Year, and deletes the readings of past weeks', async () => {
  const ask = vi
    .spyOn(aiService, 'generateContent')
    .mockResolvedValueOnce('{"direction":"正东","reason":"东风","city":"青岛"}')
    .mockRejectedValueOnce(new Error('offline'))
  await writeText(keyOf('2026-12-26'), '{}')
  await writeText(keyOf('2026-12-27'), '{}')
  const profile = { ...DEFAULT_USER_PROFILE, birthday: '1991-05-05', birthTime: '' }
  const screen = await render(
    <LuckyDirectionScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} onOpenFengShui={() => {}} />,
  )
  await expect.element(screen.getByText('青岛')).toBeVisible()
  const savedKeys = storedKeys().filter((key) => key.includes('lucky_direction'))
  expect(savedKeys.sort()).toEqual([keyOf('2026-12-27'), keyOf('2026-12-31'), `${keyOf('2026-12-31')}_for`])

  await screen.getByRole('button', { name: /五\s*1\s*1月/ }).click()
  await expect.element(screen.getByRole('button', { name: '重新推演' })).toBeVisible()
  expect(screen.container.textContent).toContain('2027 Year')
  expect(screen.container.textContent).not.toContain('青岛')
  expect(ask.mock.calls[1]![0]).toContain('2027年1月1日')
})

test('a reading without places gets those of its direction, starting with a different one each day', () => {
  const reading = {
    direction: '正东',
    reason: '',
    city: '',
    elements: [],
    quote: '',
  } as unknown as LuckyDirectionReading
  const day = { year: 2026, month: 3, day: 19 }
  expect(fillLuckyPlaces(reading, day)).toMatchObject({
    bestPlace: '安静角落',
    luckyPlaces: ['安静角落', '图书馆', '书店', '公园'],
  })
  expect(fillLuckyPlaces({ ...reading, direction: '东' }, day).bestPlace).toBe('家中书桌')
  const named = { ...reading, luckyPlaces: ['公园'] }
  expect(fillLuckyPlaces(named, day)).toBe(named)
})
