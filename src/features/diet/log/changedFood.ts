import {
  DEFAULT_NUTRITION_BY_FOOD_CATEGORY,
  type DietLogEntry,
  type FoodCategory,
  type Nutrients,
  normalizeFoodNutrition,
} from '@/services/wellness/dietLog'

const countCalories = (nutrition: Nutrients, grams: number) => Math.round((nutrition.calories * grams) / 100)

/** Whether the food has the default nutrition of its category. */
function isUsual({ nutrition, foodCategory }: DietLogEntry) {
  const usual = DEFAULT_NUTRITION_BY_FOOD_CATEGORY[foodCategory]
  return (Object.keys(usual) as (keyof Nutrients)[]).every((name) => nutrition[name] === usual[name])
}

/**
 * Nutrition and calories after a change of category or amount. Calories that were computed from the nutrition are
 * computed again; others are scaled with the amount.
 */
export function computeChangedFood(entry: DietLogEntry, foodCategory: FoodCategory, grams: number) {
  const moves = foodCategory !== entry.foodCategory && isUsual(entry)
  const nutrition = moves ? normalizeFoodNutrition(DEFAULT_NUTRITION_BY_FOOD_CATEGORY[foodCategory]) : entry.nutrition
  const isComputed = entry.calories === countCalories(entry.nutrition, entry.grams)
  const calories = isComputed ? countCalories(nutrition, grams) : Math.round((entry.calories * grams) / entry.grams)
  return { nutrition, calories }
}
