/*
 * Checks `QuestionPage` in the browser, first with a hand-made run and then with the state of
 * `useQuestionnaire`. `Question` fixes everything but the index and the answer callback, so
 * rerendering it with another index stands for moving on. `Test` hands the hook's run to the page,
 * so a tap goes through the page into the hook and comes back as another question. Unfinished
 * answers outlive an unmount under the run's `name`, so the tests here must not share names.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { wait } from '@/utils/wait'
import { useQuestionnaire } from './hooks/useQuestionnaire'
import { QuestionPage } from './QuestionPage'

const options = Array.from({ length: 20 }, (_, value) => ({ value, text: `选项${value}` }))

/**
 * `Question` spreads this before `index` and `answer`, so those two come from its props. With
 * `finished` false and `resume` undefined, the page goes straight to the question.
 */
const run = {
  total: 2,
  answered: 0,
  chosen: undefined,
  finished: false,
  goTo: () => {},
  next: undefined,
  advancesAutomatically: true,
  restart: () => {},
  resume: undefined,
}

const Question = ({ index, answer = () => {} }: { index: number; answer?: () => void }) => (
  <div style={{ height: 300 }}>
    <QuestionPage
      title="测试"
      onBack={() => {}}
      run={{ ...run, index, answer }}
      text={`第${index + 1}题`}
      options={options}
      waiting={{ heading: '正在分析' }}
    />
  </div>
)

/** With `detail: 0`, it would be a click by the keyboard. */
const createTap = () => new MouseEvent('click', { bubbles: true, detail: 1 })
/** Taps at once, unlike a locator's `click`. */
const tapFirstOption = (tap = createTap()) => page.getByRole('button', { name: '选项0' }).element().dispatchEvent(tap)

/** Waits until the next tap no longer belongs to a double tap, which takes up to 350 ms. */
const waitForEndOfDoubleTap = () => wait(400)

test('a double tap answers one question; later taps count, even on a question that has just appeared', async () => {
  const answer = vi.fn()
  const screen = await render(<Question index={0} answer={answer} />)
  // Created together, as their times decide, and a busy machine may render slowly.
  const [firstTap, secondTap] = [createTap(), createTap()]
  tapFirstOption(firstTap)
  await screen.rerender(<Question index={1} answer={answer} />)
  // This event was created before the rerender, so it still belongs to the double tap and must not
  // answer question 2.
  tapFirstOption(secondTap)
  expect(answer).toHaveBeenCalledTimes(1)

  await waitForEndOfDoubleTap()
  tapFirstOption()
  expect(answer).toHaveBeenCalledTimes(2)
  await waitForEndOfDoubleTap()
  await screen.rerender(<Question index={2} answer={answer} />)
  // There is no wait after the rerender: a question that has just appeared must still accept a tap
  // if the previous tap is long enough ago.
  tapFirstOption()
  expect(answer).toHaveBeenCalledTimes(3)
})

test('scrolls to the top for each question', async () => {
  const screen = await render(<Question index={0} />)
  const main = page.getByRole('main').element()
  // The 20 options overflow the box of 300 px, so `main` can scroll this far; the next line makes
  // sure that it did.
  main.scrollTo(0, 200)
  expect(main.scrollTop).toBe(200)
  await screen.rerender(<Question index={1} />)
  expect(main.scrollTop).toBe(0)
})

const QUESTIONS = [{ id: 1 }, { id: 2 }, { id: 3 }]
const ANSWERS = ['甲', '乙'].map((text) => ({ value: text, text }))

type TestProps = {
  name: string
  questions?: typeof QUESTIONS
  stepDelayMs?: number
  onComplete?: (answers: Record<number, string>) => void
}

function Test({ name, questions = QUESTIONS, stepDelayMs, onComplete = () => {} }: TestProps) {
  const run = useQuestionnaire<{ id: number }, string>({ name, questions, stepDelayMs, finishDelayMs: 10, onComplete })
  return (
    <QuestionPage
      title="测试"
      onBack={() => {}}
      run={run}
      text={`第${run.question.id}题`}
      options={ANSWERS}
      waiting={{ heading: '正在分析' }}
    />
  )
}

const tap = (name: string) => page.getByRole('button', { name }).click()
const expectQuestion = (id: number) => expect.element(page.getByRole('heading', { name: `第${id}题` })).toBeVisible()

test('resumes unfinished answers only in the same test with the same questions', async () => {
  const first = await render(<Test name="unfinished" stepDelayMs={0} />)
  await tap('甲')
  await expectQuestion(2)
  await tap('乙')
  await expectQuestion(3)
  await first.unmount()

  // The first has another name, the second the same name but other question ids. Both must open at
  // question 1, without the offer to resume.
  for (const other of [
    <Test key="1" name="other" />,
    <Test key="2" name="unfinished" questions={[{ id: 1 }, { id: 5 }]} />,
  ]) {
    const screen = await render(other)
    await expectQuestion(1)
    await screen.unmount()
  }
  await render(<Test name="unfinished" stepDelayMs={0} />)
  await tap('继续上次的测评')
  await expectQuestion(3)
  // Going back to question 2 shows that the answers were restored too, not just the position.
  await tap('上一题')
  await expect.element(page.getByRole('button', { name: '乙' })).toHaveAttribute('aria-pressed', 'true')
})

test('with `stepDelayMs`, the user can go back to change an answer; a finished test starts again', async () => {
  const onComplete = vi.fn()
  const screen = await render(<Test name="automatic" stepDelayMs={0} onComplete={onComplete} />)
  await tap('甲')
  await expectQuestion(2)
  await tap('上一题')
  await expectQuestion(1)
  await tap('乙')
  await expectQuestion(2)
  await tap('甲')
  await expectQuestion(3)
  await tap('乙')
  // With a `finishDelayMs` of 10, the call may come after the tap has returned, so this polls.
  // Exactly one call is expected, with the changed answer 乙 for question 1.
  await expect.poll(() => onComplete.mock.calls).toEqual([[{ 1: '乙', 2: '甲', 3: '乙' }]])
  await screen.unmount()

  await render(<Test name="automatic" />)
  await expectQuestion(1)
})

test('without `stepDelayMs`, the user can change an answer before going on', async () => {
  const onComplete = vi.fn()
  await render(<Test name="manual" onComplete={onComplete} />)
  await expect.element(page.getByRole('button', { name: '下一题' })).toBeDisabled()
  await tap('甲')
  await tap('乙')
  // Two taps leave question 1 in place: the second answer replaces the first, and only 下一题 moves
  // on.
  await expectQuestion(1)
  await tap('下一题')
  await tap('甲')
  await tap('下一题')
  await expect.element(page.getByRole('button', { name: '完成测评' })).toBeDisabled()
  await tap('甲')
  await tap('完成测评')
  await expect.poll(() => onComplete.mock.calls).toEqual([[{ 1: '乙', 2: '甲', 3: '甲' }]])
})
