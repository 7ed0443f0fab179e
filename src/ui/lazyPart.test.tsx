import { afterEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { lazyPart } from './lazyPart'

const Greeting = ({ name }: { name: string; onClose?: () => void }) => <p>{name}，早安</p>
afterEach(() => void vi.useRealTimers())

const loadOnSecondTry = () =>
  vi.fn(async () => Greeting).mockRejectedValueOnce(new TypeError('Failed to fetch dynamically imported module'))

test('a screen that could not be loaded offers to retry', async () => {
  const Part = lazyPart(loadOnSecondTry())
  const screen = await render(<Part name="小满" />)
  await screen.getByRole('button', { name: '重新打开' }).click()
  await expect.element(screen.getByText('小满，早安')).toBeVisible()
})

test('a dialog that could not be loaded closes, and retries the next time it opens', async () => {
  const Part = lazyPart(loadOnSecondTry())
  const onClose = vi.fn()
  const dialog = <Part name="小满" onClose={onClose} />
  const screen = await render(dialog)
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce())
  await screen.rerender(<p />)
  await screen.rerender(dialog)
  await expect.element(screen.getByText('小满，早安')).toBeVisible()
})

test('shows a dialog at once, which can be closed while it loads', async () => {
  const Part = lazyPart<{ onClose: () => void }>(() => new Promise(() => {}))
  const onClose = vi.fn()
  const screen = await render(<Part onClose={onClose} />)
  await expect.element(screen.getByRole('dialog', { name: '正在打开' })).toBeVisible()
  await userEvent.keyboard('{Escape}')
  expect(onClose).toHaveBeenCalledOnce()
})

test('with `opensAutomatically`, shows nothing if loading fails, and retries automatically', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const load = loadOnSecondTry()
  const Part = lazyPart(load, { opensAutomatically: true })
  const screen = await render(<Part name="小满" />)
  await vi.waitFor(() => expect(vi.getTimerCount()).toBe(1))
  expect(screen.container.textContent).toBe('')
  await vi.advanceTimersToNextTimerAsync()
  // `expect.element` polls with a timer.
  vi.useRealTimers()
  await expect.element(screen.getByText('小满，早安')).toBeVisible()
})
