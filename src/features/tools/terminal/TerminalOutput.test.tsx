import { Activity } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { TerminalOutput } from './TerminalOutput'

/** Smooth scrolling that still runs would also move the output after the next `scrollTo`. */
const waitForScrolling = (element: Element) =>
  new Promise((resolve) => element.addEventListener('scrollend', resolve, { once: true }))

test('scrolls to new output, but not when a screen that covered it closes', async () => {
  const draw = (mode: 'visible' | 'hidden', text: string) => (
    <Activity mode={mode}>
      <TerminalOutput text={text} className="h-20" onSelect={() => {}} />
    </Activity>
  )
  const lines = 'line\n'.repeat(50)
  const screen = await render(draw('visible', lines))
  const output = screen.getByRole('log').element()
  const isAtEnd = () => output.scrollTop + output.clientHeight >= output.scrollHeight - 1
  await waitForScrolling(output)
  expect(isAtEnd()).toBe(true)

  output.scrollTo({ top: 0, behavior: 'instant' })
  await screen.rerender(draw('hidden', lines))
  await screen.rerender(draw('visible', lines))
  // Long enough for scrolling to begin.
  await new Promise((resolve) => setTimeout(resolve, 200))
  expect(output.scrollTop).toBe(0)

  await screen.rerender(draw('visible', `${lines}new`))
  await expect.poll(isAtEnd).toBe(true)
})
