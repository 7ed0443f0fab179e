/*
 * Checks that `bringIntoView`, used as a ref, scrolls to its element on mounting but keeps the
 * scroll position when `Activity` hides and shows it again.
 */
import { Activity } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { bringIntoView } from './bringIntoView'

test('scrolls to a new element, but not again when the user returns to a covered screen', async () => {
  const page = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <main style={{ height: 100, overflow: 'auto' }}>
        <div style={{ height: 1000 }} />
        <p ref={bringIntoView}>结果</p>
      </main>
    </Activity>
  )
  const screen = await render(page('visible'))
  const main = screen.getByRole('main').element()
  // The text lies below a spacer of 1000 px in a box of 100 px, so it is visible only from about
  // 900 on.
  expect(main.scrollTop).toBeGreaterThan(800)
  main.scrollTop = 300
  await screen.rerender(page('hidden'))
  await screen.rerender(page('visible'))
  expect(main.scrollTop).toBe(300)
})
