import { useState } from 'react'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { EditorSheet } from './EditorSheet'
import { TextField } from './fields'
import { Notices } from './notices'

const save = vi.fn<() => Promise<boolean | string>>()
const onClose = vi.fn()

function NoteSheet() {
  const [text, setText] = useState('')
  return (
    <EditorSheet title="记一笔" onClose={onClose} save={save} changed={text !== ''}>
      <TextField label="内容" required autoFocus value={text} onChange={setText} />
      {/* So long a form that its end is outside the screen. */}
      <div className="h-dvh" />
    </EditorSheet>
  )
}
const open = () =>
  render(
    <>
      <NoteSheet />
      <Notices />
    </>,
  )
beforeEach(() => {
  save.mockReset()
  onClose.mockReset()
})
afterEach(() => void vi.restoreAllMocks())

test.each([
  ['`save` resolves to `false`', async () => false, '没有保存成功'],
  ['`save` rejects', () => Promise.reject(new Error('closed')), '没有保存成功'],
  ['`save` resolves to what must be corrected', async () => '太短了', '太短了'],
])('stays open and shows an error if %s', async (_name, fail, problem) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  save.mockImplementationOnce(fail)
  const screen = await open()
  await screen.getByLabelText('内容').fill('冬至')
  await screen.getByRole('button', { name: '保存' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent(problem)
  await expect.element(screen.getByRole('alert')).toBeInViewport()
  expect(onClose).not.toHaveBeenCalled()
})

test('saves only once on a double tap, and closes when that has succeeded', async () => {
  let finishSaving = (_isSaved: boolean) => {}
  save.mockReturnValueOnce(
    new Promise((resolve) => {
      finishSaving = resolve
    }),
  )
  const screen = await open()
  await screen.getByLabelText('内容').fill('冬至')
  const button = screen.getByRole('button', { name: '保存' }).element() as HTMLButtonElement
  // Not the locator's `click`, which would wait until the button is enabled again.
  button.click()
  button.click()
  expect(onClose).not.toHaveBeenCalled()
  finishSaving(true)
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce())
  expect(save).toHaveBeenCalledOnce()
})

test('asks before it discards unsaved changes', async () => {
  const screen = await open()
  const text = screen.getByLabelText('内容')
  await expect.element(text).toHaveFocus()
  await userEvent.keyboard('冬至')
  await screen.getByRole('button', { name: '关闭' }).click()
  await screen.getByRole('button', { name: '继续编辑' }).click()
  await expect.element(text).toHaveValue('冬至')
  await screen.getByRole('button', { name: '取消' }).click()
  expect(onClose).not.toHaveBeenCalled()
  await screen.getByRole('button', { name: '放弃修改' }).click()
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce())
})

test('shows an error at a required field that is empty or blank, and does not save', async () => {
  const screen = await open()
  for (const typed of ['', '  ']) {
    await screen.getByLabelText('内容').fill(typed)
    await screen.getByRole('button', { name: '保存' }).click()
    await expect.element(screen.getByRole('alert')).toHaveTextContent('请填写「内容」')
    await expect.element(screen.getByLabelText('内容')).toHaveFocus()
  }
  expect(save).not.toHaveBeenCalled()
})

test('shows the whole field, and then an error, above the keyboard of a phone held sideways', async () => {
  onTestFinished(() => page.viewport(390, 844))
  await page.viewport(844, 180)
  const screen = await open()
  await expect.element(screen.getByLabelText('内容')).toBeInViewport({ ratio: 1 })
  save.mockResolvedValueOnce('太短了')
  await userEvent.keyboard('冬{Enter}')
  await expect.element(screen.getByRole('alert')).toBeInViewport({ ratio: 0.9 })
})
