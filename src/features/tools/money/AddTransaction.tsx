import { ChoiceGroup } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { addFinanceTransaction, FINANCE_DAILY_CATEGORIES, FINANCE_FIXED_CATEGORIES } from './finance'
import { MoneySheet } from './MoneySheet'

const expenseDraft = createDraft({ name: '', amount: '', category: '餐饮', isFixed: false }, 'expense')

const KINDS = [
  { value: 'daily', label: '日常' },
  { value: 'fixed', label: '固定' },
] as const

/** Names that the form has filled in, and may replace when the user picks another category. */
const AUTOMATIC_NAMES = ['', ...FINANCE_FIXED_CATEGORIES, ...FINANCE_DAILY_CATEGORIES]

export function AddTransaction({ onClose }: { onClose: () => void }) {
  const { draft, edit, clear } = useDraft(expenseDraft)
  const { category, isFixed } = draft
  const categories = isFixed ? FINANCE_FIXED_CATEGORIES : FINANCE_DAILY_CATEGORIES
  const save = async (name: string, amount: number) => {
    const isSaved = await addFinanceTransaction({ name, amount, category, isFixed })
    if (isSaved) clear()
    return isSaved
  }
  const chooseCategory = (chosen: string) => {
    const isNameAutomatic = AUTOMATIC_NAMES.includes(draft.name.trim())
    edit({ category: chosen, ...(isNameAutomatic && { name: chosen }) })
  }
  return (
    <MoneySheet
      title="记录新支出"
      onClose={onClose}
      draft={draft}
      edit={edit}
      onSave={save}
      namePlaceholder="明细名称"
      kind={
        <ChoiceGroup
          label="支出类型"
          value={isFixed ? 'fixed' : 'daily'}
          options={KINDS}
          onChange={(kind) => edit({ isFixed: kind === 'fixed' })}
        />
      }
    >
      <ChoiceGroup
        label="分类"
        className="grid-cols-4 *:px-1 large-text:grid-cols-2"
        value={category}
        options={categories.map((label) => ({ value: label, label }))}
        onChange={chooseCategory}
      />
      {!categories.includes(category) && <p className="text-small text-soft">仍记入「{category}」，可在上面改选</p>}
    </MoneySheet>
  )
}
