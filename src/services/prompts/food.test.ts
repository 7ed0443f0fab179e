import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { isStandIn } from './answers'
import { analyzeDailyDiet, parseDietAnalysis } from './dietLog'
import { generateDressingGuide } from './dressing'
import { generateDrinkAdvice, parseIntakeLevels } from './drinks'
import { estimateExerciseCalories } from './exercise'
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

test('clamps the values of a diet analysis, and returns null if one has the wrong type', () => {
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

test('clamps the limits for caffeine and sugar, and returns null if one is missing', () => {
  const read = (answer: object) => parseIntakeLevels(JSON.stringify({ status: '安全', ...answer }))
  expect(read({ recommendedMaxCaffeineMg: 20, recommendedMaxSugarG: '25.25', guide: ' \r\n' })).toEqual({
    recommendedMaxCaffeineMg: 50,
    recommendedMaxSugarG: 25.3,
    status: '安全',
    summary: '',
    reminders: [],
  })
  expect(read({ recommendedMaxCaffeineMg: 300, recommendedMaxSugarG: 25, status: '危险' })).toBeNull()
  expect(read({ recommendedMaxCaffeineMg: 300 })).toBeNull()
})

test('a diet or drink prompt contains up to sixty entries and the trend of seven days', async () => {
  ask.mockResolvedValue('')
  const entry = { meal: '早餐', category: '主食', name: '粥', score: 8 }
  await analyzeDailyDiet({
    dateKey: '2024-05-10',
    bodyType: 'qixu',
    targetCalories: Number.NaN,
    recentCaloriesTrend: Array.from({ length: 10 }, (_, day) => ({ dateKey: `第${day}天`, calories: -day })),
    entries: [
      { ...entry, calories: 199.6, isByHand: true },
      { ...entry, calories: 130 },
      ...Array.from({ length: 73 }, () => entry),
    ],
  })
  expect(lastPrompt()).toContain('用户体质：气虚质\n每日目标热量：未知')
  expect(lastPrompt()).toContain('：第3天:0，第4天:0，')
  expect(lastPrompt()).toContain(
    '\n1. 早餐/主食：粥（分数8/10；手动200kcal）\n2. 早餐/主食：粥（分数8/10；约130kcal）\n3. 早餐/主食：粥（分数8/10）\n',
  )
  expect(lastPrompt()).toContain('\n60. ')
  expect(lastPrompt()).not.toContain('\n61. ')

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

test('the diet advice is a stand-in if the request fails', async () => {
  ask.mockRejectedValueOnce(new Error('offline'))
  const day = { eventName: '夏季', solarTermName: '小满', solarTermDaysDiff: 3 }
  const person = { ...nobody, ageGroup: '成年', bodyType: '' }
  expect(isStandIn(await generateSeasonalDietAdvice({ ...day, ...person }))).toBe(true)
  expect(lastPrompt()).toContain('麦粒渐满')
})

test('the dressing prompt contains the season of its date; an answer without advice gives null', async () => {
  const day = { dateKey: '2024-05-05', dominantElement: '木', userProfile: nobody }
  ask.mockResolvedValueOnce('{"summary":"静水深流"}')
  expect((await generateDressingGuide(day))?.summary).toBe('静水深流')
  expect(lastPrompt()).toContain('日期：2024-05-05（夏季，节气立夏，当天是立夏）')
  ask.mockResolvedValueOnce('{"error":"busy"}')
  expect(await generateDressingGuide(day)).toBeNull()
})

test('caches a category of the encyclopedia for a week, unless it is empty', async () => {
  vi.useFakeTimers()
  ask.mockResolvedValueOnce('{"items":[]}')
  ask.mockImplementation(async () => `{"items":[{"name":"第${ask.mock.calls.length}次"}]}`)
  const ids = { type: 'classification', category: '水果' } as const
  const generateItems = async (request: Parameters<typeof generateFoodEncyclopedia>[0]) =>
    (await generateFoodEncyclopedia(request))?.items
  expect(await generateItems(ids)).toEqual([])
  expect(await generateItems(ids)).toEqual([{ name: '第2次' }])
  expect(await generateItems({ ...ids, type: 'efficacy' })).toEqual([{ name: '第3次' }])
  vi.advanceTimersByTime(604_799_999)
  expect(await generateItems(ids)).toEqual([{ name: '第2次' }])
  vi.advanceTimersByTime(1)
  expect(await generateItems(ids)).toEqual([{ name: '第4次' }])
  void writeText(`${FOOD_ENCYCLOPEDIA_CACHE_PREFIX}classification_水果`, '{"timestamp":')
  expect(await generateItems(ids)).toEqual([{ name: '第5次' }])
  ask.mockResolvedValueOnce('{"items":[{"food":"菠菜"}],"pairings":[{"foods":["菠菜","豆腐"]}]}')
  await generateItems({ ...ids, category: '蔬菜' })
  expect(await generateItems({ ...ids, category: '蔬菜' })).toEqual([{ name: '第7次' }])
})

test('drops the invalid parts of a comparison or ranking, and returns null if too little is left', async () => {
  const compare = (answer: object) => {
    ask.mockResolvedValueOnce(JSON.stringify(answer))
    return compareFoodNutrition({ foodA: '牛奶', foodB: '豆浆', bodyType: '' })
  }
  const comparisonItems = ['钙', { name: '热量', valueA: 61, valueB: { kcal: 31 }, better: 'b' }, { better: 'none' }]
  const foodB = { calories: '218kJ', protein: '800mg', fat: '1.6 克', carbs: '2g' }
  const foods = { foodA: { name: '牛奶', calories: '61 kcal', fat: '未知', carbs: -1 }, foodB }
  expect(await compare({ ...foods, winner: '食物A', comparisonItems })).toMatchObject({
    foodA: { name: '牛奶', calories: 61, fat: undefined, carbs: undefined },
    foodB: { calories: undefined, protein: undefined, fat: 1.6, carbs: 2 },
    winner: 'A',
    comparisonItems: [{ name: '热量', valueA: '61', valueB: '', better: 'B' }],
    conclusion: '',
  })
  expect((await compare({ ...foods, winner: '不分高下', comparisonItems }))?.winner).toBeUndefined()
  expect(await compare({ ...foods, winner: 'A' })).toBeNull()
  expect(await compare({ ...foods, conclusion: '豆浆更清淡' })).toMatchObject({
    comparisonItems: [],
    conclusion: '豆浆更清淡',
  })
  expect(await compare({ ...foods, winner: 'A', comparisonItems: [{ better: 'A' }] })).toBeNull()

  const rank = (answer: object) => {
    ask.mockResolvedValueOnce(JSON.stringify(answer))
    return rankFoods({ category: '改善目标', subCategory: '增肌', bodyType: '' })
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
  await rankFoods({ category: '营养成分', subCategory, bodyType: '' })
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

test.each([
  ['320', 45, 320],
  ['300-350 千卡', 45, 325],
  ['300千卡至350千卡', 45, 325],
  ['45 分钟约消耗 320.4 kcal', 45, 320],
  ['约 1,200 大卡', 60, 1200],
  ['1，200千卡', 60, 1200],
  ['每小时约600千卡，30分钟约300千卡', 30, 300],
  ['300千卡（600千卡/小时）', 30, 300],
  ['每小时500-600千卡，30分钟约275千卡', 30, 275],
  ['45 分钟，大约 320', 45, 263],
  ['3200 千卡', 45, 263],
  ['无法估算', 45, 263],
])('the answer %j for %d minutes of exercise means %d kcal', async (answer, minutes, calories) => {
  ask.mockResolvedValueOnce(answer)
  expect(await estimateExerciseCalories('跑步', minutes, nobody)).toBe(calories)
  expect(lastPrompt()).toContain('性别：未知\n年龄：未知\n')
})
