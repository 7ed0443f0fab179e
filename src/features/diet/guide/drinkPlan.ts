import type { DrinkPlanAnswer, DrinkWishes } from '@/services/prompts/drinkGuide'
import { DRINK_RECIPES } from './drinkRecipes'

/** A recipe for the user's wishes. */
export type CustomDrinkPlan = Required<DrinkPlanAnswer>

const MILK_TEA = DRINK_RECIPES.find(({ id }) => id === 'milk-black-tea')!
/** Also true of 不限, any amount, which a tea without caffeine suits, too. */
const WANTS_NO_CAFFEINE = /^(无|零|0|不)/

/** The recipe without AI: milk tea, adapted to the wishes. */
export function buildFallbackDrinkRecipe(wishes: DrinkWishes): CustomDrinkPlan {
  const { goal, base, sweetness, temperature, caffeine } = wishes
  const tea = WANTS_NO_CAFFEINE.test(caffeine.trim()) ? '路易波士茶' : '红茶'
  // The user's text is inserted by a function, as `$` has a meaning in replacement strings.
  const adapt = (line: string) => line.replaceAll('红茶', tea).replaceAll('牛奶', () => base.trim() || '牛奶')
  const reasons = [
    goal && `按你的目标“${goal}”生成`,
    base && `优先使用${base}`,
    caffeine && `并控制在${caffeine}`,
  ].filter(Boolean)
  return {
    name: temperature + sweetness + MILK_TEA.name,
    reason: reasons.length > 0 ? `${reasons.join('，')}。` : MILK_TEA.profile,
    ingredients: MILK_TEA.ingredients.map(adapt),
    steps: MILK_TEA.steps.map(adapt),
    tips: [
      sweetness && `甜度建议：${sweetness}，先少后加。`,
      temperature && `${temperature}饮更建议控制茶底浓度，避免风味变淡。`,
      '首次尝试建议保留步骤记录，便于下次微调。',
    ].filter(Boolean),
  }
}

/** For an AI answer that has ingredients, but no steps. */
const GENERAL_STEPS = ['加入液体基底', '按甜度调味', '搅拌后饮用']

/** Fills in the fields that the AI answer lacks. */
export function completePlan(answer: DrinkPlanAnswer, wishes: DrinkWishes): CustomDrinkPlan {
  const { ingredients, steps, tips } = buildFallbackDrinkRecipe(wishes)
  const { goal } = wishes
  const defaults = {
    name: '今日特调',
    // Without a goal, none: the local reason may describe milk tea.
    reason: goal && `适配你的口味偏好：${goal}`,
    ingredients,
    steps: answer.ingredients ? GENERAL_STEPS : steps,
    tips,
  }
  const answeredFields = Object.fromEntries(Object.entries(answer).filter(([, value]) => value !== undefined))
  return { ...defaults, ...answeredFields }
}
