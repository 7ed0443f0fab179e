import { Activity } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { useOnChange } from './useOnChange'

const act = vi.fn()

function Part({ value }: { value?: number }) {
  useOnChange(value, () => act(value))
  return null
}

test('acts on mount and on each change, but not when a screen that covered the component closes', async () => {
  const draw = (value: number | undefined, mode: 'visible' | 'hidden' = 'visible') => (
    <Activity mode={mode}>
      <Part value={value} />
    </Activity>
  )
  const { rerender } = await render(draw(undefined))
  await rerender(draw(undefined, 'hidden'))
  await rerender(draw(undefined))
  expect(act.mock.calls).toEqual([[undefined]])
  await rerender(draw(1))
  await rerender(draw(2, 'hidden'))
  await rerender(draw(2))
  await rerender(draw(1))
  expect(act.mock.calls.flat()).toEqual([undefined, 1, 2, 1])
})
