import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { whenPressed } from './whenPressed'

test('a tap, a press with a second finger and a key each act once', async () => {
  const act = vi.fn()
  const screen = await render(<button {...whenPressed(act)}>炸弹</button>)
  const button = screen.getByRole('button')
  await button.click()
  expect(act).toHaveBeenCalledTimes(1)
  // Simulated, as the test browser presses only with a first finger.
  button.element().dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, isPrimary: false }))
  expect(act).toHaveBeenCalledTimes(2)
  await userEvent.keyboard('{Enter}')
  expect(act).toHaveBeenCalledTimes(3)
})
