import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { readText, writeText } from '@/platform/keyValueStore'
import { debugLog } from '@/services/debugLog'
import { DebugConsole } from './DebugConsole'

afterEach(() => void vi.restoreAllMocks())

const open = async () => {
  debugLog.clear()
  const screen = await render(<DebugConsole enabled />)
  await expect.element(screen.getByLabelText('Debug')).toBeVisible()
  return screen
}

test('logs console output and uncaught errors, and copies the filtered entries', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const copy = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue()
  const screen = await open()
  const circular: { self?: unknown } = {}
  circular.self = circular
  console.warn('第一次', { tries: 1 }, 5n, circular)
  console.warn()
  dispatchEvent(new ErrorEvent('error', { error: new TypeError('broken'), cancelable: true }))
  expect(warn).toHaveBeenCalledTimes(2)
  const uncaught = debugLog.getLogs().find(({ message }) => message === 'window.error')
  expect(uncaught?.data).toMatchObject({ error: expect.stringMatching(/^TypeError: broken\n +at /) })

  await screen.getByLabelText('Debug').click()
  // Each tap selects the next filter: first only errors, then only warnings.
  await screen.getByLabelText('Filter').click()
  await screen.getByLabelText('Filter').click()
  await screen.getByLabelText('Copy').click()
  const lines = copy.mock.lastCall![0].split('\n').map((line) => line.replace(/^\[\S+Z\] /, ''))
  // The message, then the list of its values as data. JSON can't contain 5n or `circular`, so the list is plain text.
  expect(lines).toEqual([
    'WARN  []',
    'WARN 第一次 {"tries":1} 5 [object Object] 第一次,[object Object],5,[object Object]',
  ])
})

test('restores `console` and keeps the log when debug mode is switched off', async () => {
  const { log } = console
  const screen = await open()
  expect(console.log).not.toBe(log)
  await screen.rerender(<DebugConsole enabled={false} />)
  expect(console.log).toBe(log)
  expect(debugLog.getLogs().map(({ message }) => message)).toEqual(['Debug 模式已关闭', 'Debug 模式已开启'])
})

/** The width of the button, 48 px, and its distance from the edge of the screen, 8 px. */
const EDGE_PX = 56

test('moves the button back onto the screen if its saved position is outside', async () => {
  await writeText('debugFloatPos', '{"x":900,"y":300}')
  const screen = await open()
  const { x, y } = screen.getByLabelText('Debug').element().getBoundingClientRect()
  expect({ x, y }).toEqual({ x: innerWidth - EDGE_PX, y: 300 })
})

test('keeps the button on the screen when the phone is turned, and moves it back when it is turned again', async () => {
  const { innerWidth: width, innerHeight: height } = window
  onTestFinished(() => page.viewport(width, height))
  const saved = { x: 20, y: height - EDGE_PX }
  await writeText('debugFloatPos', JSON.stringify(saved))
  const button = (await open()).getByLabelText('Debug').element()
  const getPosition = () => {
    const { x, y } = button.getBoundingClientRect()
    return { x, y }
  }
  await page.viewport(height, width)
  await expect.poll(getPosition).toEqual({ x: 20, y: width - EDGE_PX })
  await page.viewport(width, height)
  await expect.poll(getPosition).toEqual(saved)
})

test('saves where the button was dragged, and accepts a tap that moves slightly', async () => {
  await writeText('debugFloatPos', '{"x":200,"y":300}')
  const screen = await open()
  const button = screen.getByLabelText('Debug').element()
  const point = (type: string, x: number, y: number) =>
    button.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerId: 1, clientX: x, clientY: y }))
  // Throws for a pointer that isn't really pressed.
  vi.spyOn(button, 'setPointerCapture').mockImplementation(() => {})
  const drag = (dx: number, dy: number) => {
    point('pointerdown', 300, 300)
    point('pointermove', 300 + dx, 300 + dy)
    point('pointerup', 300 + dx, 300 + dy)
    // As after a real tap; clicks by keyboard have a `detail` of 0.
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }))
  }
  drag(-100, 2000)
  expect(JSON.parse(readText('debugFloatPos')!)).toEqual({ x: 100, y: innerHeight - EDGE_PX })
  expect(screen.getByRole('heading').query()).toBeNull()
  drag(-3, 3)
  await expect.element(screen.getByRole('heading')).toBeVisible()
})
