import { Download, Landmark, Upload } from 'lucide-react'
import { useState } from 'react'
import { AddButton } from '@/ui/AddButton'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { PageMenu } from '@/ui/PageMenu'
import { useShownMonth } from '../MonthBar'
import { AddTransaction } from './AddTransaction'
import { effectiveCutoffLine, hasUsedFinance, monthlyIncome, transactions } from './finance'
import { exportFinanceBackup, importFinanceBackup } from './financeBackup'
import { IncomeDialog } from './IncomeDialog'
import { SAMPLES_NOTE } from './listWithSamples'
import { MonthView } from './MonthView'
import { TransactionList } from './TransactionList'
import { YearView } from './YearView'

const VIEWS = [
  { id: 'month', label: '月度' },
  { id: 'year', label: '年度' },
] as const

type FinanceScreenProps = { onBack: () => void; onOpenAssets: () => void }

export function FinanceScreen({ onBack, onOpenAssets }: FinanceScreenProps) {
  const records = useStored(transactions.shown)
  const income = useStored(monthlyIncome)
  const cutoffLine = useStored(effectiveCutoffLine)
  const hasUsed = useStored(hasUsedFinance)
  const today = useToday()
  const [view, setView] = useState<(typeof VIEWS)[number]['id']>('month')
  const month = useShownMonth()
  const [comparedMonth, setComparedMonth] = useState<string>()
  const [isAdding, setIsAdding] = useState(false)
  const isFirstUse = income === null || !hasUsed
  // Also keeps the dialog open while the first income is being saved, or a failure would empty its field.
  const [isIncomeDialogOpen, setIsIncomeDialogOpen] = useState(isFirstUse)
  const hasOwnRecords = transactions.hasBegun()
  const closeIncomeDialog = () => setIsIncomeDialogOpen(false)
  const figures = { records, income, cutoffLine, hasOwnRecords, today }
  return (
    <PageFrame
      title="财务管理"
      onBack={onBack}
      actions={
        <PageMenu
          entries={[
            { icon: Landmark, label: '资产管理', run: onOpenAssets },
            { icon: Upload, label: '导入', run: importFinanceBackup },
            { icon: Download, label: '导出', run: exportFinanceBackup },
          ]}
        />
      }
    >
      <Tabs label="时间范围" value={view} tabs={VIEWS} onChange={setView} />
      {!hasOwnRecords && <p className="mt-4 text-ochre text-small">{SAMPLES_NOTE}</p>}
      {view === 'month' ? (
        <MonthView
          {...figures}
          monthKey={month.shown}
          step={month.step}
          compared={comparedMonth}
          onCompare={setComparedMonth}
          onCorrectIncome={() => setIsIncomeDialogOpen(true)}
        />
      ) : (
        <YearView {...figures} monthKey={month.shown} />
      )}
      <AfterFirstPaint>
        <TransactionList records={records} />
        <PageFooter lines={['SOLVANE FINANCE']} />
        {/* Room for the floating button, which would cover the last record. */}
        <div className="h-20" />
      </AfterFirstPaint>
      <AddButton label="记录新支出" onClick={() => setIsAdding(true)} />
      {isAdding && <AddTransaction onClose={() => setIsAdding(false)} />}
      {(isFirstUse || isIncomeDialogOpen) && (
        <IncomeDialog income={income} onLeave={isFirstUse ? onBack : closeIncomeDialog} onSaved={closeIncomeDialog} />
      )}
    </PageFrame>
  )
}
