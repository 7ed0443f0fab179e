import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { Notices } from '@/ui/notices'
import { DAY_MS, HOUR_MS } from '@/utils/days'
import { CountdownEventsPage } from './CountdownEventsPage'
import { countdownEvents, createCountdownEvent } from './countdownEvents'

test('a double tap adds only one event, and does not report the emptied title as missing', async () => {
  const screen = await render(<CountdownEventsPage onBack={() => {}} />)
  await screen.getByLabelText('新增倒计时事件').fill('春节回家')
  await screen.getByRole('button', { name: '添加事件' }).dblClick()
  await expect.element(screen.getByRole('listitem')).toHaveTextContent('春节回家')
  await expect.element(screen.getByLabelText('新增倒计时事件')).toHaveAttribute('aria-invalid', 'false')
})

test('if saving fails, says so and keeps the title', async () => {
  vi.spyOn(countdownEvents, 'change').mockResolvedValue(false)
  const screen = await render(
    <>
      <CountdownEventsPage onBack={() => {}} />
      <Notices />
    </>,
  )
  await screen.getByLabelText('新增倒计时事件').fill('春节回家')
  await screen.getByRole('button', { name: '添加事件' }).click()
  await expect.element(screen.getByRole('dialog', { name: '没有保存成功' })).toBeVisible()
  await expect.element(screen.getByLabelText('新增倒计时事件')).toHaveValue('春节回家')
  vi.restoreAllMocks()
})

test('an unfinished title survives a remount', async () => {
  const first = await render(<CountdownEventsPage onBack={() => {}} />)
  await first.getByLabelText('新增倒计时事件').fill('项目上')
  await first.unmount()

  const second = await render(<CountdownEventsPage onBack={() => {}} />)
  await expect.element(second.getByLabelText('新增倒计时事件')).toHaveValue('项目上')
})

test('shows the time left, or that an event has arrived', async () => {
  const inTwoDays = new Date(Date.now() + 2 * DAY_MS + HOUR_MS)
  await countdownEvents.write([createCountdownEvent('旅行', inTwoDays), createCountdownEvent('生日', new Date(0))])
  const screen = await render(<CountdownEventsPage onBack={() => {}} />)
  await expect.element(screen.getByRole('listitem').first()).toHaveTextContent(/旅行剩余 2天 /)
  await expect.element(screen.getByRole('listitem').last()).toHaveTextContent('生日已到时，庆祝一下这个时刻')
})

test('a double tap deletes only one event', async () => {
  await countdownEvents.write(['甲', '乙'].map((title) => createCountdownEvent(title, new Date())))
  const screen = await render(<CountdownEventsPage onBack={() => {}} />)
  await screen.getByRole('button', { name: '删除 甲' }).dblClick()
  await expect.element(screen.getByRole('listitem')).toHaveTextContent('乙')
})
