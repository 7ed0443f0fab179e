import { Activity } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { FloatingText } from './FloatingText'

test('a text that has disappeared stays away when a screen that covered it closes', async () => {
  const draw = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <FloatingText ms={10}>将军</FloatingText>
      <p>棋盘</p>
    </Activity>
  )
  const screen = await render(draw('visible'))
  await expect.element(screen.getByText('将军')).not.toBeInTheDocument()
  await screen.rerender(draw('hidden'))
  await screen.rerender(draw('visible'))
  await expect.element(screen.getByText('棋盘')).toBeVisible()
  expect(screen.getByText('将军').query()).toBeNull()
})
