import type { ReactNode } from 'react'
import { EditorSheet } from '@/ui/EditorSheet'
import { NumberField, TextField } from '@/ui/fields'
import { parseNumber } from '@/utils/numbers'

type Draft = { name: string; amount: string }

type MoneySheetProps = {
  title: string
  onClose: () => void
  draft: Draft
  edit: (change: Partial<Draft>) => void
  /** Resolves to `false` if saving fails. */
  onSave: (name: string, amount: number) => Promise<boolean>
  /** Fields above the amount. */
  kind: ReactNode
  namePlaceholder: string
  /** Fields between amount and name. */
  children?: ReactNode
}

/** The form for an expense or an asset: an amount with a name. */
export function MoneySheet({ title, onClose, draft, edit, onSave, kind, namePlaceholder, children }: MoneySheetProps) {
  const save = () => {
    const amount = parseNumber(draft.amount)
    return amount === undefined ? '金额请填写数字' : onSave(draft.name.trim(), amount)
  }
  return (
    <EditorSheet title={title} onClose={onClose} save={save} saveLabel="确认保存">
      {kind}
      <NumberField
        label="金额"
        required
        placeholder="0.00"
        unit="元"
        value={draft.amount}
        onChange={(amount) => edit({ amount })}
      />
      {children}
      <TextField
        label="名称"
        required
        placeholder={namePlaceholder}
        value={draft.name}
        onChange={(name) => edit({ name })}
      />
    </EditorSheet>
  )
}
