import { useState } from 'react'
import { object, string } from 'valibot'
import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { storedList } from '@/platform/storedValue'
import { deleteRecord } from './deletion'
import { EditorSheet } from './EditorSheet'
import { TextField } from './fields'
import { Notices } from './notices'

const notes = storedList('notes', object({ id: string(), text: string() }))
const save = vi.fn<() => Promise<boolean | string>>()
const onClose = vi.fn()

function NoteSheet() {
  const [text, setText] = useState('')
  return (
    <EditorSheet title="记一笔" onClose={onClose} save={save} changed={text !== ''}>
      <TextField label="内容" required autoFocus value={text} onChange={setText} />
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

test('closes only after the record was saved, and saves once on a double tap', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const screen = await open()
  const button = screen.getByRole('button', { name: '保存' })
  await screen.getByLabelText('内容').fill('冬至')
  const problem = screen.getByRole('alert')
  const failures = [async () => false, () => Promise.reject(new Error('closed')), async () => '太短了']
  for (const fail of failures) {
    save.mockImplementationOnce(fail)
    await button.click()
    await expect.element(problem).toBeInViewport()
  }
  await expect.element(problem).toHaveTextContent('太短了')
  expect(onClose).not.toHaveBeenCalled()

  let finishSaving = (_isSaved: boolean) => {}
  save.mockReturnValueOnce(new Promise((resolve) => (finishSaving = resolve)))
  const element = button.element() as HTMLButtonElement
  element.click()
  element.click()
  finishSaving(true)
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce())
  expect(save).toHaveBeenCalledTimes(4)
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

test('offers to undo a deletion above an open sheet, and runs `afterwards` once the offer has ended', async () => {
  const [first, second, third] = ['1', '2', '3'].map((id) => ({ id, text: id }))
  const twin = { id: '2', text: '同号' }
  await notes.write([first!, second!, twin, third!])
  const screen = await open()
  const afterwards = vi.fn()
  deleteRecord(notes, second!, '第二条', afterwards)
  expect(notes.read()).toEqual([first, third])
  await screen.getByRole('button', { name: '撤销' }).click()
  expect(notes.read()).toEqual([first, second, twin, third])

  deleteRecord(notes, first!, '👨‍👩‍👧'.repeat(41), afterwards)
  await expect.element(screen.getByText(`已删除「${'👨‍👩‍👧'.repeat(40)}…」`)).toBeVisible()
  expect(afterwards).not.toHaveBeenCalled()
  dispatchEvent(new Event('pagehide'))
  expect(afterwards).toHaveBeenCalledOnce()
})
