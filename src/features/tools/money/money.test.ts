import { beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { assets, summarizeAssets } from './assets'
import { summarizeYear, traceBalance } from './figures'
import { type FinanceTransaction, monthlyIncome, transactions } from './finance'
import { restoreFinanceBackup } from './financeBackup'

beforeEach(resetStoreForTests)

const expense = (date: string, amount: number, isFixed = false): FinanceTransaction => ({
  id: `${date} ${amount}`,
  name: '支出',
  category: '其他',
  amount,
  isFixed,
  date,
})

const importFile = async (file: unknown) => {
  const result = await restoreFinanceBackup(file, async () => true)
  if (result.status !== 'imported') throw new Error(result.status)
  return result
}

test('imports the valid records of a file, and completes them', async () => {
  await monthlyIncome.write(9000)
  const { count } = await importFile({
    transactions: [
      { id: 'a', name: '会员', amount: 30, category: '订阅', isFixed: true, date: '2026-02-01' },
      { id: 'a', amount: 5, date: '2026-02-02' },
      // Invalid: without an amount, with an impossible date, and not a record at all.
      { id: 'b', date: '2026-02-03' },
      { id: 'c', amount: 5, date: '2026-02-30' },
      null,
    ],
    // Unusable, too, so the stored income stays.
    income: 0,
    annualIncome: '多',
  })
  expect(count).toBe(2)
  const [first, second] = transactions.read()
  // Its category has been renamed since earlier versions.
  expect(first).toEqual({ id: 'a', name: '会员', amount: 30, category: '还款', isFixed: true, date: '2026-02-01' })
  expect(second).toMatchObject({ name: '其他', category: '其他', isFixed: false })
  // Two records of the file have the same id.
  expect(second!.id).not.toBe('a')
  expect(monthlyIncome.read()).toBe(9000)
})

test('undoing an import restores the replaced records, and keeps those that were added since', async () => {
  const replaced = expense('2026-01-01', 1)
  await transactions.write([replaced])
  const { undo } = await importFile({ transactions: [expense('2026-02-01', 30)] })
  const added = expense('2026-03-01', 7)
  await transactions.change((records) => [added, ...records])
  undo()
  expect(transactions.read()).toEqual([added, replaced])
})

test.each([[undefined], [[]], [{ transactions: {}, income: 0 }], [{ transactions: [{ amount: 5 }] }]])(
  'rejects the file %j without changes',
  async (file) => {
    await transactions.write([expense('2026-01-01', 1)])
    expect(await restoreFinanceBackup(file, async () => true)).toEqual({ status: 'unusable' })
    expect(transactions.read()).toHaveLength(1)
  },
)

test('asks before an import only if it replaces existing records', async () => {
  const mayReplace = vi.fn(async () => false)
  const file = { transactions: [expense('2026-02-01', 5)], income: 8000 }
  const existing = [expense('2026-01-01', 1), expense('2026-01-02', 2)]
  await transactions.write(existing)
  expect(await restoreFinanceBackup(file, mayReplace)).toEqual({ status: 'unchanged' })
  expect(mayReplace).toHaveBeenCalledWith(1, 2)
  expect([transactions.read(), monthlyIncome.read()]).toEqual([existing, null])

  // Neither a file without records nor an import into an empty list replaces any.
  await restoreFinanceBackup({ income: 8000 }, mayReplace)
  await transactions.write([])
  await restoreFinanceBackup(file, mayReplace)
  expect(mayReplace).toHaveBeenCalledOnce()
  expect([transactions.read(), monthlyIncome.read()]).toEqual([file.transactions, 8000])
})

test('undoing the first import restores the samples', async () => {
  const samples = transactions.shown.read()
  expect(samples).not.toEqual([])
  const { undo } = await importFile({ transactions: [expense('2026-01-01', 1)], income: 8000 })
  undo()
  expect(transactions.shown.read()).toBe(samples)
  expect([readText(transactions.key), readText(monthlyIncome.key)]).toEqual([undefined, undefined])
})

test('keeps an asset with an invalid date', () => {
  void writeText(assets.key, '[{"id":"a","name":"存折","amount":500,"type":"cash","date":null}]')
  expect(assets.read()).toEqual([{ id: 'a', name: '存折', amount: 500, type: 'cash', date: '' }])
})

test('shows no samples in place of an unreadable list', () => {
  void writeText(assets.key, '[{"id":')
  expect(assets.shown.read()).toEqual([])
})

test('traces the balance until today, without rounding errors', () => {
  const expenses = [expense('2026-02-01', 0.1), expense('2026-02-03', 0.2), expense('2026-02-28', 50)]
  const trace = (today: string) =>
    traceBalance({ income: 100, transactions: expenses, monthKey: '2026-02', today }).map(({ value }) => value)
  expect(trace('2026-02-03').slice(0, 5)).toEqual([100, 99.9, 99.9, 99.7, undefined])
  // The balance at the start, and after each of the 28 days.
  expect(trace('2026-03-01')).toHaveLength(29)
  expect(trace('2026-03-01').at(-1)).toBe(49.7)
})

test.each([
  // February has no 30th, so the expense of that day isn't counted.
  ['2026-02', '2026-03-01', 29, 60],
  ['2026-03', '2026-03-30', 31, 50],
])('traces the balance of January over the same days as %s, to compare the months', (monthKey, today, count, last) => {
  const expenses = [expense('2026-01-05', 40), expense('2026-01-30', 10)]
  const values = traceBalance({ income: 100, transactions: expenses, monthKey, today }).flatMap(
    ({ value }) => value ?? [],
  )
  expect([values.length, values.at(-1)]).toEqual([count, last])
})

test.each([
  [2026, { income: 3000, expense: 300, fixed: 100, daily: 200, surplus: 2700 }],
  [2025, { income: 12_000, expense: 50, fixed: 0, daily: 50, surplus: 11_950 }],
])('sums up the months of %i that have begun', (year, total) => {
  const expenses = [
    expense('2026-04-01', 7),
    expense('2026-03-31', 200),
    expense('2026-01-01', 100, true),
    expense('2025-12-31', 50),
  ]
  expect(summarizeYear({ monthlyIncome: 1000, transactions: expenses, year, today: '2026-03-15' })).toMatchObject(total)
})

test('leaves debts out of the distribution of assets', () => {
  const entries = [
    { type: 'cash', amount: 10 },
    { type: 'property', amount: 500 },
    { type: 'debt', amount: -200 },
    { type: 'cash', amount: 20 },
  ].map((entry, index) => ({ ...entry, id: String(index), name: '资产', date: '2026-01-28' }))
  expect(summarizeAssets(entries)).toEqual({
    netWorth: 330,
    total: 530,
    debts: 200,
    distribution: [
      { category: 'property', sum: 500 },
      { category: 'cash', sum: 30 },
    ],
  })
})
