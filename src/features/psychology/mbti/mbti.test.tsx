import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { answerAll } from '@/test/answerAll'
import { MbtiResultScreen } from './MbtiResultScreen'
import { MbtiTestScreen } from './MbtiTestScreen'

afterEach(() => void vi.useRealTimers())

test('choosing the first option 30 times results in ESTJ, which is not reported again on leaving', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const onComplete = vi.fn()
  const onLeave = vi.fn()
  const screen = await render(<MbtiTestScreen onBack={() => {}} onComplete={onComplete} onLeave={onLeave} />)
  await answerAll(30, /^A /)
  expect(screen.getByText('正在分析你的性格基因...').element()).toBeVisible()
  vi.runOnlyPendingTimers()
  await screen.unmount()
  expect(onComplete.mock.calls).toEqual([['ESTJ']])
  expect(onLeave).not.toHaveBeenCalled()
})

const resultOf = (type: string) => (
  <MbtiResultScreen mbtiType={type} isSample={false} onBack={() => {}} onRetest={() => {}} onHome={() => {}} />
)

test('shows a message if the type is unknown, such as in lower case', async () => {
  const screen = await render(resultOf('infj'))
  await expect.element(screen.getByText('没有找到这个类型')).toBeVisible()
})

test("shows the type selected in the list until the user's own type changes", async () => {
  const screen = await render(resultOf('INFJ'))
  await screen.getByRole('button', { name: '查看其他' }).click()
  await screen.getByRole('button', { name: 'ENTJ' }).click()
  await expect.element(screen.getByRole('heading', { name: 'ENTJ' })).toBeVisible()
  await screen.rerender(resultOf('ISFP'))
  await expect.element(screen.getByRole('heading', { name: 'ISFP' })).toBeVisible()
})
