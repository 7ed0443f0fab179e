import type { CSSProperties } from 'react'
import {
  FOOD_CATEGORIES,
  FOOD_CATEGORY_LABELS,
  type FoodCategory,
  MEAL_CATEGORIES,
  MEAL_CATEGORY_LABELS,
  type MealCategory,
  type Nutrients,
} from '@/services/wellness/dietLog'
import { Facts } from '@/ui/Facts'
import { SelectField } from '@/ui/fields'

const MEALS = MEAL_CATEGORIES.map((value) => ({ value, label: MEAL_CATEGORY_LABELS[value] }))
const FOODS = FOOD_CATEGORIES.map((value) => ({ value, label: FOOD_CATEGORY_LABELS[value] }))

type Categories = { mealCategory: MealCategory; foodCategory: FoodCategory }
type CategoryFieldsProps = Categories & { onChange: (change: Partial<Categories>) => void }

export const CategoryFields = ({ mealCategory, foodCategory, onChange }: CategoryFieldsProps) => (
  <div className="grid grid-cols-2 gap-5 large-text:grid-cols-1">
    <SelectField
      label="餐次"
      value={mealCategory}
      options={MEALS}
      onChange={(value) => onChange({ mealCategory: value })}
    />
    <SelectField
      label="分类"
      value={foodCategory}
      options={FOODS}
      onChange={(value) => onChange({ foodCategory: value })}
    />
  </div>
)

const BEST_SCORE = 10

export const ScoreField = ({ score, onChange }: { score: number; onChange: (score: number) => void }) => (
  <div>
    <p className="flex flex-wrap justify-between gap-x-3 text-small text-soft">
      健康分数
      <span className="nums text-faint">
        {score}/{BEST_SCORE}
      </span>
    </p>
    <input
      type="range"
      className="slider block"
      aria-label="健康分数"
      min={1}
      max={BEST_SCORE}
      value={score}
      style={{ '--at': `${((score - 1) / (BEST_SCORE - 1)) * 100}%` } as CSSProperties}
      onChange={(event) => onChange(Number(event.target.value))}
    />
  </div>
)

/** What 100 g of a food hold. */
export const NutritionFacts = ({ calories, protein, fat, carbs }: Nutrients) => (
  <Facts
    className="mt-3"
    size="title"
    facts={[
      { name: '热量', value: calories, note: 'kcal/100g' },
      { name: '蛋白质', value: protein, unit: 'g' },
      { name: '脂肪', value: fat, unit: 'g' },
      { name: '碳水', value: carbs, unit: 'g' },
    ]}
  />
)
