import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_HOME_LAYOUT } from '@/services/catalogue/homeFeatures'
import { getProfile, storedProfile, updateProfile } from '@/services/profile/profileStore'
import { useStored } from '@/ui/hooks/useStored'
import { Notices } from '@/ui/notices'
import { ShortcutEditor } from './ShortcutEditor'

const Editor = () => (
  <>
    <ShortcutEditor profile={useStored(storedProfile)} onUpdateProfile={updateProfile} />
    <Notices />
  </>
)

test('the order of the user can be restored even after a double tap on the reset button', async () => {
  const homeQuickActions = { order: DEFAULT_HOME_LAYOUT.order.toReversed(), visibleIds: ['tarot'] }
  updateProfile((profile) => ({ ...profile, homeQuickActions }))
  const screen = await render(<Editor />)
  await screen.getByRole('button', { name: '重置默认' }).dblClick()
  expect(getProfile().homeQuickActions).toEqual(DEFAULT_HOME_LAYOUT)
  await screen.getByRole('button', { name: '撤销' }).last().click()
  expect(getProfile().homeQuickActions).toEqual(homeQuickActions)
})
