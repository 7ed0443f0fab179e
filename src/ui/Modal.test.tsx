import { useState } from 'react'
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

function Question({ onTapBelow }: { onTapBelow: () => void }) {
  const [isOpen, setOpen] = useState(true)
  return (
    <>
      <button type="button" className="fixed inset-0" onClick={onTapBelow}>
        下面的页面
      </button>
      {isOpen && (
        <Modal title="确定吗" onClose={() => setOpen(false)}>
          {null}
        </Modal>
      )}
    </>
  )
}

test('the second tap of a double tap does not reach what lay below the dialog', async () => {
  const onTapBelow = vi.fn()
  const screen = await render(<Question onTapBelow={onTapBelow} />)
  await screen.getByRole('button', { name: '关闭' }).dblClick()
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
  expect(onTapBelow).not.toHaveBeenCalled()
  await vi.waitFor(async () => {
    await screen.getByRole('button', { name: '下面的页面' }).click()
    expect(onTapBelow).toHaveBeenCalled()
  })
})
