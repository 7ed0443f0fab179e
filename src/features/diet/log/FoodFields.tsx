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
import { SelectField } from '@/ui/fields'
import { Figure } from '@/ui/measures'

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
  <dl className="mt-3 grid grid-cols-4 gap-2 text-center large-text:grid-cols-2">
    <Fact name="热量" amount={calories} unit="kcal/100g" />
    <Fact name="蛋白质" amount={protein} unit="g" />
    <Fact name="脂肪" amount={fat} unit="g" />
    <Fact name="碳水" amount={carbs} unit="g" />
  </dl>
)

const Fact = ({ name, amount, unit }: { name: string; amount: number; unit: string }) => (
  <div>
    <dt className="text-label text-soft">{name}</dt>
    <dd className="text-faint text-micro">
      <Figure size="heading" className="block text-paper">
        {amount}
      </Figure>
      {unit}
    </dd>
  </div>
)
