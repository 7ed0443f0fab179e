import { expect, test } from 'vitest'
import { buildFallbackDrinkRecipe } from './drinkPlan'

test.each([
  [{ goal: '提神', base: '燕麦奶', caffeine: '低咖啡因' }, '按你的目标“提神”生成，优先使用燕麦奶，并控制在低咖啡因。'],
  [{ goal: '', base: '燕麦奶', caffeine: '' }, '优先使用燕麦奶。'],
])('the reason of a recipe for %j is %s', (wishes, reason) => {
  expect(buildFallbackDrinkRecipe({ ...wishes, sweetness: '', temperature: '' }).reason).toBe(reason)
})
