import { useState } from 'react'
import { clampDietCalories, clampDietGrams, type DietLogEntry, dietLogStore } from '@/services/wellness/dietLog'
import { Button } from '@/ui/buttons'
import { deleteRecord } from '@/ui/deletion'
import { EditorSheet } from '@/ui/EditorSheet'
import { FieldPair, NumberField, TextField } from '@/ui/fields'
import { parseNumber } from '@/utils/numbers'
import { computeChangedFood } from './changedFood'
import { CategoryFields, NutritionFacts, ScoreField } from './FoodFields'

type Change = Partial<Pick<DietLogEntry, 'name' | 'mealCategory' | 'foodCategory' | 'score'>> & {
  grams?: string
  /** `undefined` until the user types them; they are computed until then. */
  calories?: string
}

export function EditFood({ entry, onClose }: { entry: DietLogEntry; onClose: () => void }) {
  const [change, setChange] = useState<Change>({})
  const edit = (next: Change) => setChange({ ...change, ...next })
  const { name, mealCategory, foodCategory, score } = { ...entry, ...change }
  const typedGrams = change.grams ?? String(entry.grams)
  // An empty field becomes 100 g, as in a new food, but a typed 0 becomes 1 g.
  const grams = clampDietGrams(parseNumber(typedGrams))
  const { nutrition, calories } = computeChangedFood(entry, foodCategory, grams)
  const getNewCalories = () => {
    if (change.calories === undefined) return calories
    // If the field is empty or invalid, the store computes them.
    return clampDietCalories(parseNumber(change.calories)) ?? undefined
  }
  const save = () =>
    dietLogStore.update(entry.id, {
      name,
      mealCategory,
      foodCategory,
      score,
      grams,
      nutrition,
      calories: getNewCalories(),
    })
  const remove = () => {
    onClose()
    deleteRecord(dietLogStore.entries, entry, entry.name)
  }
  return (
    <EditorSheet
      title="编辑记录"
      onClose={onClose}
      save={save}
      changed={Object.keys(change).length > 0}
      cancelButton={
        <Button kind="danger" onClick={remove}>
          删除
        </Button>
      }
    >
      <TextField label="名称" required value={name} onChange={(value) => edit({ name: value })} />
      <CategoryFields mealCategory={mealCategory} foodCategory={foodCategory} onChange={edit} />
      <FieldPair>
        <NumberField label="克数(g)" value={typedGrams} onChange={(value) => edit({ grams: value })} />
        <NumberField
          label="热量(kcal,可空)"
          placeholder="自动计算"
          value={change.calories ?? String(calories)}
          onChange={(value) => edit({ calories: value })}
        />
      </FieldPair>
      <ScoreField score={score} onChange={(value) => edit({ score: value })} />
      <section>
        <h3 className="text-small text-soft">营养成分(每100g)</h3>
        <NutritionFacts {...nutrition} />
      </section>
    </EditorSheet>
  )
}
