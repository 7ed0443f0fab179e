import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Modal } from './Modal'

test('a dialog stays open however often Escape is pressed, until it may close', async () => {
  const mayDismiss = vi.fn(() => false)
  const onClose = vi.fn()
  const screen = await render(
    <Modal title="修改配置" onClose={onClose} mayDismiss={mayDismiss}>
      <p>还没有保存的内容</p>
    </Modal>,
  )
  for (const times of [1, 2, 3]) {
    await userEvent.keyboard('{Escape}')
    await vi.waitFor(() => expect(mayDismiss).toHaveBeenCalledTimes(times))
    expect(screen.container.querySelector('dialog:modal')).not.toBeNull()
  }
  mayDismiss.mockReturnValue(true)
  await userEvent.keyboard('{Escape}')
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce())
})
