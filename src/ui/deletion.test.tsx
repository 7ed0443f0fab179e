import { object, string } from 'valibot'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { storedList } from '@/platform/storedValue'
import { deleteRecord } from './deletion'
import { Modal } from './Modal'
import { Notices } from './notices'

const notes = storedList('notes', object({ id: string(), text: string() }))
const [first, second, third] = [
  { id: '1', text: '立春' },
  { id: '2', text: '雨水' },
  { id: '3', text: '惊蛰' },
]

test('deletes all records with the same id, and an undo puts them back in their place', async () => {
  const sameId = { ...second, text: '春分' }
  await notes.write([first, second, sameId, third])
  const screen = await render(<Notices />)
  deleteRecord(notes, second, '雨水')
  expect(notes.read()).toEqual([first, third])
  // Next to the undo button, for screen readers.
  await expect.element(screen.getByText('已删除「雨水」')).toHaveFocus()
  await screen.getByRole('button', { name: '撤销' }).click()
  expect(notes.read()).toEqual([first, second, sameId, third])
})

test('the undo button can be tapped above an open dialog', async () => {
  await notes.write([first])
  const screen = await render(
    <>
      <Modal title="记一笔" onClose={() => {}}>
        内容
      </Modal>
      <Notices />
    </>,
  )
  deleteRecord(notes, first, '立春')
  await screen.getByRole('button', { name: '撤销' }).click()
  expect(notes.read()).toEqual([first])
})

test('calls `afterwards` when the application is hidden, but not after an undo', async () => {
  await notes.write([first])
  const screen = await render(<Notices />)
  const afterwards = vi.fn()
  deleteRecord(notes, first, '立春', afterwards)
  await screen.getByRole('button', { name: '撤销' }).click()
  dispatchEvent(new Event('pagehide'))
  expect(afterwards).not.toHaveBeenCalled()

  deleteRecord(notes, first, '立春', afterwards)
  dispatchEvent(new Event('pagehide'))
  expect(afterwards).toHaveBeenCalledOnce()
})

test('shows only 40 characters of a long name, and splits no emoji', async () => {
  await notes.write([first])
  const screen = await render(<Notices />)
  deleteRecord(notes, first, '👨‍👩‍👧'.repeat(41))
  await expect.element(screen.getByText(`已删除「${'👨‍👩‍👧'.repeat(40)}…」`)).toBeVisible()
})
