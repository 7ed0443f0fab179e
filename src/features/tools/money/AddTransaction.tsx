import { useState } from 'react'
import { EditorSheet } from '@/ui/EditorSheet'
import { ChoiceGroup, NumberField, TextField } from '@/ui/fields'
import { readNumber } from '@/utils/numbers'
import { addFinanceTransaction, FINANCE_DAILY_CATEGORIES, FINANCE_FIXED_CATEGORIES } from './finance'
import { NO_AMOUNT } from './ownList'

const EMPTY = { name: '', amount: '', category: '餐饮', isFixed: false }

/** What was entered stays for the next opening. */
let unfinished = EMPTY

const KINDS = [
  { value: 'daily', label: '日常' },
  { value: 'fixed', label: '固定' },
] as const

const LABELS = ['', ...FINANCE_FIXED_CATEGORIES, ...FINANCE_DAILY_CATEGORIES]

export function AddTransaction({ onClose }: { onClose: () => void }) {
  const [draft, setDraft] = useState(unfinished)
  const { name, amount, category, isFixed } = draft
  const edit = (change: Partial<typeof draft>) => {
    unfinished = { ...draft, ...change }
    setDraft(unfinished)
  }
  const choose = (label: string) => edit({ category: label, ...(LABELS.includes(name.trim()) && { name: label }) })
  const save = async () => {
    const paid = readNumber(amount)
    if (paid === undefined) return NO_AMOUNT
    const kept = await addFinanceTransaction({ name: name.trim(), amount: paid, category, isFixed })
    if (kept) unfinished = EMPTY
    return kept
  }
  return (
    <EditorSheet title="记录新支出" onClose={onClose} save={save} saveLabel="确认保存">
      <ChoiceGroup
        label="支出类型"
        value={isFixed ? 'fixed' : 'daily'}
        options={KINDS}
        onChange={(kind) => edit({ isFixed: kind === 'fixed' })}
      />
      <NumberField
        label="金额"
        required
        placeholder="0.00"
        unit="元"
        value={amount}
        onChange={(typed) => edit({ amount: typed })}
      />
      <ChoiceGroup
        label="分类"
        className="grid-cols-4 *:px-1 large-text:grid-cols-2"
        value={category}
        options={(isFixed ? FINANCE_FIXED_CATEGORIES : FINANCE_DAILY_CATEGORIES).map((label) => ({
          value: label,
          label,
        }))}
        onChange={choose}
      />
      <TextField
        label="名称"
        required
        placeholder="明细名称"
        value={name}
        onChange={(typed) => edit({ name: typed })}
      />
    </EditorSheet>
  )
}
