import {
  DEFAULT_NUTRITION_BY_FOOD_CATEGORY,
  type DietLogEntry,
  type FoodCategory,
  type Nutrients,
  normalizeFoodNutrition,
} from '@/services/wellness/dietLog'

const countCalories = (nutrition: Nutrients, grams: number) => Math.round((nutrition.calories * grams) / 100)

/** Whether nothing more is known of a food than its category. */
function isUsual({ nutrition, foodCategory }: DietLogEntry) {
  const usual = DEFAULT_NUTRITION_BY_FOOD_CATEGORY[foodCategory]
  return (Object.keys(usual) as (keyof Nutrients)[]).every((name) => nutrition[name] === usual[name])
}

/**
 * What a food holds after its category or amount was changed. Calories that came from the nutrition come from it again;
 * others were known of this dish, and grow with the amount.
 */
export function computeChangedFood(entry: DietLogEntry, foodCategory: FoodCategory, grams: number) {
  const moves = foodCategory !== entry.foodCategory && isUsual(entry)
  const nutrition = moves ? normalizeFoodNutrition(DEFAULT_NUTRITION_BY_FOOD_CATEGORY[foodCategory]) : entry.nutrition
  const isComputed = entry.calories === countCalories(entry.nutrition, entry.grams)
  const calories = isComputed ? countCalories(nutrition, grams) : Math.round((entry.calories * grams) / entry.grams)
  return { nutrition, calories }
}
