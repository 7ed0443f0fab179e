import { expect, test } from 'vitest'
import { type Locator, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { SudokuScreen } from './SudokuScreen'

test('a tap enters a digit, a long press notes it, and keys move through the grid', async () => {
  const screen = await render(<SudokuScreen onBack={() => {}} />)
  await expect.element(screen.getByRole('button', { name: '提交验证' })).toBeEnabled()
  await expect.element(screen.getByRole('tab', { name: '一般 🔒' })).toBeDisabled()

  const cell = screen.getByRole('button', { name: /列，空$/ }).first()
  const name = cell.element().ariaLabel!.replace('空', '')
  await cell.click()
  const digit = screen.getByRole('button', { name: /^输入数字/, disabled: false }).first()
  const value = digit.element().textContent!
  await digit.click({ delay: 700 })
  await expect.element(screen.getByRole('button', { name: `${name}笔记 ${value}` })).toBeVisible()
  const touch = (target: Locator, ...types: string[]) => {
    for (const type of types) target.element().dispatchEvent(new PointerEvent(type, { bubbles: true }))
  }
  // Two thumbs that start to scroll.
  touch(digit, 'pointerdown', 'pointerdown', 'pointercancel', 'pointercancel')
  await new Promise((resolve) => setTimeout(resolve, 600))
  await expect.element(screen.getByRole('button', { name: `${name}笔记 ${value}` })).toBeVisible()
  await digit.click()
  const filled = screen.getByRole('button', { name: `${name}${value}`, exact: true })
  await expect.element(filled).toBeVisible()
  // A second finger gets no `click`.
  touch(filled, 'pointerdown')
  touch(screen.getByRole('button', { name: '清除数字' }), 'pointerdown', 'pointerup')
  await expect.element(screen.getByRole('button', { name: `${name}笔记 ${value}` })).toBeVisible()

  await screen.getByRole('button', { name: '5行5列' }).click()
  await userEvent.keyboard('{ArrowUp}{ArrowLeft}{ArrowLeft}')
  await expect.element(screen.getByRole('button', { name: '4行3列', pressed: true })).toHaveFocus()
})
