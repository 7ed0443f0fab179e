import { useState } from 'react'
import { expect, test } from 'vitest'
import { type RenderResult, render } from 'vitest-browser-react'
import { askToDelete } from './deletion'
import { startRestoringFocus } from './lostFocus'
import { Notices, toast } from './notices'

startRestoringFocus()

const NAMES = ['雨水', '惊蛰', '春分']

function List({ offersUndo = false }) {
  const [names, setNames] = useState(NAMES)
  const remove = async (name: string) => {
    if (!(await askToDelete('删除这个节气？'))) return
    setNames(names.filter((other) => other !== name))
    if (offersUndo) toast('已删除', { action: { label: '撤销', run: () => setNames(names) } })
  }
  return (
    <main>
      <h2>节气</h2>
      <ul>
        {names.map((name) => (
          <li key={name}>
            <span>{name}</span>
            <button type="button" onClick={() => remove(name)}>
              {`删除 ${name}`}
            </button>
          </li>
        ))}
      </ul>
      {names.length === 0 && <p>还没有节气</p>}
      <Notices />
    </main>
  )
}

async function remove(screen: RenderResult, name: string) {
  await screen.getByRole('button', { name: `删除 ${name}` }).click()
  await screen.getByRole('button', { name: '删除', exact: true }).click()
}

test('after a deletion, the focus is next to the undo button, then at the restored row', async () => {
  const screen = await render(<List offersUndo />)
  await remove(screen, '惊蛰')
  await expect.element(screen.getByText('已删除')).toHaveFocus()
  await screen.getByRole('button', { name: '撤销' }).click()
  await expect.element(screen.getByText('惊蛰', { exact: true })).toHaveFocus()
})

test('without an undo button, the focus moves to the next row, or the heading, or the text of an empty list', async () => {
  const screen = await render(<List />)
  await remove(screen, '惊蛰')
  await expect.element(screen.getByText('春分', { exact: true })).toHaveFocus()
  await remove(screen, '春分')
  await expect.element(screen.getByRole('heading', { name: '节气' })).toHaveFocus()
  await remove(screen, '雨水')
  await expect.element(screen.getByText('还没有节气')).toHaveFocus()
})

test('if the focused button is disabled, the focus moves to the next one', async () => {
  const draw = (isFirst: boolean) => (
    <main>
      <button type="button" disabled={isFirst}>
        上移
      </button>
      <button type="button">下移</button>
    </main>
  )
  const screen = await render(draw(false))
  await screen.getByRole('button', { name: '上移' }).click()
  await screen.rerender(draw(true))
  await expect.element(screen.getByRole('button', { name: '下移' })).toHaveFocus()
})
