import { useMemo } from 'react'
import { sumByCategory } from '@/services/money'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button } from '@/ui/buttons'
import { LineChart } from '@/ui/charts/LineChart'
import { Facts } from '@/ui/Facts'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { roundTo } from '@/utils/numbers'
import { MonthBar } from '../MonthBar'
import { parseMonthKey, shiftMonth } from '../months'
import { formatMoney } from './amounts'
import { FinanceAnalysis } from './FinanceAnalysis'
import { pickMonth, summarizeExpenses, traceBalance } from './figures'
import type { FinanceTransaction } from './finance'
import { Share } from './Share'

export type FinanceFigures = {
  records: readonly FinanceTransaction[]
  /** `false` if the records are samples. */
  hasOwnRecords: boolean
  /** Per month; `null` until the user enters it. */
  income: number | null
  cutoffLine: number
  today: string
}

type MonthViewProps = FinanceFigures & {
  monthKey: string
  step: (by: number) => void
  /** Key of the second month in the chart, which stays when the user selects another month. */
  compared: string | undefined
  onCompare: (monthKey: string | undefined) => void
  onCorrectIncome: () => void
}

const nameMonth = (monthKey: string) => `${parseMonthKey(monthKey).month}月`

export function MonthView({
  records: allRecords,
  hasOwnRecords,
  income,
  cutoffLine,
  today,
  monthKey,
  step,
  compared,
  onCompare,
  onCorrectIncome,
}: MonthViewProps) {
  const records = useMemo(() => pickMonth(allRecords, monthKey), [allRecords, monthKey])
  const { expense, fixed, daily } = summarizeExpenses(records)
  const balance = income === null ? undefined : roundTo(income - expense, 2)
  const balanceText = balance === undefined ? '--' : formatMoney(balance)
  const isAtRisk = balance !== undefined && balance <= cutoffLine
  return (
    <>
      <section className="pt-4">
        <MonthBar monthKey={monthKey} onStep={step} />
        <Button
          kind="link"
          aria-pressed={compared !== undefined}
          className={compared ? 'text-azure' : ''}
          onClick={() => onCompare(compared ? undefined : shiftMonth(monthKey, -1))}
        >
          {compared ? `VS ${nameMonth(compared)}` : '对比上月'}
        </Button>
        <Facts
          className="mt-4"
          facts={[
            {
              name: '当前结余',
              value: balanceText,
              tint: isAtRisk ? 'cinnabar' : 'jade',
              leads: true,
            },
            { name: '月预算', value: income === null ? '--' : formatMoney(income), onOpen: onCorrectIncome },
          ]}
        />
        {isAtRisk && (
          <p className="mt-3">
            <Chip tint="cinnabar">已触及预警线 {formatMoney(cutoffLine)}</Chip>
          </p>
        )}
      </section>
      {income !== null && income > 0 && (
        <section className="mt-section">
          <SectionHead title="余额斩杀趋势" />
          <BalanceChart
            records={allRecords}
            income={income}
            cutoffLine={cutoffLine}
            today={today}
            monthKey={monthKey}
            compared={compared}
          />
        </section>
      )}
      <AfterFirstPaint>
        {hasOwnRecords && income !== null && (
          <FinanceAnalysis
            // For a month, `annualIncome` is also its income, or the analysis would be about a year.
            input={{ income, annualIncome: income, cutoffLine, transactions: records }}
            local={`基于本地数据分析：您本月总支出为${formatMoney(expense)}，结余为${balanceText}。建议关注支出较高的分类，合理控制消费。`}
          />
        )}
        <Facts
          className="mt-section border-line border-y py-5"
          facts={[
            { name: '固定支出', value: formatMoney(fixed) },
            { name: '日常消费', value: formatMoney(daily) },
          ]}
        />
        {records.length > 0 && (
          <section className="mt-section">
            <SectionHead title="详细分类统计" />
            <div className="grid gap-5">
              {sumByCategory(records).map(({ category, sum }) => (
                <Share key={category} name={category} amount={sum} total={expense} />
              ))}
            </div>
          </section>
        )}
      </AfterFirstPaint>
    </>
  )
}

type BalanceChartProps = Pick<FinanceFigures, 'records' | 'cutoffLine' | 'today'> & {
  income: number
  monthKey: string
  compared: string | undefined
}

/** Short, to leave more width for the line: 9.5k, 120k. */
const formatThousands = (amount: number) => {
  const decimals = Math.abs(amount) < 100_000 ? 1 : 0
  return `${(amount / 1000).toFixed(decimals)}k`
}

function BalanceChart({ records, income, cutoffLine, today, monthKey, compared }: BalanceChartProps) {
  const points = useMemo(
    () => traceBalance({ income, transactions: pickMonth(records, monthKey), monthKey, today }),
    [records, income, monthKey, today],
  )
  // Traced over the days of the shown month, so that both lines have the same labels.
  const comparedPoints = useMemo(
    () =>
      compared ? traceBalance({ income, transactions: pickMonth(records, compared), monthKey, today }) : undefined,
    [records, income, compared, monthKey, today],
  )
  const values = [...points, ...(comparedPoints ?? [])].flatMap(({ value }) => value ?? [])
  return (
    <LineChart
      label={`${nameMonth(monthKey)}每天的结余`}
      height={180}
      series={[
        { name: nameMonth(monthKey), tint: 'jade', points },
        ...(compared && comparedPoints
          ? [{ name: `VS ${nameMonth(compared)}`, tint: 'azure' as const, secondary: true, points: comparedPoints }]
          : []),
      ]}
      limits={[{ value: cutoffLine, label: '斩杀预警线' }]}
      domain={[Math.min(0, ...values), Math.max(income, cutoffLine, ...values)]}
      format={formatThousands}
    />
  )
}
