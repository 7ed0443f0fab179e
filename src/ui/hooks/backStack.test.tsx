import { Activity, type ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { startBackStack, useBack } from './backStack'

const close = vi.fn()

function Layer({ name, children }: { name: string; children?: ReactNode }) {
  useBack(true, () => close(name))
  return children
}

test('back closes the newest layer first, even after their screen was covered', async () => {
  startBackStack()
  const draw = (mode: 'visible' | 'hidden', inner?: ReactNode) => (
    <Activity mode={mode}>
      <Layer name="outer">{inner}</Layer>
    </Activity>
  )
  const inner = <Layer name="inner" />
  const waitForHistory = (entries: number) => expect.poll(() => history.state?.solvaneLayer ?? 0).toBe(entries)
  const { rerender } = await render(draw('visible'))
  await rerender(draw('visible', inner))
  await waitForHistory(2)
  await rerender(draw('hidden', inner))
  await waitForHistory(0)
  await rerender(draw('visible', inner))
  await waitForHistory(2)
  history.back()
  await expect.poll(() => close.mock.calls).toEqual([['inner']])
})
