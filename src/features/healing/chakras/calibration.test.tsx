import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { ChakraCalibrationScreen } from './ChakraCalibrationScreen'

afterEach(() => void vi.useRealTimers())

test('saves nothing on opening, and saves the result of the quick test even if the user leaves early', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const onUpdateProfile = vi.fn()
  const onOpenDetail = vi.fn()
  const others = { onBack: () => {}, onOpenTest: () => {}, onOpenGuidance: () => {} }
  const profile = { ...DEFAULT_USER_PROFILE, chakraStatus: undefined }
  const screen = await render(
    <ChakraCalibrationScreen
      profile={profile}
      onUpdateProfile={onUpdateProfile}
      onOpenDetail={onOpenDetail}
      {...others}
    />,
  )
  await expect.element(screen.getByText('示例数据，测评后显示你的状态')).toBeVisible()
  expect(onUpdateProfile).not.toHaveBeenCalled()

  await screen.getByRole('button', { name: '快速评测并查看' }).click()
  await expect.element(screen.getByRole('button', { name: '评测并跳转中...' })).toBeDisabled()
  await screen.unmount()
  vi.advanceTimersByTime(800)
  const change = onUpdateProfile.mock.calls[0]![0] as (profile: UserProfile) => UserProfile
  expect(change(profile).chakraStatus?.root).toBeLessThan(-40)
  expect(onOpenDetail).not.toHaveBeenCalled()
})
