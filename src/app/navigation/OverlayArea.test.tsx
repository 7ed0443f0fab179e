import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { overlay } from '@/blocks/overlays/overlay'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { PageFrame } from '@/ui/PageFrame'
import { OverlayPage } from './OverlayArea'

const host = {
  profile: DEFAULT_USER_PROFILE,
  onUpdateProfile: () => {},
  useAIInterpretation: false,
  selectedAIModelId: '',
  onBack: () => {},
  open: () => {},
  goHome: () => {},
  finishTest: () => {},
}
const row = overlay(
  async () => () => <PageFrame title="节气测试">第一题</PageFrame>,
  () => ({}),
)

test('the heading of a screen gets the focus when it appears, also if it opened below another one', async () => {
  const screen = await render(<OverlayPage row={row} host={host} visible={false} />)
  await screen.rerender(<OverlayPage row={row} host={host} visible />)
  await expect.element(screen.getByRole('heading', { name: '节气测试' })).toHaveFocus()
})
