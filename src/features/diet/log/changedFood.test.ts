import { expect, test } from 'vitest'
import { sanitizeDietLogEntry } from '@/services/wellness/dietLog'
import { computeChangedFood } from './changedFood'

/** The user has typed the calories: by default, 300 g of a staple have 390. */
const rice = { dateKey: '2026-12-23', name: '燕麦二米饭', foodCategory: 'staple', grams: 300, calories: 462 }
/** With the default nutrition of a vegetable. */
const cake = { dateKey: '2026-12-23', name: '蛋糕', foodCategory: 'vegetable', grams: 100 }
const lookedUp = { ...cake, nutrition: { calories: 400, protein: 5, fat: 20, carbs: 50 } }

test.each([
  ['typed calories are scaled with the amount', rice, 'staple', 100, 154, 130],
  ['default values change with the category', cake, 'sweet', 200, 700, 350],
  ['looked-up values do not depend on the category', lookedUp, 'sweet', 50, 200, 400],
  ['typed calories of 0 stay 0', { ...cake, calories: 0 }, 'drink', 300, 0, 45],
] as const)('%s', (_, food, foodCategory, grams, calories, per100) => {
  const changed = computeChangedFood(sanitizeDietLogEntry(food)!, foodCategory, grams)
  expect([changed.calories, changed.nutrition.calories]).toEqual([calories, per100])
})
