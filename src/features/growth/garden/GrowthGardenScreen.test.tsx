import { Activity } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { parentsCorner, setSelectedChild } from '../records/parentsCorner'
import { GrowthGardenScreen } from './GrowthGardenScreen'

test('selects the requested profile when it opens, but not again when a screen that covered it closes', async () => {
  const [, requested, chosenLater] = parentsCorner.read().children
  const draw = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <GrowthGardenScreen profile={DEFAULT_USER_PROFILE} childId={requested!.id} onBack={() => {}} />
    </Activity>
  )
  const screen = await render(draw('visible'))
  await expect.element(screen.getByRole('button', { name: requested!.nickname, pressed: true })).toBeVisible()
  await screen.rerender(draw('hidden'))
  setSelectedChild(chosenLater!.id)
  await screen.rerender(draw('visible'))
  await expect.element(screen.getByRole('button', { name: chosenLater!.nickname, pressed: true })).toBeVisible()
})
