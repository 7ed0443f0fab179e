import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { Notices, toast } from './notices'

test('a message from before the first screen waits until it can be seen', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  toast('存储空间已满')
  vi.advanceTimersByTime(10_000)
  const screen = await render(<Notices />)
  const message = screen.getByText('存储空间已满')
  await expect.element(message).toBeVisible()
  vi.advanceTimersByTime(10_000)
  await expect.element(message).not.toBeInTheDocument()
  vi.useRealTimers()
})
