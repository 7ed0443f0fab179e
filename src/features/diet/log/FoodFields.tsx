import {
  FOOD_CATEGORIES,
  FOOD_CATEGORY_LABELS,
  type FoodCategory,
  MEAL_CATEGORIES,
  MEAL_CATEGORY_LABELS,
  type MealCategory,
  type Nutrients,
} from '@/services/wellness/dietLog'
import { SelectField, SliderField } from '@/ui/fields'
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
  <SliderField
    label="健康分数"
    value={score}
    range={[1, BEST_SCORE]}
    words={`${score}/${BEST_SCORE}`}
    onChange={onChange}
  />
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
