import { Shuffle } from 'lucide-react'
import { useEffect, useState } from 'react'
import { countCalories, dietLogStore, MEAL_CATEGORY_LABELS } from '@/services/wellness/dietLog'
import { Button, Buttons, IconButton } from '@/ui/buttons'
import { Tabs } from '@/ui/fields'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { alertIfNotSaved } from '@/ui/saving'
import { ignoreSecondTap } from '@/ui/secondTap'
import { sum } from '@/utils/numbers'
import { getDishNutrition, MEAL_TEMPLATES, type MealOption, SUGGESTED_MEALS, type SuggestedMeal } from './mealTemplates'

const TABS = SUGGESTED_MEALS.map((id) => ({ id, label: MEAL_CATEGORY_LABELS[id] }))
const CONFIRMATION_MS = 2200
/** The health score of all suggested dishes, of 10. */
const SCORE = 8

const countDishCalories = ({ caloriesPer100g, grams }: MealOption) => countCalories(caloriesPer100g, grams)

/** Resolves to the number of dishes that were saved. */
async function addSuggestedMeal(dateKey: string, mealCategory: SuggestedMeal, dishes: readonly MealOption[]) {
  let count = 0
  for (const dish of dishes) {
    const entry = await dietLogStore.add({
      dateKey,
      mealCategory,
      foodCategory: dish.foodCategory,
      name: dish.name,
      score: SCORE,
      grams: dish.grams,
      calories: countDishCalories(dish),
      nutrition: getDishNutrition(dish),
    })
    if (entry) count++
  }
  return count
}

/** Suggests a meal that can be added with one tap. Each dish can be replaced. */
export function MealSuggestion({ dateKey }: { dateKey: string }) {
  const [meal, setMeal] = useState<SuggestedMeal>('lunch')
  // How often the user has replaced the template of each meal, and the dish of each slot.
  const [templateChanges, setTemplateChanges] = useState({ breakfast: 0, lunch: 0, dinner: 0 })
  const [dishChanges, setDishChanges] = useState<Readonly<Record<string, number>>>({})
  const { once, isRunning: isAdding } = useAsyncAction()
  // An object, so that the same text restarts the timeout.
  const [confirmation, setConfirmation] = useState<{ text: string }>()
  useEffect(() => {
    if (!confirmation) return
    const timer = setTimeout(() => setConfirmation(undefined), CONFIRMATION_MS)
    return () => clearTimeout(timer)
  }, [confirmation])

  const templates = MEAL_TEMPLATES[meal]
  const { mealWindow, tip, slots } = templates[templateChanges[meal] % templates.length]!
  const dishes = slots.map(({ id, label, options }) => ({
    id,
    label,
    dish: options[(dishChanges[id] ?? 0) % options.length]!,
  }))
  const add = async () => {
    const adding = addSuggestedMeal(
      dateKey,
      meal,
      dishes.map(({ dish }) => dish),
    )
    const count = await alertIfNotSaved(adding)
    // Otherwise a quick double tap would add the meal twice, as the button is enabled again.
    ignoreSecondTap()
    if (count > 0) setConfirmation({ text: `已录入${MEAL_CATEGORY_LABELS[meal]}建议 ${count} 项` })
  }
  return (
    <section className="mt-section">
      <SectionHead title="饮食建议" subtitle="模板卡片" />
      <Tabs label="餐次" value={meal} tabs={TABS} onChange={setMeal} />
      <p className="mt-4 text-small text-soft">
        <span className="nums text-paper">{mealWindow}</span> {tip}
      </p>
      <Rows as="ul" className="mt-2">
        {dishes.map(({ id, label, dish }) => (
          <Row as="li" key={id}>
            <span className="emoji text-title" aria-hidden>
              {dish.icon}
            </span>
            <RowText note={`${label} · ${countDishCalories(dish)} kcal / ${dish.grams}g`}>{dish.name}</RowText>
            <IconButton
              icon={Shuffle}
              size={18}
              label={`替换这道菜 ${dish.name}`}
              title="替换这道菜"
              className="at-edge"
              onClick={() => setDishChanges({ ...dishChanges, [id]: (dishChanges[id] ?? 0) + 1 })}
            />
          </Row>
        ))}
      </Rows>
      <p className="flex min-h-touch flex-wrap items-center justify-between gap-x-3 border-line border-t text-small">
        <span className="nums">预计本餐 {sum(dishes.map(({ dish }) => countDishCalories(dish)))} kcal</span>
        <span role="status" className="text-jade">
          {confirmation?.text}
        </span>
      </p>
      <Buttons className="mt-2">
        <Button onClick={() => setTemplateChanges({ ...templateChanges, [meal]: templateChanges[meal] + 1 })}>
          调整方案
        </Button>
        <Button busy={isAdding} onClick={() => once(add)}>
          一键录入
        </Button>
      </Buttons>
    </section>
  )
}
