import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { replaceStore } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { installTestModel } from '@/test/testModel'
import { Notices } from '@/ui/notices'
import { FinanceScreen } from './FinanceScreen'
import { addFinanceTransaction, monthlyIncome, saveMonthlyIncome, transactions } from './finance'

afterEach(() => void vi.restoreAllMocks())

const open = () => render(<FinanceScreen onBack={() => {}} onOpenAssets={() => {}} />)

test('asks for the income on first use, in a dialog that a tap beside it does not close', async () => {
  const onBack = vi.fn()
  const screen = await render(<FinanceScreen onBack={onBack} onOpenAssets={() => {}} />)
  const dialog = screen.getByRole('dialog')
  await dialog.click({ position: { x: 5, y: 5 } })
  expect(onBack).not.toHaveBeenCalled()
  // Chinese input methods can type full-width digits.
  await screen.getByPlaceholder('请输入月收入').fill('１２０００')
  await screen.getByRole('button', { name: '确认设置' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(monthlyIncome.read()).toBe(12_000)
})

test('a tap on the budget opens the income for editing', async () => {
  await saveMonthlyIncome(8000)
  const screen = await open()
  const income = screen.getByPlaceholder('请输入月收入')
  await screen.getByRole('button', { name: '月预算' }).click()
  await expect.element(income).toHaveValue('8000')
  await income.fill('9,500.50')
  await screen.getByRole('button', { name: '确认设置' }).click()
  await expect.element(income).not.toBeInTheDocument()
  expect(monthlyIncome.read()).toBe(9500.5)
})

test('after the first use, going back from the income only closes its dialog', async () => {
  await saveMonthlyIncome(8000)
  const onBack = vi.fn()
  const screen = await render(<FinanceScreen onBack={onBack} onOpenAssets={() => {}} />)
  await screen.getByRole('button', { name: '月预算' }).click()
  await screen.getByRole('dialog').getByRole('button', { name: '返回' }).click()
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
  expect(onBack).not.toHaveBeenCalled()
})

test('shows a refund with a plus sign', async () => {
  await saveMonthlyIncome(8000)
  await addFinanceTransaction({ name: '退款', amount: -30, category: '购物', isFixed: false })
  await expect.element((await open()).getByText('+¥30', { exact: true })).toBeVisible()
})

test('a category fills in the name only until the user types one', async () => {
  await saveMonthlyIncome(8000)
  const screen = await open()
  await screen.getByRole('button', { name: '记录新支出' }).click()
  const name = screen.getByPlaceholder('明细名称')
  await screen.getByRole('radio', { name: '购物' }).click()
  await expect.element(name).toHaveValue('购物')
  await name.fill('给妈妈的围巾')
  await screen.getByRole('radio', { name: '娱乐' }).click()
  await expect.element(name).toHaveValue('给妈妈的围巾')
})

test('keeps the draft of a closed form, and its category when the kind changes', async () => {
  await saveMonthlyIncome(8000)
  const screen = await open()
  await screen.getByRole('button', { name: '记录新支出' }).click()
  await screen.getByPlaceholder('明细名称').fill('年卡')
  await screen.getByRole('radio', { name: '娱乐' }).click()
  await screen.getByRole('button', { name: '取消' }).click()

  await screen.getByRole('button', { name: '记录新支出' }).click()
  await screen.getByRole('radio', { name: '固定' }).click()
  await screen.getByLabelText('金额').fill('99.5')
  await screen.getByRole('button', { name: '确认保存' }).click()
  await expect
    .poll(() => transactions.read())
    .toMatchObject([{ name: '年卡', amount: 99.5, category: '娱乐', isFixed: true }])
})

test('a double tap saves the first expense only once, and the samples disappear', async () => {
  await saveMonthlyIncome(8000)
  const screen = await open()
  await expect.element(screen.getByText('示例数据')).toBeVisible()
  await screen.getByRole('button', { name: '记录新支出' }).click()
  await screen.getByLabelText('金额').fill('30')
  await screen.getByPlaceholder('明细名称').fill('午饭')
  await screen.getByRole('button', { name: '确认保存' }).dblClick()
  await expect.element(screen.getByText('示例数据')).not.toBeInTheDocument()
  expect(transactions.read()).toHaveLength(1)
})

test('debounces AI requests while the month changes, and never sends samples', async () => {
  const ask = vi.spyOn(aiService, 'generateContentStream').mockResolvedValue('稳健')
  installTestModel()
  await saveMonthlyIncome(8000)
  const screen = await open()
  await expect.element(screen.getByText('示例数据')).toBeVisible()
  await addFinanceTransaction({ name: '午饭', amount: 30, category: '餐饮', isFixed: false })
  await expect.element(screen.getByText('稳健')).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
  expect(ask.mock.lastCall![0]).toContain('餐饮: 30元 (100%)')

  // Clicked without Playwright, whose pauses between clicks can be longer than the debounce.
  const previousMonth = screen.getByRole('button', { name: '上个月' }).element() as HTMLElement
  for (let month = 0; month < 5; month++) previousMonth.click()
  await expect.poll(() => ask.mock.calls.length).toBe(2)
  expect(ask.mock.lastCall![0]).toContain('暂无支出记录')
})

test('keeps the first income in its field if it could not be saved', async () => {
  const screen = await render(
    <>
      <FinanceScreen onBack={() => {}} onOpenAssets={() => {}} />
      <Notices />
    </>,
  )
  const income = screen.getByPlaceholder('请输入月收入')
  await income.fill('12000')
  // After an import, nothing can be saved until the application restarts.
  await replaceStore([], { clear: false })
  await screen.getByRole('button', { name: '确认设置' }).click()
  await screen.getByRole('button', { name: '知道了' }).click()
  await expect.element(income).toHaveValue('12000')
})
