import type { FoodCategory } from '@/services/wellness/dietLog'

export const FOOD_CATEGORY_COLORS: Readonly<Record<FoodCategory, string>> = {
  vegetable: '#4ade80',
  staple: '#fbbf24',
  meat_egg_dairy: '#f87171',
  fruit: '#22c55e',
  sweet: '#ec4899',
  snack: '#f97316',
  drink: '#3b82f6',
  preserved_fruit: '#a855f7',
  other: '#94a3b8',
}
