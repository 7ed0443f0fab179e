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

/**
 * Nutrition and calories after a change of category or amount. Calories that were computed from the nutrition are
 * computed again; others are scaled with the amount.
 */
export function computeChangedFood(entry: DietLogEntry, foodCategory: FoodCategory, grams: number) {
  const usesNewDefaults = foodCategory !== entry.foodCategory && hasDefaultNutrition(entry)
  const nutrition = usesNewDefaults
    ? normalizeFoodNutrition(DEFAULT_NUTRITION_BY_FOOD_CATEGORY[foodCategory])
    : entry.nutrition
  const isComputed = entry.calories === countCalories(entry.nutrition.calories, entry.grams)
  const calories = isComputed
    ? countCalories(nutrition.calories, grams)
    : Math.round((entry.calories * grams) / entry.grams)
  return { nutrition, calories }
}
