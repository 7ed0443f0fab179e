import { Coffee, Cookie, type LucideIcon, Moon, Pencil, Sun, Sunrise, Trash2 } from 'lucide-react'
import { useRef, useState } from 'react'
import {
  type DietLogEntry,
  dietLogStore,
  FOOD_CATEGORY_LABELS,
  MEAL_CATEGORIES,
  MEAL_CATEGORY_LABELS,
  type MealCategory,
} from '@/services/wellness/dietLog'
import { deleteRecord } from '@/ui/deletion'
import { useSwipe } from '@/ui/hooks/useSwipe'
import { Chip, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { sum } from '@/utils/numbers'
import { FOOD_CATEGORY_COLORS } from './foodCategoryColours'

type EditEntry = (entry: DietLogEntry) => void

/** The day's foods, meal by meal. */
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

/** A tap edits it; pulled to the left, it shows its two actions over the calories. */
function EntryRow({ entry, isRevealed, onReveal, onEdit }: EntryRowProps) {
  const { id, name, foodCategory, grams, nutrition } = entry
  const reveal = () => onReveal(id)
  // A mouse that pulls a row clicks it at the end.
  const wasPulled = useRef(false)
  const swipe = useSwipe({
    minSwipeDistance: 50,
    maxSwipeTime: Number.POSITIVE_INFINITY,
    onSwipe: () => {
      wasPulled.current = true
    },
    onSwipeLeft: reveal,
    onSwipeRight: () => onReveal(undefined),
  })
  const edit = () => {
    onReveal(undefined)
    onEdit(entry)
  }
  const remove = () => {
    onReveal(undefined)
    deleteRecord(dietLogStore.entries, entry, name)
  }
  return (
    <li
      className="relative touch-pan-y overflow-clip"
      data-swipes
      {...swipe}
      onPointerDown={() => {
        wasPulled.current = false
      }}
    >
      <Row as="button" onClick={() => !wasPulled.current && edit()}>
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
      </Row>
      <div
        className={`absolute inset-y-0 right-0 flex w-35 bg-ground transition duration-move *:static *:w-auto *:flex-1 ${isRevealed ? '' : 'translate-x-full opacity-0'}`}
      >
        <button
          type="button"
          className="swipe-action bg-raised text-paper"
          aria-label={`编辑 ${name}`}
          onFocus={reveal}
          onClick={edit}
        >
          <Pencil size={18} />
          编辑
        </button>
        <button type="button" className="swipe-action" aria-label={`删除 ${name}`} onFocus={reveal} onClick={remove}>
          <Trash2 size={18} />
          删除
        </button>
      </div>
    </li>
  )
}
