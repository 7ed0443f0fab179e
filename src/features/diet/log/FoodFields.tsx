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
import { FieldPair, SelectField, SliderField } from '@/ui/fields'

const MEALS = MEAL_CATEGORIES.map((value) => ({ value, label: MEAL_CATEGORY_LABELS[value] }))
const FOODS = FOOD_CATEGORIES.map((value) => ({ value, label: FOOD_CATEGORY_LABELS[value] }))

type Categories = { mealCategory: MealCategory; foodCategory: FoodCategory }
type CategoryFieldsProps = Categories & { onChange: (change: Partial<Categories>) => void }

export const CategoryFields = ({ mealCategory, foodCategory, onChange }: CategoryFieldsProps) => (
  <FieldPair>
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
  </FieldPair>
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

/** The nutrition of 100 g. */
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
