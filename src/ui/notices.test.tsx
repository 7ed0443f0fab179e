import { useState } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { MINUTE_MS } from '@/utils/days'
import { Modal } from './Modal'
import { Notices, toast } from './notices'

afterEach(() => void vi.useRealTimers())

const TOAST_MS = 3000

test('shows a toast for its full time, even if it was created before the first render', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  toast('存储空间已满')
  vi.advanceTimersByTime(2 * TOAST_MS)
  const screen = await render(<Notices />)
  const message = screen.getByText('存储空间已满')
  await expect.element(message).toBeVisible()
  vi.advanceTimersByTime(2 * TOAST_MS)
  await expect.element(message).not.toBeInTheDocument()
})

test('a dialog that opens does not extend the time of a toast', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  toast('已复制')
  const screen = await render(<Notices />)
  const message = screen.getByText('已复制')
  vi.advanceTimersByTime(TOAST_MS - 1000)
  await screen.rerender(
    <>
      <Modal title="代理设置" onClose={() => {}}>
        服务器地址
      </Modal>
      <Notices />
    </>,
  )
  await expect.element(message).toBeVisible()
  vi.advanceTimersByTime(1500)
  // Lets React render.
  await Promise.resolve()
  expect(message.query()).toBeNull()
})

function ClosingDialog() {
  const [open, setOpen] = useState(true)
  const finish = () => {
    setOpen(false)
    toast('目标已更新')
  }
  return (
    <>
      {open && (
        <Modal title="评估" onClose={finish}>
          第一题
        </Modal>
      )}
      <Notices />
    </>
  )
}

test('shows a toast that appears while a dialog closes', async () => {
  const screen = await render(<ClosingDialog />)
  await screen.getByRole('button', { name: '关闭' }).click()
  await expect.element(screen.getByText('目标已更新')).toBeVisible()
})

test('an offer to undo stays while its button has the focus', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  const screen = await render(<Notices />)
  toast('已删除', { action: { label: '撤销', run: () => {} } })
  const undo = screen.getByRole('button', { name: '撤销' })
  await expect.element(undo).toBeVisible()
  const button = undo.element() as HTMLElement
  button.focus()
  vi.advanceTimersByTime(MINUTE_MS)
  await expect.element(undo).toBeVisible()
  button.blur()
  vi.advanceTimersByTime(MINUTE_MS)
  await expect.element(undo).not.toBeInTheDocument()
})
