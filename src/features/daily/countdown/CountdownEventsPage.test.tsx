import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { CountdownEventsPage } from './CountdownEventsPage'

test('a double tap adds an event once, and a title in the making outlives the page', async () => {
  const first = await render(<CountdownEventsPage onBack={() => {}} />)
  await first.getByLabelText('新增倒计时事件').fill('春节回家')
  await first.getByRole('button', { name: '添加事件' }).dblClick()
  await expect.element(first.getByRole('listitem')).toHaveTextContent('春节回家')
  await first.getByLabelText('新增倒计时事件').fill('项目上')
  await first.unmount()

  const second = await render(<CountdownEventsPage onBack={() => {}} />)
  await expect.element(second.getByLabelText('新增倒计时事件')).toHaveValue('项目上')
})
