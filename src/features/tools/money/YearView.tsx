import { useMemo } from 'react'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { BarChart } from '@/ui/charts/BarChart'
import { Facts } from '@/ui/Facts'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { getMonthKey, parseMonthKey } from '../months'
import { formatMoney } from './amounts'
import { FinanceAnalysis } from './FinanceAnalysis'
import { summarizeYear } from './figures'
import type { FinanceFigures } from './MonthView'
import { Share } from './Share'

const formatTenThousands = (amount: number | null) => (amount === null ? '--' : `¥${(amount / 10_000).toFixed(1)}w`)

type YearViewProps = FinanceFigures & { monthKey: string }

export function YearView({ records, hasOwnRecords, income, cutoffLine, today, monthKey }: YearViewProps) {
  const { year } = parseMonthKey(monthKey)
  const total = useMemo(
    () => summarizeYear({ monthlyIncome: income, transactions: records, year, today }),
    [records, year, today, income],
  )
  const current = parseMonthKey(getMonthKey(today))
  const monthCount = total.months.length
  // `total.income` and `total.surplus` are `null` only if `income` is.
  const surplusRate = total.income && total.income > 0 ? `${((total.surplus! / total.income) * 100).toFixed(0)}%` : '--'
  return (
    <>
      <section className="pt-6">
        <div className="flex flex-wrap items-center justify-between gap-x-3">
          <h2 className="font-display font-semibold text-heading">{year} 年度结算</h2>
          <Chip line>{monthCount === 12 ? 'FULL YEAR' : `1-${monthCount}月`}</Chip>
        </div>
        <Facts
          className="mt-5"
          facts={[
            {
              name: '年累计盈余',
              value: total.surplus === null ? '--' : formatMoney(total.surplus),
              note: `结余率 ${surplusRate}`,
              tint: (total.surplus ?? 0) < 0 ? 'cinnabar' : 'jade',
              leads: true,
            },
          ]}
        />
        <Facts
          className="mt-6 border-line border-t pt-5"
          facts={[
            { name: '年总收', value: formatTenThousands(total.income) },
            { name: '年总支', value: formatTenThousands(total.expense) },
          ]}
        />
      </section>
      {income !== null && income > 0 && (
        <section className="mt-section">
          <SectionHead title="月度收支分布" />
          <BarChart
            label={`${year} 年每月的支出`}
            bars={total.months}
            highlighted={year === current.year ? current.month - 1 : undefined}
            max={income}
            width={350}
            height={160}
          />
          <p className="nums mt-3 text-faint text-label">柱顶为月收入 {formatMoney(income)}</p>
        </section>
      )}
      <AfterFirstPaint>
        {hasOwnRecords && income !== null && (
          <FinanceAnalysis
            input={{
              income,
              annualIncome: total.income!,
              cutoffLine: cutoffLine * monthCount,
              transactions: total.transactions,
            }}
            local={`基于本地数据分析：您本年度总收入为${formatMoney(total.income!)}，总支出为${formatMoney(total.expense)}，年度结余为${formatMoney(total.surplus!)}。建议关注月度支出波动，优化财务规划。`}
          />
        )}
        <div className="mt-section grid gap-5">
          <Share name="年度固定支出" amount={total.fixed} total={total.expense} />
          <Share name="年度日常消费" amount={total.daily} total={total.expense} />
        </div>
      </AfterFirstPaint>
    </>
  )
}
