import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { ProfileBannerCard } from './ProfileBannerCard'

test('shows the whole first character of the name as the avatar, even a joined emoji', async () => {
  const profile = { ...DEFAULT_USER_PROFILE, realName: '👨‍👩‍👧小王' }
  const screen = await render(<ProfileBannerCard profile={profile} onUpdateProfile={() => {}} />)
  await expect.element(screen.getByRole('button', { name: '更换头像' })).toHaveTextContent(/^👨‍👩‍👧$/)
})
