import { expect, test } from 'vitest'
import { countCalories, dietLogStore } from '@/services/wellness/dietLog'
import { getDishNutrition, MEAL_TEMPLATES, SUGGESTED_MEALS } from './mealTemplates'

test('the meals that are suggested first add up to their stated calories, and cause no warning', async () => {
  const dateKey = '2026-12-23'
  let calories = 0
  for (const mealCategory of SUGGESTED_MEALS) {
    for (const { options } of MEAL_TEMPLATES[mealCategory][0]!.slots) {
      const dish = options[0]!
      calories += countCalories(dish.caloriesPer100g, dish.grams)
      await dietLogStore.add({ ...dish, dateKey, mealCategory, score: 8, nutrition: getDishNutrition(dish) })
    }
  }
  expect(dietLogStore.summarizeDay(dateKey)).toMatchObject({ caloriesEstimate: calories, highSugarOilSignals: [] })
})
