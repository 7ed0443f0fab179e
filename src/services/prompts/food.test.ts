import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { isStandIn } from './answers'
import { analyzeDailyDiet, parseDietAnalysis } from './dietLog'
import { generateDrinkAdvice, parseIntakeLevels } from './drinks'
import { FOOD_ENCYCLOPEDIA_CACHE_PREFIX, generateFoodEncyclopedia } from './foodEncyclopedia'
import { compareFoodNutrition, parseFoodNutrition, rankFoods, suggestFoodRivals } from './foodTools'
import { generateSeasonalDietAdvice } from './seasonalDiet'

const ask = vi.spyOn(aiService, 'generateContent')
const nobody = withoutSamplePerson(DEFAULT_USER_PROFILE)
const lastPrompt = () => ask.mock.lastCall![0]

beforeEach(() => {
  resetStoreForTests()
  vi.spyOn(console, 'error').mockImplementation(() => {})
})
afterEach(() => {
  vi.useRealTimers()
  ask.mockReset()
})

const milk = { name: ' 牛奶 ', caloriesPer100g: '52.6', proteinPer100g: 0.35, fatPer100g: 3, carbsPer100g: 5 }

test('parses the nutrients of a food, and returns null if any is missing or implausible', () => {
  expect(parseFoodNutrition(`好的：\`\`\`json\n${JSON.stringify({ ...milk, tags: ['高钙', 3] })}\n\`\`\``)).toEqual({
    name: '牛奶',
    foodCategory: '',
    caloriesPer100g: 53,
    proteinPer100g: 0.4,
    fatPer100g: 3,
    carbsPer100g: 5,
    confidence: 'medium',
    notes: '',
    tags: ['高钙'],
    aiAdvice: '',
    detailedNutrients: [],
    therapeuticInfo: { benefits: '', methods: '', recipes: '' },
  })
  for (const fault of [{ caloriesPer100g: 1200 }, { fatPer100g: null }, { carbsPer100g: '' }, { name: undefined }]) {
    expect(parseFoodNutrition(JSON.stringify({ ...milk, ...fault }))).toBeNull()
  }
})

test('clamps the values of a diet analysis, limits the reminders to five, and rejects invalid values', () => {
  const answer = {
    caloriesEstimate: 1799.6,
    macro: { carbPct: 55.5, proteinPct: 20.2, fatPct: 140 },
    sugarOilRisk: '中',
    reminders: [' 一 ', '', 2, '二', '三', '四', '五', '六'],
  }
  expect(parseDietAnalysis(JSON.stringify(answer))).toEqual({
    caloriesEstimate: 1800,
    macro: { carbPct: 56, proteinPct: 20, fatPct: 100 },
    sugarOilRisk: '中',
    summary: '',
    reminders: ['一', '二', '三', '四', '五'],
  })
  expect(parseDietAnalysis(JSON.stringify({ ...answer, caloriesEstimate: '1800' }))).toBeNull()
  expect(parseDietAnalysis(JSON.stringify({ ...answer, sugarOilRisk: '很高' }))).toBeNull()
})

test('clamps the limits for caffeine and sugar, and returns null if one or the status is invalid', () => {
  const parse = (answer: object) => parseIntakeLevels(JSON.stringify({ status: '安全', ...answer }))
  expect(parse({ recommendedMaxCaffeineMg: 20, recommendedMaxSugarG: '25.25', guide: ' \r\n' })).toEqual({
    recommendedMaxCaffeineMg: 50,
    recommendedMaxSugarG: 25.3,
    status: '安全',
    summary: '',
    reminders: [],
  })
  expect(parse({ recommendedMaxCaffeineMg: 300, recommendedMaxSugarG: 25, status: '危险' })).toBeNull()
  expect(parse({ recommendedMaxCaffeineMg: 300 })).toBeNull()
})

const PORRIDGE = { meal: '早餐', category: '主食', name: '粥', score: 8 }
const DIET = {
  dateKey: '2024-05-10',
  bodyType: 'qixu',
  targetCalories: 1800,
  recentCaloriesTrend: [],
  entries: [],
}

test('the diet prompt contains the last seven days, and at most sixty entries', async () => {
  ask.mockResolvedValue('')
  await analyzeDailyDiet({
    ...DIET,
    recentCaloriesTrend: Array.from({ length: 10 }, (_, day) => ({ dateKey: `第${day}天`, calories: 1000 + day })),
    entries: Array.from({ length: 61 }, () => PORRIDGE),
  })
  expect(lastPrompt()).toContain('：第3天:1003，第4天:1004，')
  expect(lastPrompt()).toContain('\n60. ')
  expect(lastPrompt()).not.toContain('\n61. ')
})

test('the diet prompt distinguishes calories that the user entered from estimated and missing ones', async () => {
  ask.mockResolvedValue('')
  const entries = [{ ...PORRIDGE, calories: 199.6, isByHand: true }, { ...PORRIDGE, calories: 130 }, PORRIDGE]
  await analyzeDailyDiet({ ...DIET, entries })
  expect(lastPrompt()).toContain(`
1. 早餐/主食：粥（分数8/10；手动200kcal）
2. 早餐/主食：粥（分数8/10；约130kcal）
3. 早餐/主食：粥（分数8/10）
`)
})

test('the diet prompt contains the name of the constitution, and the calorie target', async () => {
  ask.mockResolvedValue('')
  await analyzeDailyDiet(DIET)
  expect(lastPrompt()).toContain('用户体质：气虚质\n每日目标热量：1800kcal\n')
})

test('the drink prompt rounds the amounts of an entry, and contains at most three tips', async () => {
  ask.mockResolvedValue('')
  const intake = { servings: 1, caffeineMg: 95.4, sugarG: 12.34 }
  await generateDrinkAdvice({
    ...nobody,
    dateKey: '2024-05-10',
    bodyType: '',
    todayTotals: intake,
    recentTrend: [],
    entries: [{ ...intake, name: '拿铁', cupMl: 350, sugarMark: '高糖', tips: ['一', '二', '三', '四'] }],
  })
  expect(lastPrompt()).toContain('1. 拿铁（350ml × 1杯；咖啡因95mg；糖12.3g；含糖高糖；提示一/二/三）')
})

const SEASONAL_DIET = {
  ...nobody,
  eventName: '夏季',
  solarTermName: '小满',
  solarTermDaysDiff: 3,
  ageGroup: '成年',
  bodyType: '',
}

test('the diet advice is a stand-in if the request fails', async () => {
  ask.mockRejectedValueOnce(new Error('offline'))
  expect(isStandIn(await generateSeasonalDietAdvice(SEASONAL_DIET))).toBe(true)
})

test('the prompt for the diet advice contains the principle of the solar term', async () => {
  ask.mockResolvedValueOnce('')
  await generateSeasonalDietAdvice(SEASONAL_DIET)
  expect(lastPrompt()).toContain('饮食原则：麦粒渐满')
})

const FRUIT = { type: 'classification', category: '水果' } as const

test('caches each category of the encyclopedia for a week', async () => {
  vi.useFakeTimers()
  const WEEK_MS = 7 * 24 * 60 * 60_000
  ask.mockResolvedValue('{"items":[{"name":"苹果"}]}')
  await generateFoodEncyclopedia(FRUIT)
  vi.advanceTimersByTime(WEEK_MS - 1)
  expect(await generateFoodEncyclopedia(FRUIT)).toMatchObject({ items: [{ name: '苹果' }] })
  expect(ask).toHaveBeenCalledTimes(1)
  await generateFoodEncyclopedia({ ...FRUIT, type: 'efficacy' })
  expect(ask).toHaveBeenCalledTimes(2)
  vi.advanceTimersByTime(1)
  await generateFoodEncyclopedia(FRUIT)
  expect(ask).toHaveBeenCalledTimes(3)
})

test.each([
  ['an empty list', { items: [] }],
  ['only foods without a name', { items: [{ food: '菠菜' }] }],
  ['only pairings, which this type does not show', { pairings: [{ foods: ['菠菜', '豆腐'] }] }],
])('does not cache an answer of the encyclopedia with %s', async (_, answer) => {
  ask.mockResolvedValue(JSON.stringify(answer))
  await generateFoodEncyclopedia(FRUIT)
  await generateFoodEncyclopedia(FRUIT)
  expect(ask).toHaveBeenCalledTimes(2)
})

test('ignores an invalid cached answer of the encyclopedia', async () => {
  void writeText(`${FOOD_ENCYCLOPEDIA_CACHE_PREFIX}classification_水果`, '{"timestamp":')
  ask.mockResolvedValue('{"items":[{"name":"苹果"}]}')
  expect(await generateFoodEncyclopedia(FRUIT)).toMatchObject({ items: [{ name: '苹果' }] })
})

const FOODS = { foodA: { name: '牛奶' }, foodB: { name: '豆浆' } }
const compare = (answer: object) => {
  ask.mockResolvedValueOnce(JSON.stringify({ ...FOODS, ...answer }))
  return compareFoodNutrition({ foodA: '牛奶', foodB: '豆浆', bodyType: '未知' })
}

test('a comparison accepts amounts with their usual unit, but not with another', async () => {
  const foodA = { calories: '61 kcal', fat: '未知', carbs: -1 }
  const foodB = { calories: '218kJ', protein: '800mg', fat: '1.6 克', carbs: '2g' }
  expect(await compare({ foodA, foodB, conclusion: '豆浆更清淡' })).toMatchObject({
    foodA: { calories: 61, fat: undefined, carbs: undefined },
    foodB: { calories: undefined, protein: undefined, fat: 1.6, carbs: 2 },
  })
})

test('a comparison drops invalid rows and an unclear winner', async () => {
  const comparisonItems = ['钙', { name: '热量', valueA: 61, valueB: { kcal: 31 }, better: 'b' }, { better: 'none' }]
  expect(await compare({ winner: '食物A', comparisonItems })).toMatchObject({
    winner: 'A',
    comparisonItems: [{ name: '热量', valueA: '61', valueB: '', better: 'B' }],
    conclusion: '',
  })
  expect((await compare({ winner: '不分高下', comparisonItems }))?.winner).toBeUndefined()
})

test('a comparison needs a valid row or a conclusion', async () => {
  expect(await compare({ conclusion: '豆浆更清淡' })).toMatchObject({ comparisonItems: [], conclusion: '豆浆更清淡' })
  expect(await compare({ winner: 'A' })).toBeNull()
  expect(await compare({ winner: 'A', comparisonItems: [{ better: 'A' }] })).toBeNull()
})

test('a ranking drops foods without a name, and is null if none is left', async () => {
  const rank = (answer: object) => {
    ask.mockResolvedValueOnce(JSON.stringify(answer))
    return rankFoods({ category: '改善目标', subCategory: '增肌', bodyType: '未知' })
  }
  expect(
    await rank({ items: [null, { food: '豆腐', score: 99 }, { name: '鸡蛋', score: 98, keyNutrition: '蛋白质' }] }),
  ).toEqual({
    items: [{ name: '鸡蛋', score: '98', reason: '', keyNutrition: [] }],
    advice: '',
  })
  expect(await rank({ items: [], advice: '多吃蛋' })).toBeNull()
})

test.each([
  ['嘌呤', '应当少吃'],
  ['钙', '怎样摄入'],
])('the prompt for foods rich in %s contains "%s"', async (subCategory, advice) => {
  ask.mockResolvedValueOnce('')
  await rankFoods({ category: '营养成分', subCategory, bodyType: '未知' })
  expect(lastPrompt()).toContain(advice)
})

test.each([
  ['推荐：["豆浆", "酸奶"]。', ['豆浆', '酸奶']],
  ['豆浆、酸奶', []],
  [']["豆浆"', []],
])('parses the food names in %j', async (answer, rivals) => {
  ask.mockResolvedValueOnce(answer)
  expect(await suggestFoodRivals('牛奶')).toEqual(rivals)
})
