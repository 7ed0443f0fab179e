import { Coffee, Cookie, type LucideIcon, Moon, Sun, Sunrise } from 'lucide-react'
import { useState } from 'react'
import {
  type DietLogEntry,
  dietLogStore,
  FOOD_CATEGORY_LABELS,
  MEAL_CATEGORIES,
  MEAL_CATEGORY_LABELS,
  type MealCategory,
} from '@/services/wellness/dietLog'
import { deleteRecord } from '@/ui/deletion'
import { Chip, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Rows, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { sum } from '@/utils/numbers'
import { DiaryRow } from '../diary/DiaryRow'
import { FOOD_CATEGORY_COLORS } from './foodCategoryColors'

type EditEntry = (entry: DietLogEntry) => void

/** The day's foods, grouped by meal. */
export function DietEntries({ entries, onEdit }: { entries: readonly DietLogEntry[]; onEdit: EditEntry }) {
  const [revealed, setRevealed] = useState<string>()
  return (
    <section className="mt-section">
      <SectionHead title="饮食记录">
        <span className="nums text-faint text-label">{entries.length} 条记录</span>
      </SectionHead>
      {MEAL_CATEGORIES.map((meal) => (
        <DietMealGroup
          key={meal}
          meal={meal}
          entries={entries.filter(({ mealCategory }) => mealCategory === meal)}
          revealed={revealed}
          onReveal={setRevealed}
          onEdit={onEdit}
        />
      ))}
      {entries.length === 0 && (
        <EmptyState emblem="食" heading="今天还没有记录任何饮食" text="点右下角的加号，记下吃了什么。" />
      )}
    </section>
  )
}

const MEAL_ICONS: Readonly<Record<MealCategory, LucideIcon>> = {
  breakfast: Sunrise,
  lunch: Sun,
  dinner: Moon,
  snack: Cookie,
  afternoon_tea: Coffee,
}

type DietMealGroupProps = {
  meal: MealCategory
  entries: readonly DietLogEntry[]
  revealed: string | undefined
  onReveal: (id: string | undefined) => void
  onEdit: EditEntry
}

function DietMealGroup({ meal, entries, revealed, onReveal, onEdit }: DietMealGroupProps) {
  if (entries.length === 0) return null
  const Icon = MEAL_ICONS[meal]
  return (
    <section className="mt-6">
      <div className="section-head">
        <h3 className="flex items-center gap-2 font-display font-semibold">
          <Icon size={18} className="text-faint" />
          {MEAL_CATEGORY_LABELS[meal]}
        </h3>
        <span className="end text-faint text-label">
          <Figure size="heading" className="text-paper">
            {sum(entries.map(dietLogStore.estimateCalories))}
          </Figure>{' '}
          kcal
        </span>
      </div>
      <Rows as="ul">
        {entries.map((entry) => (
          <EntryRow
            key={entry.id}
            entry={entry}
            isRevealed={entry.id === revealed}
            onReveal={onReveal}
            onEdit={onEdit}
          />
        ))}
      </Rows>
    </section>
  )
}

type EntryRowProps = {
  entry: DietLogEntry
  isRevealed: boolean
  onReveal: (id: string | undefined) => void
  onEdit: EditEntry
}

function EntryRow({ entry, isRevealed, onReveal, onEdit }: EntryRowProps) {
  const { id, name, foodCategory, grams, nutrition } = entry
  return (
    <DiaryRow
      name={name}
      isRevealed={isRevealed}
      onReveal={(reveals) => onReveal(reveals ? id : undefined)}
      onEdit={() => onEdit(entry)}
      onRemove={() => deleteRecord(dietLogStore.entries, entry, name)}
    >
      <i className="h-8 w-0.5 flex-none rounded-full" style={{ background: FOOD_CATEGORY_COLORS[foodCategory] }} />
      <RowText
        note={
          <>
            {FOOD_CATEGORY_LABELS[foodCategory]} · {grams}g {nutrition.source === 'ai' && <Chip line>AI</Chip>}
          </>
        }
      >
        <span className="line-clamp-2 break-words">{name}</span>
      </RowText>
      <span className="text-right text-faint text-micro">
        <Figure size="heading" className="block text-paper">
          {dietLogStore.estimateCalories(entry)}
        </Figure>
        kcal
      </span>
    </DiaryRow>
  )
}
