import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { storedKeys, writeText } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { LuckyDirectionScreen } from './LuckyDirectionScreen'

beforeEach(() => {
  installTestModel()
  // A Thursday.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-31T10:00') })
})
afterEach(() => void vi.useRealTimers())

const profile = { ...DEFAULT_USER_PROFILE, birthday: '1991-05-05', birthTime: '' }
const keyOf = (day: string) => `solvane_lucky_direction_v2_${day}_1991-05-05_1200`

const open = () =>
  render(
    <LuckyDirectionScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} onOpenFengShui={() => {}} />,
  )

test('saving the reading of a day deletes those of past weeks', async () => {
  vi.spyOn(aiService, 'generateContent').mockResolvedValue('{"direction":"正东","reason":"东风","city":"青岛"}')
  await writeText(keyOf('2026-12-26'), '{}')
  // Sunday, the first day of this week.
  await writeText(keyOf('2026-12-27'), '{}')
  const screen = await open()
  await expect.element(screen.getByText('青岛')).toBeVisible()
  // `_for` holds the gender and pillars of the user for whom the reading was made.
  const savedKeys = storedKeys().filter((key) => key.includes('lucky_direction'))
  expect(savedKeys.sort()).toEqual([keyOf('2026-12-27'), keyOf('2026-12-31'), `${keyOf('2026-12-31')}_for`])
})

test('requests each day separately, even across New Year', async () => {
  const ask = vi
    .spyOn(aiService, 'generateContent')
    .mockReset()
    .mockResolvedValueOnce('{"direction":"正东","reason":"东风","city":"青岛"}')
    .mockResolvedValueOnce('{"direction":"正南","reason":"南风","city":"广州"}')
  const screen = await open()
  await expect.element(screen.getByText('青岛')).toBeVisible()
  // Friday, January 1.
  await screen.getByRole('button', { name: /五\s*1\s*1月/ }).click()
  await expect.element(screen.getByText('广州')).toBeVisible()
  expect(screen.container.textContent).toContain('2027 Year')
  expect(screen.container.textContent).not.toContain('青岛')
  expect(ask.mock.calls[1]![0]).toContain('2027年1月1日')
})
