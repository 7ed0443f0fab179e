import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { type SwipeDirection, useSwipe } from './useSwipe'

type Step = [type: 'touchstart' | 'touchmove' | 'touchend', finger: number, x: number]

const Area = (options: Parameters<typeof useSwipe>[0]) => (
  <p {...useSwipe({ maxSwipeTime: Number.POSITIVE_INFINITY, ...options })}>面</p>
)

test.each<[string, Step[], SwipeDirection[]]>([
  [
    'the newest can swipe, even after the other has lifted',
    [
      ['touchstart', 0, 300],
      ['touchstart', 1, 100],
      ['touchmove', 1, 120],
      ['touchend', 0, 300],
      ['touchend', 1, 150],
    ],
    ['right'],
  ],
  [
    'moves of the older one do not count as a swipe',
    [
      ['touchstart', 0, 300],
      ['touchstart', 1, 100],
      ['touchmove', 0, 301],
      ['touchend', 0, 301],
      ['touchend', 1, 100],
    ],
    [],
  ],
])('with two fingers, %s', async (_, steps, swiped) => {
  const onSwipe = vi.fn()
  const screen = await render(<Area onSwipe={onSwipe} />)
  const target = screen.getByText('面').element()
  const down = new Map<number, Touch>()
  for (const [type, identifier, clientX] of steps) {
    const finger = new Touch({ identifier, clientX, target })
    down.set(identifier, finger)
    if (type === 'touchend') down.delete(identifier)
    target.dispatchEvent(new TouchEvent(type, { bubbles: true, changedTouches: [finger], touches: [...down.values()] }))
  }
  expect(onSwipe.mock.calls.flat()).toEqual(swiped)
})

test('reports vertical swipes, has edges of any width, and can keep the page from scrolling', async () => {
  const swiped = vi.fn()
  const callbacks = { onSwipeUp: () => swiped('up'), onSwipeDown: () => swiped('down'), onSwipeRight: swiped }
  const screen = await render(<Area preventDefault threshold={100} {...callbacks} />)
  const target = screen.getByText('面').element()
  const swipe = (from: [x: number, y: number], to: [x: number, y: number]) => {
    const send = (type: string, [clientX, clientY]: [x: number, y: number]) =>
      target.dispatchEvent(new MouseEvent(type, { bubbles: true, clientX, clientY }))
    send('mousedown', from)
    send('mousemove', to)
    send('mouseup', to)
  }
  swipe([99, 80], [99, 10])
  swipe([99, 10], [99, 80])
  swipe([99, 10], [180, 10])
  expect(swiped.mock.calls.flat()).toEqual(['up', 'down', { isEdge: true, startX: 99 }])
  expect(getComputedStyle(target).touchAction).toBe('none')
})
