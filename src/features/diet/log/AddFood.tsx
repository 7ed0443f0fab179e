import { useState } from 'react'
import {
  clampDietGrams,
  countCalories,
  dietLogStore,
  FOOD_CATEGORY_LABELS,
  type FoodCategory,
  type MealCategory,
} from '@/services/wellness/dietLog'
import { EditorSheet } from '@/ui/EditorSheet'
import { NumberField, TextField } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { WaitingLine } from '@/ui/states'
import { parseNumber } from '@/utils/numbers'
import { CategoryFields, NutritionFacts, ScoreField } from './FoodFields'
import { clearLookup, useFoodLookup } from './useFoodLookup'

type Draft = { name: string; mealCategory: MealCategory; foodCategory: FoodCategory; grams: string; score: number }

const EMPTY: Draft = { name: '', mealCategory: 'breakfast', foodCategory: 'vegetable', grams: '100', score: 5 }
const unfinished = createDraft(EMPTY, 'food')

/** Foods start with the last chosen meal. This resets it to breakfast, unless a food is half entered. */
export function resetMealCategory() {
  const { name, mealCategory } = unfinished.value
  if (name.trim() || mealCategory === EMPTY.mealCategory) return
  unfinished.value = { ...unfinished.value, mealCategory: EMPTY.mealCategory }
}

type AddFoodProps = { onClose: () => void; dateKey: string; bodyType: string }

export function AddFood({ onClose, dateKey, bodyType }: AddFoodProps) {
  const { draft, edit: editDraft } = useDraft(unfinished)
  const [isComposing, setIsComposing] = useState(false)
  const lookup = useFoodLookup({ ...draft, bodyType }, isComposing)

  // The first input fixes the day of the food, so that it stays the same at midnight. For a restored draft, this is the
  // day that is selected when the sheet opens.
  const [fixedDay, setFixedDay] = useState(draft.name ? dateKey : undefined)
  const day = fixedDay ?? dateKey
  const edit = (change: Partial<Draft>) => {
    editDraft(change)
    setFixedDay(day)
  }
  // Without an amount, or with 0 g, a new food has 100 g.
  const grams = clampDietGrams(parseNumber(draft.grams) || undefined)
  const calories = lookup.nutrition && countCalories(lookup.nutrition.calories, grams)
  const save = async () => {
    const { name, mealCategory, foodCategory, score } = draft
    const nutrition = lookup.found && { ...lookup.found.nutrition, source: lookup.found.source, cachedAt: Date.now() }
    const saved = await dietLogStore.add({ dateKey: day, mealCategory, foodCategory, name, score, grams, nutrition })
    if (!saved) return false
    clearLookup()
    editDraft({ ...EMPTY, mealCategory, foodCategory })
    return true
  }
  return (
    <EditorSheet
      title="添加记录"
      onClose={onClose}
      save={save}
      saveLabel={calories ? `添加 (${calories} kcal)` : '添加'}
      canSave={!lookup.delaysSaving}
      cannotSaveReason="正在查这样食物的营养，请稍等"
      cancelButton={null}
    >
      <TextField
        label="名称"
        required
        placeholder="名称：鸡胸肉/奶茶..."
        value={draft.name}
        note={<span className="nums">记在 {day}</span>}
        onChange={(name) => edit({ name })}
        onCompositionStart={() => setIsComposing(true)}
        onCompositionEnd={() => setIsComposing(false)}
      />
      <CategoryFields {...draft} onChange={edit} />
      <NumberField
        label="克数"
        placeholder="克数"
        unit="g"
        value={draft.grams}
        onChange={(value) => edit({ grams: value })}
      />
      <ScoreField score={draft.score} onChange={(score) => edit({ score })} />
      {(lookup.isRunning || lookup.nutrition) && (
        <section aria-live="polite">
          {lookup.isRunning ? (
            <WaitingLine text="AI分析中..." />
          ) : (
            <h3 className="text-small text-soft">
              {lookup.found ? 'AI营养分析' : `${FOOD_CATEGORY_LABELS[draft.foodCategory]}的常见值`}
            </h3>
          )}
          {lookup.nutrition && <NutritionFacts {...lookup.nutrition} />}
          {calories !== undefined && calories > 0 && (
            <p className="nums mt-3 flex flex-wrap justify-between gap-x-3 text-small text-soft">
              <span>按{grams}g计算</span>
              <span className="text-paper">≈ {calories} kcal</span>
            </p>
          )}
          {lookup.found?.notes && <p className="mt-2 text-faint text-small">{lookup.found.notes}</p>}
        </section>
      )}
    </EditorSheet>
  )
}
