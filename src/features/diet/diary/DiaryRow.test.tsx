import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DiaryRow } from './DiaryRow'

test('a finger that pulls an entry to the left reveals its actions, unless it scrolls the page', async () => {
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
  // The browser goes on telling of the touch, but no longer of the pointer.
  target.dispatchEvent(new PointerEvent('pointercancel', { bubbles: true }))
  touch('touchend', 100)
  expect(onReveal).not.toHaveBeenCalled()

  touch('touchstart', 200)
  touch('touchmove', 190)
  touch('touchend', 100)
  expect(onReveal.mock.calls).toEqual([[true]])
})
