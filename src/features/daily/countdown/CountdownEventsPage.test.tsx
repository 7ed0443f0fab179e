import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { CountdownEventsPage } from './CountdownEventsPage'
import { countdownEvents, createCountdownEvent } from './countdownEvents'

test('a double tap adds only one event, and an unfinished title survives a remount', async () => {
  const first = await render(<CountdownEventsPage onBack={() => {}} />)
  await first.getByLabelText('新增倒计时事件').fill('春节回家')
  await first.getByRole('button', { name: '添加事件' }).dblClick()
  await expect.element(first.getByRole('listitem')).toHaveTextContent('春节回家')
  await expect.element(first.getByLabelText('新增倒计时事件')).toHaveAttribute('aria-invalid', 'false')
  await first.getByLabelText('新增倒计时事件').fill('项目上')
  await first.unmount()

  const second = await render(<CountdownEventsPage onBack={() => {}} />)
  await expect.element(second.getByLabelText('新增倒计时事件')).toHaveValue('项目上')
})

test('a double tap deletes only one event', async () => {
  await countdownEvents.write(['甲', '乙'].map((title) => createCountdownEvent(title, new Date('2099-01-01'))))
  const screen = await render(<CountdownEventsPage onBack={() => {}} />)
  await screen.getByRole('button', { name: '删除 甲' }).dblClick()
  await expect.element(screen.getByRole('listitem')).toHaveTextContent('乙')
})
