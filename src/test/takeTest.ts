import { vi } from 'vitest'
import { page } from 'vitest/browser'

const nextFrame = () => new Promise(requestAnimationFrame)

/**
 * Answers every question of a test with the first button that matches; the test's timers are `vi`'s. It presses by key,
 * since a second tap at the same place counts for nothing while a page turns.
 */
export async function answerAll(total: number, answer: RegExp) {
  for (let question = 1; question <= total; question++) {
    ;(page.getByRole('button', { name: answer }).first().element() as HTMLElement).click()
    await nextFrame()
    if (question === total) return
    vi.advanceTimersByTime(500)
    await nextFrame()
  }
}
