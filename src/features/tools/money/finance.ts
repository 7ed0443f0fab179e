import { boolean, fallback, type InferOutput, nullable, object, pipe, transform } from 'valibot'
import { readText, writeText } from '@/platform/keyValueStore'
import { DateKey, plainText, type StoredValue, saveRecord, saveValue, storedValue } from '@/platform/storedValue'
import { NonEmptyText } from '@/services/prompts/answerFields'
import { getDateKey } from '@/utils/days'
import { createId } from '@/utils/ids'
import { Amount } from './amounts'
import { listWithSamples } from './listWithSamples'

export const FINANCE_FIXED_CATEGORIES = ['房租', '房贷', '保险', '还款']
export const FINANCE_DAILY_CATEGORIES = ['餐饮', '交通', '购物', '娱乐']
const OTHER_CATEGORY = '其他'

/** Earlier versions had the category 订阅, which is now part of 还款. */
const Category = pipe(
  fallback(NonEmptyText, OTHER_CATEGORY),
  transform((label) => (label === '订阅' ? '还款' : label)),
)

export const FinanceTransactionSchema = pipe(
  object({
    id: fallback(NonEmptyText, () => createId()),
    name: fallback(NonEmptyText, ''),
    amount: Amount,
    category: Category,
    isFixed: fallback(boolean(), false),
    date: DateKey,
  }),
  transform((record) => (record.name ? record : { ...record, name: record.category })),
)
/** An expense in yuan; the amount of a refund is negative. */
export type FinanceTransaction = InferOutput<typeof FinanceTransactionSchema>

const SAMPLE_FINANCE_TRANSACTIONS: readonly FinanceTransaction[] = [
  { id: '1', name: '信用卡分期', category: '还款', amount: 3460, date: '2026-01-09', isFixed: true },
  { id: '2', name: '房贷', category: '房贷', amount: 4360, date: '2026-01-05', isFixed: true },
  { id: '3', name: '房租', category: '房租', amount: 1800, date: '2026-01-10', isFixed: true },
  { id: '4', name: '中餐外卖', category: '餐饮', amount: 45, date: '2026-01-21', isFixed: false },
  { id: '5', name: '打车去公司', category: '交通', amount: 32, date: '2026-01-20', isFixed: false },
  { id: '6', name: '超市采购', category: '购物', amount: 210, date: '2026-01-18', isFixed: false },
]

/** The newest record first. */
export const transactions = listWithSamples(
  'financeTransactions',
  FinanceTransactionSchema,
  SAMPLE_FINANCE_TRANSACTIONS,
)

const storedAmount = (key: string): StoredValue<number | null> => storedValue(key, nullable(Amount), () => null)

export const monthlyIncome = storedAmount('financeMonthlyIncome')
export const cutoffLine = storedAmount('financeCutoffLine')
/** Comes only from imports. The year view doesn't use it. */
export const annualIncome = storedAmount('financeAnnualIncome')

const DEFAULT_CUTOFF = 3000

/** The balance at or below which a month is at risk. */
export const effectiveCutoffLine = { read: () => cutoffLine.read() ?? DEFAULT_CUTOFF, subscribe: cutoffLine.subscribe }

const HAS_USED_KEY = 'hasUsedFinance'
export const hasUsedFinance = { ...plainText(HAS_USED_KEY), read: () => !!readText(HAS_USED_KEY) }

/** Also ends the first use, or the screen would ask for the income again. */
export function saveMonthlyIncome(income: number): Promise<boolean> {
  void writeText(HAS_USED_KEY, 'true')
  return saveValue(monthlyIncome, income)
}

export const addFinanceTransaction = (entry: Omit<FinanceTransaction, 'id' | 'date'>): Promise<boolean> =>
  saveRecord(transactions, { ...entry, id: createId(), date: getDateKey() })
