import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { Avatar } from '@/blocks/profile/Avatar'
import { storedProfile, updateProfile } from '@/services/profile/profileStore'
import { useStored } from '@/ui/hooks/useStored'
import { BadgeWall } from './BadgeWall'

function AvatarAndWall() {
  const profile = useStored(storedProfile)
  return (
    <>
      <Avatar profile={profile} size={48} star />
      <BadgeWall profile={profile} onUpdateProfile={updateProfile} />
    </>
  )
}

test('only owned badges can be tapped', async () => {
  updateProfile((current) => ({ ...current, ownedBadges: ['badge_qixi'] }))
  const screen = await render(<AvatarAndWall />)
  await expect.element(screen.getByRole('button', { name: /^七夕/ })).toBeEnabled()
  await expect.element(screen.getByRole('button', { name: /^中秋/ })).toBeDisabled()
})

test('a tap puts a badge on in place of the previous one, and another tap takes it off', async () => {
  updateProfile((current) => ({ ...current, ownedBadges: ['badge_agent_tcm', 'badge_qixi'] }))
  const screen = await render(<AvatarAndWall />)
  const qixi = screen.getByRole('button', { name: /^七夕/ })
  const worn = screen.getByRole('img', { name: /^勋章/ })
  await qixi.click()
  await expect.element(worn).toHaveAccessibleName('勋章：七夕')
  // The badges of festivals are drawings, those of agents emoji.
  await expect.poll(() => worn.element().querySelector('svg')).not.toBeNull()

  await screen.getByRole('button', { name: /^本草守望/ }).click()
  await expect.element(worn).toHaveTextContent('🌿')
  await expect.element(qixi).toHaveAttribute('aria-pressed', 'false')

  await screen.getByRole('button', { name: /^本草守望/ }).click()
  await expect.element(worn).not.toBeInTheDocument()
})
