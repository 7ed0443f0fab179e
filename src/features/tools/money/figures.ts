import { sumAmounts } from '@/services/money'
import { formatDay } from '@/utils/days'
import { roundTo } from '@/utils/numbers'
import { countDaysInMonth, getMonthKey, parseMonthKey, shiftMonth } from '../months'
import type { FinanceTransaction } from './finance'

type Transactions = readonly FinanceTransaction[]

const getDayOfMonth = (dateKey: string) => Number(dateKey.slice(8))

export const pickMonth = (transactions: Transactions, monthKey: string) =>
  transactions.filter(({ date }) => getMonthKey(date) === monthKey)

export function summarizeExpenses(transactions: Transactions) {
  const expense = sumAmounts(transactions)
  const fixed = sumAmounts(transactions.filter(({ isFixed }) => isFixed))
  return { expense, fixed, daily: roundTo(expense - fixed, 2) }
}

type BalanceInput = { income: number; transactions: Transactions; monthKey: string; today: string }

/**
 * The balance at the start of a month and after each of its days; in the current month, `undefined` for the days after
 * today. To compare months, pass the transactions of another one: only the day of the month counts.
 */
export function traceBalance({ income, transactions, monthKey, today }: BalanceInput) {
  const dayCount = countDaysInMonth(monthKey)
  const lastDay = getMonthKey(today) === monthKey ? getDayOfMonth(today) : dayCount
  const spent = new Array<number>(dayCount + 1).fill(0)
  for (const { date, amount } of transactions) {
    // A longer month that is compared also has later days.
    if (getDayOfMonth(date) <= dayCount) spent[getDayOfMonth(date)]! += amount
  }
  let balance = income
  return spent.map((amount, day) => {
    balance = roundTo(balance - amount, 2)
    return { label: `${day}日`, value: day <= lastDay ? balance : undefined }
  })
}

type YearInput = { monthlyIncome: number | null; transactions: Transactions; year: number; today: string }

/** Totals of a year. For the current year, counts only the months that have begun. */
export function summarizeYear({ monthlyIncome, transactions, year, today }: YearInput) {
  const current = parseMonthKey(getMonthKey(today))
  const monthCount = year === current.year ? current.month : 12
  const january = getMonthKey(formatDay({ year, month: 1, day: 1 }))
  const months = Array.from({ length: monthCount }, (_, index) => pickMonth(transactions, shiftMonth(january, index)))
  const yearTransactions = months.flat()
  const total = summarizeExpenses(yearTransactions)
  const yearIncome = monthlyIncome === null ? null : roundTo(monthlyIncome * monthCount, 2)
  return {
    ...total,
    months: months.map((records, index) => ({ label: `${index + 1}月`, value: sumAmounts(records) })),
    transactions: yearTransactions,
    income: yearIncome,
    surplus: yearIncome === null ? null : roundTo(yearIncome - total.expense, 2),
  }
}
