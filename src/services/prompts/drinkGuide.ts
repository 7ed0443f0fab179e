import { type InferOutput, object } from 'valibot'
import { Text, texts, unlessEmpty } from './answerFields'
import { askAndParse, parseJsonAs } from './answers'

const MAX_TIPS = 3

const TeaAdviceSchema = object({
  reason: unlessEmpty(Text),
  brewingGuide: unlessEmpty(Text),
  healthTips: unlessEmpty(texts(MAX_TIPS)),
  bodyTypeMatch: unlessEmpty(Text),
  energyAdjustment: unlessEmpty(Text),
})
export type TeaAdvice = InferOutput<typeof TeaAdviceSchema>

export type TeaAdviceInput = {
  /** "夏季" */
  season: string
  /** The day's festival or solar term; may be empty. */
  eventName: string
  /** The Chinese name of the constitution. */
  bodyType: string
  drink: { name: string; description: string; caffeine: string; calories: string }
}

/** Why a drink suits the user today, and how to make it; `null` if there is no valid answer. */
export const generateTeaAdvice = (input: TeaAdviceInput): Promise<TeaAdvice | null> =>
  askAndParse(
    { prompt: buildTeaPrompt(input), label: 'Failed to generate recommendation:' },
    parseJsonAs(TeaAdviceSchema),
  )

const buildTeaPrompt = ({ season, eventName, bodyType, drink }: TeaAdviceInput) =>
  `你是一位专业的中医养生茶饮顾问。请为以下用户推荐一款今日茶饮，并提供详细的冲泡指南和健康建议。

用户信息：
- 当前季节：${season}
- 当前节气/节日：${eventName || '无'}
- 体质类型：${bodyType}
- 推荐饮品：${drink.name}
- 饮品特点：${drink.description}
- 咖啡因含量：${drink.caffeine}
- 热量：${drink.calories}

请按以下JSON格式输出（不要输出任何其他文字）：
{
  "reason": "推荐这款饮品的主要理由，结合季节、体质和时令，50-80字",
  "brewingGuide": "详细的冲泡步骤，写明水温、时间和用量，80-120字",
  "healthTips": ["小贴士一", "小贴士二", "哪些人不宜喝"],
  "bodyTypeMatch": "与体质的契合之处，30-50字",
  "energyAdjustment": "顺应季节和身体节律的调理建议，30-50字"
}`

const MAX_LINES = 6
const MAX_RECIPE_TIPS = 4

const DrinkPlanSchema = object({
  name: unlessEmpty(Text),
  reason: unlessEmpty(Text),
  ingredients: unlessEmpty(texts(MAX_LINES)),
  steps: unlessEmpty(texts(MAX_LINES)),
  tips: unlessEmpty(texts(MAX_RECIPE_TIPS)),
})
export type DrinkPlanAnswer = InferOutput<typeof DrinkPlanSchema>

/** The user's wishes for a drink, as typed; each may be empty. */
export type DrinkWishes = { goal: string; base: string; sweetness: string; temperature: string; caffeine: string }

type DrinkPlanInput = {
  wishes: DrinkWishes
  bodyType: string
  /** Recipes that the answer can build on. */
  classics: readonly { name: string; subtitle: string }[]
}

/** A drink recipe by the user's wishes; `null` if there is no valid answer. */
export const generateDrinkPlan = (input: DrinkPlanInput): Promise<DrinkPlanAnswer | null> =>
  askAndParse({ prompt: buildRecipePrompt(input), label: 'Failed to generate DIY plan:' }, parseJsonAs(DrinkPlanSchema))

const buildRecipePrompt = ({ wishes, bodyType, classics }: DrinkPlanInput) =>
  `你是专业饮品研发师，请根据用户偏好给出一份可立即执行的家庭自制饮品方案。

用户偏好：
- 目标口味：${wishes.goal}
- 基底：${wishes.base}
- 甜度：${wishes.sweetness}
- 温度：${wishes.temperature}
- 咖啡因偏好：${wishes.caffeine}
- 用户体质：${bodyType}

可参考的经典配方：${classics.map(({ name, subtitle }) => `${name}（${subtitle}）`).join('、')}

请严格输出 JSON（不要输出其他内容）：
{
  "name": "饮品名称，不超过10个字",
  "reason": "为什么适合这位用户，40-70字",
  "ingredients": ["原料和用量", "原料和用量", "原料和用量"],
  "steps": ["步骤一", "步骤二", "步骤三", "步骤四"],
  "tips": ["制作技巧", "制作技巧", "健康提醒"]
}`
