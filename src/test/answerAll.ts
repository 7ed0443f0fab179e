import { vi } from 'vitest'
import { page } from 'vitest/browser'

/** Longer than any delay before the next question. */
const STEP_MS = 500

const nextFrame = () => new Promise(requestAnimationFrame)

/**
 * Answers all questions of a psychological or health test with the first matching button. Needs fake timers. Uses
 * `click()`, which counts as a key press, as a second tap at the same position would be ignored.
 */
export async function answerAll(total: number, answer: RegExp) {
  for (let question = 1; question <= total; question++) {
    const button = page.getByRole('button', { name: answer }).first().element() as HTMLElement
    button.click()
    await nextFrame()
    if (question === total) return
    vi.advanceTimersByTime(STEP_MS)
    await nextFrame()
  }
}
