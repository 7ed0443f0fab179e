import { Activity, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Modal } from './Modal'

test('stays open, however often Escape is pressed, until `mayDismiss` allows closing', async () => {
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

/** A button that asks a question. It and the answer fill the screen, so a second tap hits whatever has appeared. */
function Question({ onAnswer }: { onAnswer: () => void }) {
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <button type="button" className="fixed inset-0" onClick={() => setOpen(true)}>
        清空
      </button>
      {isOpen && (
        <Modal title="确定吗" kind="page" onClose={() => setOpen(false)}>
          <button
            type="button"
            className="fixed inset-0"
            onClick={() => {
              onAnswer()
              setOpen(false)
            }}
          >
            清空数据
          </button>
        </Modal>
      )}
    </>
  )
}

test('shows a focus ring on the close button only to users of a keyboard, and returns the focus', async () => {
  const screen = await render(<Question onAnswer={() => {}} />)
  const open = screen.getByRole('button', { name: '清空' })
  const close = screen.getByRole('button', { name: '关闭' })
  await open.click()
  await expect.element(close).toBeVisible()
  expect(close.element().matches(':focus-visible')).toBe(false)
  await userEvent.keyboard('{Escape}')
  await expect.element(open).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(close).toHaveFocus()
  expect(close.element().matches(':focus-visible')).toBe(true)
})

test('shows no focus ring if a dialog opens while a text field has the focus', async () => {
  const screen = await render(<input aria-label="昵称" />)
  await screen.getByLabelText('昵称').fill('小满')
  await screen.rerender(
    <>
      <input aria-label="昵称" />
      <Modal title="修改还没有保存" onClose={() => {}}>
        <p>现在离开，刚才填写的内容不会保留。</p>
      </Modal>
    </>,
  )
  await expect.element(screen.getByRole('dialog')).toHaveFocus()
})

test('a double tap neither hits the dialog that it opens, nor reopens the one that it closes', async () => {
  const onAnswer = vi.fn()
  const screen = await render(<Question onAnswer={onAnswer} />)
  const answer = screen.getByRole('button', { name: '清空数据' })
  await screen.getByRole('button', { name: '清空' }).dblClick()
  await expect.element(answer).toBeVisible()
  expect(onAnswer).not.toHaveBeenCalled()

  // Until a tap no longer belongs to the double tap.
  await new Promise((resolve) => setTimeout(resolve, 400))
  await answer.dblClick()
  await expect.element(answer).not.toBeInTheDocument()
  expect(onAnswer).toHaveBeenCalledOnce()
})

function NestedDialogs() {
  const [isOuterOpen, setOuterOpen] = useState(true)
  const [isInnerOpen, setInnerOpen] = useState(false)
  return (
    isOuterOpen && (
      <Modal title="涂鸦" onClose={() => setOuterOpen(false)}>
        <button type="button" onClick={() => setInnerOpen(true)}>
          看看已保存的
        </button>
        {isInnerOpen && (
          <Modal title="已保存的涂鸦" onClose={() => setInnerOpen(false)}>
            <input aria-label="名字" />
          </Modal>
        )}
      </Modal>
    )
  )
}

test('when a covered screen reappears, the inner of two dialogs is still above the outer one', async () => {
  const draw = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <NestedDialogs />
    </Activity>
  )
  const screen = await render(draw('visible'))
  await screen.getByRole('button', { name: '看看已保存的' }).click()
  const field = screen.getByLabelText('名字')
  await expect.element(field).toBeVisible()
  await screen.rerender(draw('hidden'))
  await screen.rerender(draw('visible'))
  await field.click()
  await userEvent.keyboard('{Escape}')
  await expect.element(field).not.toBeInTheDocument()
  await expect.element(screen.getByRole('button', { name: '看看已保存的' })).toBeVisible()
})

test('a dialog stays open if its screen is covered and reappears at once', async () => {
  const onClose = vi.fn()
  const draw = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <Modal title="专注完成" onClose={onClose}>
        <p>休息一下吧。</p>
      </Modal>
    </Activity>
  )
  const screen = await render(draw('visible'))
  // Several times, as the `close` event only sometimes arrives after the dialog has opened again.
  for (let times = 0; times < 20; times++) {
    await screen.rerender(draw('hidden'))
    await screen.rerender(draw('visible'))
  }
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(screen.container.querySelector('dialog:modal')).not.toBeNull()
  expect(onClose).not.toHaveBeenCalled()
})
