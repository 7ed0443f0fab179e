import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { ChakraCalibrationScreen } from './ChakraCalibrationScreen'

afterEach(() => void vi.useRealTimers())

const untested = { ...DEFAULT_USER_PROFILE, chakraStatus: undefined }

async function openScreen() {
  const onUpdateProfile = vi.fn()
  const onOpenDetail = vi.fn()
  const screen = await render(
    <ChakraCalibrationScreen
      profile={untested}
      onUpdateProfile={onUpdateProfile}
      onBack={() => {}}
      onOpenTest={() => {}}
      onOpenDetail={onOpenDetail}
      onOpenGuidance={() => {}}
    />,
  )
  return { screen, onUpdateProfile, onOpenDetail }
}

test('before the first test, marks the scores as samples and saves nothing', async () => {
  const { screen, onUpdateProfile } = await openScreen()
  await expect.element(screen.getByText('示例数据，测评后显示你的状态')).toBeVisible()
  expect(onUpdateProfile).not.toHaveBeenCalled()
})

test('saves the result of the quick test even if the user leaves early, but then opens no other screen', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { screen, onUpdateProfile, onOpenDetail } = await openScreen()
  await screen.getByRole('button', { name: '快速评测并查看' }).click()
  await expect.element(screen.getByRole('button', { name: '评测并跳转中...' })).toBeDisabled()
  await screen.unmount()
  vi.runOnlyPendingTimers()
  const change = onUpdateProfile.mock.calls[0]![0] as (profile: UserProfile) => UserProfile
  // The preselected answers point to a blocked root chakra.
  expect(change(untested).chakraStatus?.root).toBeLessThan(-40)
  expect(onOpenDetail).not.toHaveBeenCalled()
})
