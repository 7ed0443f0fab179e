import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readText } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { ZiweiPalaceScreen } from './ZiweiPalaceScreen'

const ask = vi.spyOn(aiService, 'generateContentStream')

beforeEach(installTestModel)

const open = async (birth: Partial<UserProfile>) => {
  const profile = { ...DEFAULT_USER_PROFILE, ...birth }
  const screen = await render(<ZiweiPalaceScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />)
  await screen.getByRole('button', { name: '生辰与经度配置' }).click()
  return screen
}

test('debounces changes of the birth time, and caches the advice for each', async () => {
  ask.mockReset().mockImplementation(async () => `建议${ask.mock.calls.length}`)
  const screen = await open({ birthday: '1990-11-01', birthTime: '23:55' })
  await expect.element(screen.getByText('建议1')).toBeVisible()
  // 23:55 on the clock was already 0:17 of the next day in solar time.
  expect(readText('solvane_ziwei_advice_1990-11-2_0:17_121.49_v2')).toBe('建议1')

  // Two changes, one frame apart. With `screen`, the taps could be seconds apart on a busy machine.
  const earlierHour = screen.getByRole('button', { name: '时减一' }).element() as HTMLElement
  earlierHour.click()
  await new Promise(requestAnimationFrame)
  earlierHour.click()
  await expect.element(screen.getByRole('textbox').first()).toHaveValue('21')
  expect(screen.container.textContent).not.toContain('建议1')
  await expect.element(screen.getByText('建议2')).toBeVisible()
  await screen.getByRole('textbox').first().fill('23')
  await expect.element(screen.getByText('建议1')).toBeVisible()
  expect(ask).toHaveBeenCalledTimes(2)
})

test('corrects an hour of 99 to 23 when the field loses focus', async () => {
  ask.mockReset().mockResolvedValue('')
  const screen = await open({ birthday: '1990-11-01', birthTime: '08:00' })
  const hour = screen.getByRole('textbox').nth(0)
  const minute = screen.getByRole('textbox').nth(1)
  await hour.fill('99')
  await minute.click()
  await expect.element(hour).toHaveValue('23')
})

test('the solar time correction includes summer time at birth, and can be switched off', async () => {
  ask.mockReset().mockResolvedValue('')
  const screen = await open({ birthday: '1988-07-01', birthTime: '08:00' })
  // One hour of summer time, less 6 minutes because Shanghai is east of the meridian of Chinese time.
  await expect.element(screen.getByText('修正: -54.0m')).toBeVisible()
  await screen.getByRole('switch', { name: '真太阳时校准' }).click()
  expect(screen.container.textContent).not.toContain('修正')
})
