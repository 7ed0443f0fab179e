import { Activity } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { TREE_HOLLOW_STYLES } from './styles'
import { Welcome } from './Welcome'

test('starts at the top of the page, and stays where the user scrolled when a covering screen closes', async () => {
  const show = (hasChat: boolean, mode: 'visible' | 'hidden' = 'visible') => (
    <Activity mode={mode}>
      <main style={{ height: 200, overflow: 'auto' }}>
        {hasChat ? <div style={{ height: 2000 }} /> : <Welcome style={TREE_HOLLOW_STYLES[0]!} />}
      </main>
    </Activity>
  )
  const screen = await render(show(true))
  const page = screen.getByRole('main').element()
  page.scrollTop = 100
  await screen.rerender(show(false))
  await expect.poll(() => page.scrollTop).toBe(0)

  page.scrollTop = 50
  await screen.rerender(show(false, 'hidden'))
  await screen.rerender(show(false))
  await expect.poll(() => page.scrollTop).toBe(50)
})
