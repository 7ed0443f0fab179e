import { CalendarSync, Trash2, Wallet } from 'lucide-react'
import { memo, useState } from 'react'
import { useSwipeToReveal } from '@/ui/hooks/useSwipeToReveal'
import { SectionHead } from '@/ui/PageFrame'
import { LongRows, Row, RowText } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'
import { EmptyState } from '@/ui/states'
import { formatMoney } from './amounts'
import { type FinanceTransaction, transactions } from './finance'
import { deleteFrom } from './listWithSamples'

/** The records of all months. */
export function TransactionList({ records }: { records: readonly FinanceTransaction[] }) {
  const [revealed, setRevealed] = useState<string>()
  return (
    <section className="mt-section">
      <SectionHead title="账单明细" subtitle={`${records.length} RECORDS`} />
      <LongRows
        items={records}
        draw={(record) => (
          <TransactionRow key={record.id} record={record} isRevealed={record.id === revealed} onReveal={setRevealed} />
        )}
      />
      {records.length === 0 && <EmptyState emblem="账" heading="还没有账单" text="点右下角的加号，记下一笔支出。" />}
    </section>
  )
}

type RowProps = {
  record: FinanceTransaction
  isRevealed: boolean
  onReveal: (id: string | undefined) => void
}

/** Swiping the row to the left reveals its delete button. */
const TransactionRow = memo(function TransactionRow({ record, isRevealed, onReveal }: RowProps) {
  const { id, name, amount, category, isFixed, date } = record
  const swipe = useSwipeToReveal((reveals) => onReveal(reveals ? id : undefined))
  const Icon = isFixed ? CalendarSync : Wallet
  const signedAmount = `${amount < 0 ? '+' : '-'}${formatMoney(Math.abs(amount))}`
  return (
    <Row as="li" className="touch-pan-y overflow-clip" {...swipe}>
      <Spoken text={`${name}，${signedAmount}，${date}，${isFixed ? '固定' : '日常'}，${category}`}>
        <Icon size={20} className="text-faint" />
        <RowText note={`${date} · ${category}`}>
          <span className="line-clamp-2 break-words">{name}</span>
        </RowText>
        <span className="nums">{signedAmount}</span>
      </Spoken>
      <button
        type="button"
        aria-label={`删除 ${name}，${signedAmount}`}
        className={`swipe-action transition duration-move ${isRevealed ? '' : 'translate-x-full opacity-0'}`}
        onFocus={() => onReveal(id)}
        onClick={() => {
          onReveal(undefined)
          deleteFrom(transactions, record)
        }}
      >
        <Trash2 size={18} />
        {isRevealed && '删除'}
      </button>
    </Row>
  )
})
