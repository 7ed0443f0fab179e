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

test('scrolls the row of profiles to the selected one, but not again when a screen that covered it closes', async () => {
  setSelectedChild(parentsCorner.read().children.at(-1)!.id)
  const draw = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <div style={{ width: 180 }}>
        <GrowthGardenScreen profile={DEFAULT_USER_PROFILE} onBack={() => {}} />
      </div>
    </Activity>
  )
  const screen = await render(draw('visible'))
  const row = screen.getByRole('toolbar', { name: '档案' }).element()
  expect(row.scrollLeft).toBeGreaterThan(0)
  row.scrollLeft = 0
  await screen.rerender(draw('hidden'))
  await screen.rerender(draw('visible'))
  expect(row.scrollLeft).toBe(0)
})
