import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { QuestionPage } from './QuestionPage'

const options = Array.from({ length: 20 }, (_, value) => ({ value, text: `选项${value}` }))

const Question = ({ index, answer = () => {} }: { index: number; answer?: () => void }) => (
  <div style={{ height: 300 }}>
    <QuestionPage
      title="测试"
      onBack={() => {}}
      run={{ index, total: 2, chosen: undefined, finished: false, answer }}
      text={`第${index + 1}题`}
      options={options}
      waiting={{ heading: '正在分析' }}
    />
  </div>
)

test('a double tap answers no question that nobody has read', async () => {
  const answer = vi.fn()
  const screen = await render(<Question index={0} answer={answer} />)
  const tap = () =>
    page
      .getByRole('button', { name: '选项0' })
      .element()
      .dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }))
  tap()
  await screen.rerender(<Question index={1} answer={answer} />)
  tap()
  expect(answer).toHaveBeenCalledTimes(1)
})

test('a question begins at its top, wherever the one before was left', async () => {
  const screen = await render(<Question index={0} />)
  const main = page.getByRole('main').element()
  main.scrollTo(0, 200)
  expect(main.scrollTop).toBe(200)
  await screen.rerender(<Question index={1} />)
  expect(main.scrollTop).toBe(0)
})
