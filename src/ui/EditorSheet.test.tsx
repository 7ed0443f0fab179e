import { useState } from 'react'
import { object, string } from 'valibot'
import { beforeEach, expect, test, vi } from 'vitest'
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
      <TextField label="内容" required value={text} onChange={setText} />
    </EditorSheet>
  )
}
beforeEach(() => {
  save.mockReset()
  onClose.mockReset()
})

test('closes only once the record is kept, and takes no second tap meanwhile', async () => {
  const screen = await render(<NoteSheet />)
  const button = screen.getByRole('button', { name: '保存' })
  await screen.getByLabelText('内容').fill('冬至')
  save.mockResolvedValueOnce(false)
  await button.click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('没有保存成功')
  expect(onClose).not.toHaveBeenCalled()

  let keep = (_kept: boolean) => {}
  save.mockReturnValueOnce(new Promise((resolve) => (keep = resolve)))
  const element = button.element() as HTMLButtonElement
  element.click()
  element.click()
  keep(true)
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce())
  expect(save).toHaveBeenCalledTimes(2)
})

test('a required field that is empty or blank says so itself', async () => {
  const screen = await render(<NoteSheet />)
  for (const typed of ['', '  ']) {
    await screen.getByLabelText('内容').fill(typed)
    await screen.getByRole('button', { name: '保存' }).click()
    await expect.element(screen.getByRole('alert')).toHaveTextContent('请填写内容')
    await expect.element(screen.getByLabelText('内容')).toHaveFocus()
  }
  expect(save).not.toHaveBeenCalled()
})

test('a deletion can be taken back while a sheet is open, and what follows it waits for that', async () => {
  const [first, second, third] = ['1', '2', '3'].map((id) => ({ id, text: id }))
  await notes.write([first!, second!, third!])
  const screen = await render(
    <>
      <NoteSheet />
      <Notices />
    </>,
  )
  const afterwards = vi.fn()
  deleteRecord(notes, second!, '第二条', afterwards)
  expect(notes.read()).toEqual([first, third])
  await screen.getByRole('button', { name: '撤销' }).click()
  expect(notes.read()).toEqual([first, second, third])

  deleteRecord(notes, first!, '第一条', afterwards)
  expect(afterwards).not.toHaveBeenCalled()
  dispatchEvent(new Event('pagehide'))
  expect(afterwards).toHaveBeenCalledOnce()
})
