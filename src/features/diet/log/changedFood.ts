import {
  countCalories,
  DEFAULT_NUTRITION_BY_FOOD_CATEGORY,
  type DietLogEntry,
  type FoodCategory,
  type Nutrients,
  normalizeFoodNutrition,
} from '@/services/wellness/dietLog'

function hasDefaultNutrition({ nutrition, foodCategory }: DietLogEntry) {
  const defaults = DEFAULT_NUTRITION_BY_FOOD_CATEGORY[foodCategory]
  return (Object.keys(defaults) as (keyof Nutrients)[]).every((name) => nutrition[name] === defaults[name])
}

/** The log doesn't record who entered the calories. Those that differ from the nutrition must be the user's. */
export const hasTypedCalories = ({ calories, nutrition, grams }: DietLogEntry) =>
  calories !== countCalories(nutrition.calories, grams)

/**
 * Nutrition and calories after a change of category or amount. Typed calories are scaled with the amount, others are
 * computed again.
 */
export function computeChangedFood(entry: DietLogEntry, foodCategory: FoodCategory, grams: number) {
  const usesNewDefaults = foodCategory !== entry.foodCategory && hasDefaultNutrition(entry)
  const nutrition = usesNewDefaults
    ? normalizeFoodNutrition(DEFAULT_NUTRITION_BY_FOOD_CATEGORY[foodCategory])
    : entry.nutrition
  const calories = hasTypedCalories(entry)
    ? Math.round((entry.calories * grams) / entry.grams)
    : countCalories(nutrition.calories, grams)
  return { nutrition, calories }
}
