import {
  check,
  fallback,
  type InferOutput,
  maxValue,
  minLength,
  minValue,
  number,
  object,
  optional,
  parse,
  picklist,
  pipe,
  string,
  transform,
  union,
} from 'valibot'
import { roundTo } from '@/utils/numbers'
import { getConstitutionName } from '../wellness/constitutions'
import {
  LooseText,
  LooseTextOrEmpty,
  listOf,
  listOrEmpty,
  Numeric,
  Text,
  TextOrEmpty,
  TextOrList,
  texts,
} from './answerFields'
import { askAndParse, parseJsonAs, parseJsonList } from './answers'

// --- one food -------------------------------------------------------------------------------------------------------

const Grams = pipe(
  Numeric,
  minValue(0),
  maxValue(100),
  transform((grams) => roundTo(grams, 1)),
)

const FoodNutritionSchema = object({
  name: Text,
  foodCategory: TextOrEmpty,
  caloriesPer100g: pipe(Numeric, minValue(0), maxValue(1000), transform(Math.round)),
  proteinPer100g: Grams,
  fatPer100g: Grams,
  carbsPer100g: Grams,
  confidence: fallback(picklist(['high', 'medium', 'low']), 'medium'),
  notes: TextOrEmpty,
  tags: texts(),
  aiAdvice: TextOrEmpty,
  detailedNutrients: listOrEmpty(
    object({ name: LooseText, value: LooseText, unit: LooseTextOrEmpty, tag: LooseTextOrEmpty }),
  ),
  therapeuticInfo: fallback(object({ benefits: TextOrList, methods: TextOrList, recipes: TextOrList }), {
    benefits: '',
    methods: '',
    recipes: '',
  }),
})
export type FoodNutritionAnalysis = InferOutput<typeof FoodNutritionSchema>

export type FoodNutritionInput = {
  name: string
  foodCategory: string
  /** The constitution's id or its name; may be empty. */
  bodyType?: string
}

/** The nutrients in 100 g of a food; `null` if there is no valid answer. */
export const analyzeFoodNutrition = (input: FoodNutritionInput): Promise<FoodNutritionAnalysis | null> =>
  askAndParse({ prompt: buildNutritionPrompt(input), label: 'AI Food Nutrition Analysis Error:' }, parseFoodNutrition)

export const parseFoodNutrition: (answer: string) => FoodNutritionAnalysis | null = parseJsonAs(FoodNutritionSchema)

function buildNutritionPrompt({ name, foodCategory, bodyType }: FoodNutritionInput) {
  const constitution = getConstitutionName(bodyType)
  return `你是一位专业的中文营养师和食品数据库专家。请分析以下食物的营养成分（每100g可食用部分）。

食物名称：${name}
食物分类：${foodCategory}${constitution && `\n用户体质：${constitution}`}

加工食品和菜肴请按常见做法估算平均值。

输出要求：
- 只输出严格的 JSON，不要其他文字，不要 Markdown，不要表情符号
- caloriesPer100g 以千卡（kcal）计，不是千焦；其余三项以克计
- confidence 表示你对数据的把握，数值要在合理范围内
- tags：3 到 5 个简短标签
- aiAdvice：50 到 80 字的专业建议
- detailedNutrients：每100g的热量、蛋白质、脂肪、碳水化合物，以及含量突出的维生素、矿物质和氨基酸；有卖点的可以加 tag，例如“高钙”“低脂”
- therapeuticInfo：食疗功效、食用方法、搭配或食谱；豆角、肉、蛋和水产都要熟透

格式如下：
{
  "name": "食物名称",
  "foodCategory": "分类",
  "caloriesPer100g": 0,
  "proteinPer100g": 0.0,
  "fatPer100g": 0.0,
  "carbsPer100g": 0.0,
  "confidence": "high|medium|low",
  "notes": "简短备注，可省略",
  "tags": ["标签一", "标签二", "标签三"],
  "aiAdvice": "专业建议",
  "detailedNutrients": [
    { "name": "热量", "value": 0, "unit": "千卡" },
    { "name": "蛋白质", "value": 0, "unit": "克" },
    { "name": "脂肪", "value": 0, "unit": "克" },
    { "name": "钙", "value": 0, "unit": "毫克", "tag": "高钙" }
  ],
  "therapeuticInfo": { "benefits": "食疗功效", "methods": "食用方法", "recipes": "搭配或食谱" }
}`
}

// --- several foods --------------------------------------------------------------------------------------------------

/**
 * A number, or a text with a number and perhaps its unit, whose names are separated by "|". `undefined` for other
 * units, which are not converted.
 */
const amountIn = (unitNames: string) => {
  const withUnit = new RegExp(`\\s*(?:${unitNames})\\s*$`, 'i')
  const removeUnit = transform((text: string) => text.replace(withUnit, ''))
  return fallback(optional(pipe(union([number(), pipe(string(), removeUnit)]), Numeric, minValue(0))), undefined)
}
const Energy = amountIn('kcal|千卡|大卡')
const Weight = amountIn('g|克')
const ComparedFoodSchema = object({
  name: LooseTextOrEmpty,
  calories: Energy,
  protein: Weight,
  fat: Weight,
  carbs: Weight,
})
export type ComparedFood = InferOutput<typeof ComparedFoodSchema>

/** "A" or "食物A"; `undefined` for anything else, such as a draw. */
const Side = fallback(
  optional(
    pipe(
      Text,
      transform((text) => /^(?:食物\s*)?([AB])$/i.exec(text)?.[1]?.toUpperCase()),
      picklist(['A', 'B']),
    ),
  ),
  undefined,
)

const FoodComparisonSchema = pipe(
  object({
    foodA: ComparedFoodSchema,
    foodB: ComparedFoodSchema,
    winner: Side,
    comparisonItems: listOrEmpty(
      object({ name: LooseText, valueA: LooseTextOrEmpty, valueB: LooseTextOrEmpty, better: Side }),
    ),
    conclusion: LooseTextOrEmpty,
  }),
  check(({ comparisonItems, conclusion }) => comparisonItems.length > 0 || conclusion !== ''),
)
export type FoodComparison = InferOutput<typeof FoodComparisonSchema>

/** The constitution's id or its name; 未知 if it is unknown. */
type Constitution = { bodyType: string }

export type FoodComparisonInput = Constitution & { foodA: string; foodB: string }

/** `null` if there is no valid answer. */
export const compareFoodNutrition = (input: FoodComparisonInput): Promise<FoodComparison | null> =>
  askAndParse({ prompt: buildComparisonPrompt(input), label: 'AI Food PK Error:' }, parseJsonAs(FoodComparisonSchema))

const buildComparisonPrompt = ({ foodA, foodB, bodyType }: FoodComparisonInput) =>
  `你是一位专业的营养学专家。请对以下两种食物进行详细的营养PK。

食物A：${foodA}
食物B：${foodB}
用户体质：${getConstitutionName(bodyType)}

请比较两者的优劣，从健康程度和与用户体质的契合度判定胜出者。

只输出严格的 JSON，格式如下：
{
  "foodA": { "name": "食物A", "calories": 0, "protein": 0, "fat": 0, "carbs": 0 },
  "foodB": { "name": "食物B", "calories": 0, "protein": 0, "fat": 0, "carbs": 0 },
  "winner": "A/B",
  "comparisonItems": [{ "name": "热量对比", "valueA": "A 的数值", "valueB": "B 的数值", "better": "A/B/none" }],
  "conclusion": "结合用户体质与整体营养价值的总结建议"
}
foodA 和 foodB 里的四项都是每100g的数值，热量以千卡计，其余以克计。`

/** Names of foods to compare with; `null` if the request fails. */
export const suggestFoodRivals = (food: string): Promise<string[] | null> =>
  askAndParse(
    {
      prompt: `给定食物“${food}”，请推荐三种最适合与它进行营养PK的同类或相关食物。
只输出由三个食物名称组成的 JSON 数组，不要任何解释，例如：["名称一", "名称二", "名称三"]`,
      label: 'AI Food Rivals Error:',
    },
    (answer) => parse(texts(), parseJsonList(answer)),
  )

const FoodRankingSchema = object({
  items: pipe(
    listOf(object({ name: LooseText, score: LooseTextOrEmpty, reason: LooseTextOrEmpty, keyNutrition: texts() })),
    minLength(1),
  ),
  advice: LooseTextOrEmpty,
})
export type FoodRanking = InferOutput<typeof FoodRankingSchema>

export type FoodRankingInput = Constitution & { category: string; subCategory: string }

/** The five best foods for a goal or illness, or the richest in a nutrient; `null` if there is no valid answer. */
export const rankFoods = (input: FoodRankingInput): Promise<FoodRanking | null> =>
  askAndParse(
    { prompt: buildRankingPrompt(input), label: 'AI Food Leaderboard Error:' },
    parseJsonAs(FoodRankingSchema),
  )

/** Rank foods by a nutrient. The subcategories of all others are goals or illnesses. */
const NUTRIENT_CATEGORIES = ['营养成分', '营养排行']
/** Users mostly look these up to avoid them. */
const NUTRIENTS_TO_LIMIT = ['嘌呤', '胆固醇', '钠', '草酸', '升糖指数']

function buildRankingPrompt({ category, subCategory, bodyType }: FoodRankingInput) {
  const isNutrient = NUTRIENT_CATEGORIES.includes(category)
  const advice =
    isNutrient && NUTRIENTS_TO_LIMIT.includes(subCategory)
      ? '说明哪些人应当少吃这些食物'
      : '说明怎样摄入这种营养、哪些人不宜多吃，或针对目标、疾病的整体饮食指导'
  const task = isNutrient
    ? `请列出【${subCategory}】含量最高的前5种食物。如果是升糖指数、嘌呤、草酸这类特殊指标，就列出数值最高的食物。`
    : `请列出对以下目标或疾病最有益的前5种食物。
分类：${category}
子分类/目标：${subCategory}`
  return `你是一位高级营养专家。
${task}
用户体质：${getConstitutionName(bodyType)}

只输出严格的 JSON，格式如下：
{
  "items": [{ "name": "食物名称", "score": 98, "reason": "推荐理由或营养含量", "keyNutrition": ["关键成分一", "关键成分二"] }],
  "advice": "专业建议"
}
- score：90 到 100 之间的评分
- reason：不超过 30 字
- advice：不超过 50 字，${advice}`
}
