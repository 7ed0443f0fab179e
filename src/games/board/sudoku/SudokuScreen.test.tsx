import { Activity } from 'react'
import { expect, test } from 'vitest'
import { type Locator, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { SudokuScreen } from './SudokuScreen'

/** Opens a new puzzle, and selects its first empty cell. `digit` is the key of a digit that is valid there. */
async function openPuzzle() {
  const screen = await render(<SudokuScreen onBack={() => {}} />)
  await expect.element(screen.getByRole('button', { name: '提交验证' })).toBeEnabled()
  const emptyCell = screen.getByRole('button', { name: /列，空$/ }).first()
  const position = emptyCell.element().ariaLabel!.replace('空', '')
  await emptyCell.click()
  const digit = screen.getByRole('button', { name: /^输入数字/, disabled: false }).first()
  const value = digit.element().textContent!
  return {
    screen,
    digit,
    empty: screen.getByRole('button', { name: `${position}空` }),
    noted: screen.getByRole('button', { name: `${position}笔记 ${value}` }),
    filled: screen.getByRole('button', { name: `${position}${value}`, exact: true }),
  }
}

const touch = (target: Locator, ...types: string[]) => {
  for (const type of types) target.element().dispatchEvent(new PointerEvent(type, { bubbles: true }))
}

test('a long press notes a digit, and a tap enters it', async () => {
  const { digit, noted, filled } = await openPuzzle()
  await digit.click({ delay: 700 })
  await expect.element(noted).toBeVisible()
  await digit.click()
  await expect.element(filled).toBeVisible()
})

test('a long press ends when another screen covers this one', async () => {
  const cover = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <SudokuScreen onBack={() => {}} />
    </Activity>
  )
  const screen = await render(cover('visible'))
  const submit = screen.getByRole('button', { name: '提交验证' })
  await expect.element(submit).toBeEnabled()
  // The mouse may still be over the key, where an earlier test left it, and would then end the press by leaving it.
  await submit.hover()
  touch(screen.getByRole('button', { name: '输入数字 5' }), 'pointerdown')
  await expect.element(screen.getByText('笔记模式')).toBeVisible()
  await screen.rerender(cover('hidden'))
  await screen.rerender(cover('visible'))
  await expect.element(submit).toBeVisible()
  expect(screen.getByText('笔记模式').query()).toBeNull()
})

test('two thumbs that start to scroll on a key note nothing', async () => {
  const { digit, empty } = await openPuzzle()
  touch(digit, 'pointerdown', 'pointerdown', 'pointercancel', 'pointercancel')
  // Longer than a long press.
  await new Promise((resolve) => setTimeout(resolve, 600))
  await expect.element(empty).toBeVisible()
})

test('a second finger can clear a cell, although it gets no `click`', async () => {
  const { screen, digit, empty, filled } = await openPuzzle()
  await digit.click()
  await expect.element(filled).toBeVisible()
  touch(filled, 'pointerdown')
  touch(screen.getByRole('button', { name: '清除数字' }), 'pointerdown', 'pointerup')
  await expect.element(empty).toBeVisible()
})

test('arrow keys move the selection and the focus', async () => {
  const { screen } = await openPuzzle()
  await screen.getByRole('button', { name: '5行5列' }).click()
  await userEvent.keyboard('{ArrowUp}{ArrowLeft}{ArrowLeft}')
  await expect.element(screen.getByRole('button', { name: '4行3列', pressed: true })).toHaveFocus()
})

test('harder levels are locked at first', async () => {
  const { screen } = await openPuzzle()
  await expect.element(screen.getByRole('tab', { name: '一般 🔒' })).toBeDisabled()
})
