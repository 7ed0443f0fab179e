/*
 * Replaces `IntersectionObserver` with a stub that hands its callback to the test, which then
 * decides what is reported and when.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { WhenNear } from './AfterFirstPaint'

test('renders a part that comes near while the browser is busy, and so reports two positions at once', async () => {
  let report = (_positions: { isIntersecting: boolean }[]) => {}
  class BusyObserver {
    constructor(onReport: typeof report) {
      report = onReport
    }
    observe() {}
    disconnect() {}
  }
  vi.stubGlobal('IntersectionObserver', BusyObserver)
  onTestFinished(() => void vi.unstubAllGlobals())
  const screen = await render(<WhenNear room="40rem">第二章</WhenNear>)
  // Oldest first: code that looked only at the first entry would see `false` and keep the
  // placeholder.
  report([{ isIntersecting: false }, { isIntersecting: true }])
  await expect.element(screen.getByText('第二章')).toBeVisible()
})
