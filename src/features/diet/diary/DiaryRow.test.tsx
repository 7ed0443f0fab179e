import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { DiaryRow } from './DiaryRow'

test('swiping an entry to the left reveals its buttons, unless the touch scrolls the page', async () => {
  const onReveal = vi.fn()
  const row = { name: '米饭', isRevealed: false, onReveal, onEdit: () => {}, onRemove: () => {} }
  const screen = await render(<DiaryRow {...row}>一碗</DiaryRow>)
  const target = screen.getByText('一碗').element()
  const touch = (type: string, clientX: number) => {
    const changedTouches = [new Touch({ identifier: 1, clientX, target })]
    target.dispatchEvent(new TouchEvent(type, { bubbles: true, changedTouches }))
  }
  touch('touchstart', 200)
  touch('touchmove', 190)
  // When a touch starts to scroll, browsers cancel the pointer, but still send the touch events.
  target.dispatchEvent(new PointerEvent('pointercancel', { bubbles: true }))
  touch('touchend', 100)
  expect(onReveal).not.toHaveBeenCalled()

  touch('touchstart', 200)
  touch('touchmove', 190)
  touch('touchend', 100)
  expect(onReveal.mock.calls).toEqual([[true]])
})

test('the click that ends a swipe with the mouse does not edit the entry, but Enter then does', async () => {
  const onEdit = vi.fn()
  const row = { name: '米饭', isRevealed: false, onReveal: () => {}, onEdit, onRemove: () => {} }
  const screen = await render(<DiaryRow {...row}>一碗</DiaryRow>)
  const entry = screen.getByRole('button', { name: '一碗' }).element() as HTMLElement
  for (const [type, clientX] of [
    ['mousedown', 200],
    ['mousemove', 100],
    ['mouseup', 100],
    ['click', 100],
  ] as const)
    entry.dispatchEvent(new MouseEvent(type, { bubbles: true, clientX }))
  expect(onEdit).not.toHaveBeenCalled()
  entry.focus()
  await userEvent.keyboard('{Enter}')
  expect(onEdit).toHaveBeenCalledOnce()
})
