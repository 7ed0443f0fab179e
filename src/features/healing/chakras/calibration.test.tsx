import { Activity, type ReactNode } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { ScreenCoverContext, useScreenCover } from '@/ui/hooks/useUnmount'
import { ChakraCalibrationScreen } from './ChakraCalibrationScreen'

afterEach(() => void vi.useRealTimers())

const untested = { ...DEFAULT_USER_PROFILE, chakraStatus: undefined }

/** Hides a screen while another one covers it, as the app does. */
const Screen = ({ covered, children }: { covered: boolean; children: ReactNode }) => (
  <ScreenCoverContext value={useScreenCover(covered)}>
    <Activity mode={covered ? 'hidden' : 'visible'}>{children}</Activity>
  </ScreenCoverContext>
)

async function openScreen() {
  const onUpdateProfile = vi.fn()
  const onOpenDetail = vi.fn()
  const content = (covered: boolean) => (
    <Screen covered={covered}>
      <ChakraCalibrationScreen
        profile={untested}
        onUpdateProfile={onUpdateProfile}
        onBack={() => {}}
        onOpenTest={() => {}}
        onOpenDetail={onOpenDetail}
        onOpenGuidance={() => {}}
      />
    </Screen>
  )
  const screen = await render(content(false))
  const cover = () => screen.rerender(content(true))
  return { screen, cover, onUpdateProfile, onOpenDetail }
}

test('before the first test, marks the scores as samples and saves nothing', async () => {
  const { screen, onUpdateProfile } = await openScreen()
  await expect.element(screen.getByText('示例数据，测评后显示你的状态')).toBeVisible()
  expect(onUpdateProfile).not.toHaveBeenCalled()
})

test('opens the result of the quick test', async () => {
  const { screen, onOpenDetail } = await openScreen()
  await screen.getByRole('button', { name: '快速评测并查看' }).click()
  await vi.waitFor(() => expect(onOpenDetail).toHaveBeenCalledOnce())
})

test.each(['leaves', 'opens another screen'])(
  'saves but does not open the result if the user %s early',
  async (step) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    const { screen, cover, onUpdateProfile, onOpenDetail } = await openScreen()
    await screen.getByRole('button', { name: '快速评测并查看' }).click()
    await expect.element(screen.getByRole('button', { name: '评测并跳转中...' })).toBeDisabled()
    if (step === 'leaves') await screen.unmount()
    else await cover()
    vi.runOnlyPendingTimers()
    const change = onUpdateProfile.mock.calls[0]![0] as (profile: UserProfile) => UserProfile
    // The preselected answers point to a blocked root chakra.
    expect(change(untested).chakraStatus?.root).toBeLessThan(-40)
    expect(onOpenDetail).not.toHaveBeenCalled()
  },
)
