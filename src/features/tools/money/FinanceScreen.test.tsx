import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { FinanceScreen } from './FinanceScreen'
import { monthlyIncome, stateIncome, transactions } from './finance'

const open = () => render(<FinanceScreen onBack={() => {}} onOpenAssets={() => {}} />)

test('the first use asks for an income, which a tap beside the question does not answer', async () => {
  const onBack = vi.fn()
  const screen = await render(<FinanceScreen onBack={onBack} onOpenAssets={() => {}} />)
  const dialog = screen.getByRole('dialog')
  await dialog.click({ position: { x: 5, y: 5 } })
  expect(onBack).not.toHaveBeenCalled()
  await screen.getByPlaceholder('请输入月收入').fill('１２０００')
  await screen.getByRole('button', { name: '确认设置' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(monthlyIncome.read()).toBe(12_000)
})

test('a category names an expense only while nobody has, and what was entered outlives the sheet', async () => {
  await stateIncome(8000)
  const screen = await open()
  await screen.getByRole('button', { name: '记录新支出' }).click()
  const name = screen.getByPlaceholder('明细名称')
  await screen.getByRole('radio', { name: '购物' }).click()
  await expect.element(name).toHaveValue('购物')
  await name.fill('给妈妈的围巾')
  await screen.getByRole('radio', { name: '娱乐' }).click()
  await screen.getByRole('button', { name: '取消' }).click()

  await screen.getByRole('button', { name: '记录新支出' }).click()
  await expect.element(name).toHaveValue('给妈妈的围巾')
  await screen.getByLabelText('金额').fill('99.5')
  await screen.getByRole('button', { name: '确认保存' }).dblClick()
  await expect.poll(() => transactions.read()).toHaveLength(1)
  expect(transactions.read()[0]).toMatchObject({ name: '给妈妈的围巾', amount: 99.5, category: '娱乐' })
  await expect.element(screen.getByText('示例数据')).not.toBeInTheDocument()
})
