import { roundTo } from '@/utils/numbers'

type Range = { min: number; max: number }
type CupSize = { id: string; label: string; ml: number }

export type DrinkCatalogItem = {
  id: string
  categoryLabel: string
  name: string
  /** The chain that sells it. */
  brand?: string
  /** The cup size to which the three ranges apply. */
  standardCupMl: number
  cupSizes: readonly CupSize[]
  caffeineMgPerStandardCup: Range
  sugarGPerStandardCup: Range
  caffeineMark: '绿灯' | '黄灯' | '红灯' | '不确定' | '0咖啡因'
  sugarMark: '无糖' | '低糖' | '中糖' | '高糖'
  quickTips: readonly string[]
  /** Shown to the user if the ranges alone would be misleading. */
  caution?: string
} & DrinkReference

/** For maintainers who check or update the figures; not shown to users. */
type DrinkReference = {
  /** One category can have several labels. */
  category:
    | 'green_tea'
    | 'black_tea'
    | 'oolong_tea'
    | 'milk_tea'
    | 'black_coffee'
    | 'milk_coffee'
    | 'cold_brew'
    | 'fruit_tea'
    | 'matcha_drink'
    | 'sparkling_coffee'
  polyphenolsMgPerStandardCup?: Range
  /** On what the figures are based. */
  notes: string
  /** The table from which they were taken. It is not part of the project. */
  source?: 'coffee.csv'
}

export const CUP_SIZES = {
  tea: [
    { id: 'small', label: '小杯', ml: 250 },
    { id: 'medium', label: '中杯', ml: 350 },
    { id: 'large', label: '大杯', ml: 500 },
  ],
  shop: [
    { id: 'small', label: '小杯', ml: 300 },
    { id: 'medium', label: '中杯', ml: 400 },
    { id: 'large', label: '大杯', ml: 500 },
  ],
  tall: [{ id: 'tall', label: '中杯(Tall)', ml: 354 }],
  standard: [{ id: 'standard', label: '标准杯', ml: 500 }],
} satisfies Record<string, readonly CupSize[]>

/** Teas, coffees and drinks sold by chains, in the order of the picker. */
export const DRINK_CATALOG: readonly [DrinkCatalogItem, ...DrinkCatalogItem[]] = [
  {
    id: 'longjing_green_tea',
    category: 'green_tea',
    categoryLabel: '绿茶',
    name: '龙井绿茶',
    standardCupMl: 350,
    cupSizes: CUP_SIZES.tea,
    polyphenolsMgPerStandardCup: { min: 150, max: 200 },
    caffeineMgPerStandardCup: { min: 30, max: 50 },
    sugarGPerStandardCup: { min: 0, max: 3 },
    notes: '无糖/少糖',
    caffeineMark: '黄灯',
    sugarMark: '无糖',
    quickTips: ['晚间慎饮'],
  },
  {
    id: 'assam_black_tea',
    category: 'black_tea',
    categoryLabel: '红茶',
    name: '阿萨姆红茶',
    standardCupMl: 350,
    cupSizes: CUP_SIZES.tea,
    polyphenolsMgPerStandardCup: { min: 100, max: 150 },
    caffeineMgPerStandardCup: { min: 40, max: 60 },
    sugarGPerStandardCup: { min: 5, max: 10 },
    notes: '按加少量糖估算',
    caffeineMark: '黄灯',
    sugarMark: '中糖',
    quickTips: ['不加糖更清爽', '下午后少喝'],
  },
  {
    id: 'tieguanyin_oolong',
    category: 'oolong_tea',
    categoryLabel: '乌龙茶',
    name: '铁观音乌龙茶',
    standardCupMl: 350,
    cupSizes: CUP_SIZES.tea,
    polyphenolsMgPerStandardCup: { min: 120, max: 180 },
    caffeineMgPerStandardCup: { min: 40, max: 70 },
    sugarGPerStandardCup: { min: 0, max: 5 },
    notes: '原味不加糖',
    caffeineMark: '黄灯',
    sugarMark: '无糖',
    quickTips: ['空腹别喝浓茶', '晚间慎饮'],
  },
  {
    id: 'classic_milk_tea',
    category: 'milk_tea',
    categoryLabel: '奶茶',
    name: '经典奶茶',
    standardCupMl: 400,
    cupSizes: CUP_SIZES.shop,
    polyphenolsMgPerStandardCup: { min: 30, max: 80 },
    caffeineMgPerStandardCup: { min: 30, max: 60 },
    sugarGPerStandardCup: { min: 10, max: 15 },
    notes: '糖随所选甜度变化很大',
    caffeineMark: '黄灯',
    sugarMark: '高糖',
    quickTips: ['糖和咖啡因可达估值两三倍', '选三分糖或无糖'],
    caution: '这里按淡而少糖的一杯估算；店里的一杯，糖和咖啡因可能是它的两到三倍。',
  },
  {
    id: 'americano_black_coffee',
    category: 'black_coffee',
    categoryLabel: '黑咖啡',
    name: '美式咖啡',
    standardCupMl: 350,
    cupSizes: CUP_SIZES.tea,
    caffeineMgPerStandardCup: { min: 150, max: 200 },
    sugarGPerStandardCup: { min: 0, max: 5 },
    notes: '不另加糖，浓淡看店家',
    caffeineMark: '红灯',
    sugarMark: '无糖',
    quickTips: ['下午后慎饮', '心悸焦虑者减量'],
  },
  {
    id: 'starbucks_hot_americano_tall',
    category: 'black_coffee',
    categoryLabel: '美式咖啡',
    name: '星巴克热美式',
    brand: 'Starbucks',
    standardCupMl: 354,
    cupSizes: CUP_SIZES.tall,
    caffeineMgPerStandardCup: { min: 293, max: 293 },
    sugarGPerStandardCup: { min: 0, max: 0 },
    notes: '官方标注值',
    caffeineMark: '红灯',
    sugarMark: '无糖',
    quickTips: ['咖啡因很高，只喝一杯', '上午喝更合适'],
    source: 'coffee.csv',
  },
  {
    id: 'brand_ice_americano_avg_high',
    category: 'black_coffee',
    categoryLabel: '美式咖啡',
    name: '各品牌冰美式（平均偏高）',
    standardCupMl: 350,
    cupSizes: [{ id: 'standard', label: '约350ml', ml: 350 }],
    caffeineMgPerStandardCup: { min: 180, max: 350 },
    sugarGPerStandardCup: { min: 0, max: 0 },
    notes: '多家品牌数值的范围',
    caffeineMark: '红灯',
    sugarMark: '无糖',
    quickTips: ['浓淡差别大，先喝半杯', '下午后慎饮'],
    source: 'coffee.csv',
  },
  {
    id: 'latte_or_cappuccino',
    category: 'milk_coffee',
    categoryLabel: '奶咖',
    name: '拿铁/卡布奇诺',
    standardCupMl: 400,
    cupSizes: CUP_SIZES.shop,
    caffeineMgPerStandardCup: { min: 120, max: 180 },
    sugarGPerStandardCup: { min: 5, max: 10 },
    notes: '糖主要来自牛奶',
    caffeineMark: '红灯',
    sugarMark: '中糖',
    quickTips: ['不另加糖浆', '下午后慎饮'],
  },
  {
    id: 'starbucks_latte_tall',
    category: 'milk_coffee',
    categoryLabel: '拿铁咖啡',
    name: '星巴克那堤（中杯）',
    brand: 'Starbucks',
    standardCupMl: 354,
    cupSizes: CUP_SIZES.tall,
    caffeineMgPerStandardCup: { min: 110, max: 110 },
    sugarGPerStandardCup: { min: 10, max: 10 },
    notes: '按中杯的固定数值计',
    caffeineMark: '红灯',
    sugarMark: '中糖',
    quickTips: ['不另加糖浆', '午后可换低因'],
    source: 'coffee.csv',
  },
  {
    id: 'brand_ice_latte_low_sugar',
    category: 'milk_coffee',
    categoryLabel: '拿铁咖啡',
    name: '各品牌冰拿铁（低糖）',
    standardCupMl: 350,
    cupSizes: [{ id: 'standard', label: '约350ml', ml: 350 }],
    caffeineMgPerStandardCup: { min: 60, max: 160 },
    sugarGPerStandardCup: { min: 6, max: 16 },
    notes: '各家配方差别较大',
    caffeineMark: '不确定',
    sugarMark: '中糖',
    quickTips: ['先问有几份浓缩', '选不另加糖'],
    source: 'coffee.csv',
  },
  {
    id: 'chagee_boya_juexian_light_milk_tea',
    category: 'milk_tea',
    categoryLabel: '鲜奶茶/轻乳茶',
    name: '霸王茶姬「伯牙绝弦」（中杯）',
    brand: '霸王茶姬',
    standardCupMl: 400,
    cupSizes: [{ id: 'medium', label: '中杯', ml: 400 }],
    caffeineMgPerStandardCup: { min: 104, max: 104 },
    sugarGPerStandardCup: { min: 0, max: 6 },
    notes: '中杯数值，糖看甜度',
    caffeineMark: '红灯',
    sugarMark: '低糖',
    quickTips: ['咖啡因接近一杯拿铁', '晚间慎饮'],
    source: 'coffee.csv',
  },
  {
    id: 'nayuki_strong_matcha_pearl_milk_tea',
    category: 'milk_tea',
    categoryLabel: '鲜奶茶/轻乳茶',
    name: '奈雪「浓抹黑珍珠」（半糖）',
    brand: '奈雪的茶',
    standardCupMl: 500,
    cupSizes: CUP_SIZES.standard,
    caffeineMgPerStandardCup: { min: 70, max: 110 },
    sugarGPerStandardCup: { min: 25, max: 45 },
    notes: '半糖也仍有不少糖',
    caffeineMark: '不确定',
    sugarMark: '高糖',
    quickTips: ['一杯就到全天糖上限', '去掉珍珠少些糖'],
    source: 'coffee.csv',
  },
  {
    id: 'cold_brew_black_coffee',
    category: 'cold_brew',
    categoryLabel: '冷萃咖啡',
    name: '冷萃黑咖啡',
    standardCupMl: 400,
    cupSizes: CUP_SIZES.shop,
    caffeineMgPerStandardCup: { min: 150, max: 250 },
    sugarGPerStandardCup: { min: 0, max: 5 },
    notes: '不加糖，浓度常偏高',
    caffeineMark: '红灯',
    sugarMark: '无糖',
    quickTips: ['口感柔和也别贪杯', '下午后慎饮'],
  },
  {
    id: 'lemon_green_fruit_tea',
    category: 'fruit_tea',
    categoryLabel: '果茶',
    name: '柠檬绿茶',
    standardCupMl: 400,
    cupSizes: CUP_SIZES.shop,
    polyphenolsMgPerStandardCup: { min: 80, max: 120 },
    caffeineMgPerStandardCup: { min: 20, max: 40 },
    sugarGPerStandardCup: { min: 10, max: 20 },
    notes: '甜味多来自糖浆',
    caffeineMark: '绿灯',
    sugarMark: '高糖',
    quickTips: ['选少糖或无糖'],
  },
  {
    id: 'heytea_duorou_grape_fruit_tea',
    category: 'fruit_tea',
    categoryLabel: '水果茶',
    name: '喜茶多肉葡萄等（绿灯）',
    brand: '喜茶',
    standardCupMl: 500,
    cupSizes: CUP_SIZES.standard,
    caffeineMgPerStandardCup: { min: 0, max: 50 },
    sugarGPerStandardCup: { min: 15, max: 35 },
    notes: '绿灯只说咖啡因低',
    caffeineMark: '绿灯',
    sugarMark: '高糖',
    quickTips: ['糖不低，选少糖'],
    source: 'coffee.csv',
  },
  {
    id: 'heytea_pure_tea_or_fruit_tea_yellow',
    category: 'green_tea',
    categoryLabel: '纯茶/果茶',
    name: '喜茶芝芝绿妍茶后等（黄灯）',
    brand: '喜茶',
    standardCupMl: 500,
    cupSizes: CUP_SIZES.standard,
    caffeineMgPerStandardCup: { min: 50, max: 100 },
    sugarGPerStandardCup: { min: 0, max: 8 },
    notes: '按品牌的黄灯范围估算',
    caffeineMark: '黄灯',
    sugarMark: '低糖',
    quickTips: ['晚间慎饮', '不加奶盖更低糖'],
    source: 'coffee.csv',
  },
  {
    id: 'matcha_latte',
    category: 'matcha_drink',
    categoryLabel: '抹茶饮品',
    name: '抹茶拿铁',
    standardCupMl: 400,
    cupSizes: CUP_SIZES.shop,
    polyphenolsMgPerStandardCup: { min: 100, max: 150 },
    caffeineMgPerStandardCup: { min: 30, max: 50 },
    sugarGPerStandardCup: { min: 5, max: 15 },
    notes: '抹茶粉可能已含糖',
    caffeineMark: '黄灯',
    sugarMark: '中糖',
    quickTips: ['请店家不另加糖', '晚间慎饮'],
  },
  {
    id: 'brand_matcha_latte_medium',
    category: 'matcha_drink',
    categoryLabel: '抹茶饮品',
    name: '各品牌抹茶拿铁（中等）',
    standardCupMl: 400,
    cupSizes: CUP_SIZES.shop,
    polyphenolsMgPerStandardCup: { min: 80, max: 160 },
    caffeineMgPerStandardCup: { min: 30, max: 100 },
    sugarGPerStandardCup: { min: 6, max: 20 },
    notes: '各家抹茶粉用量不一',
    caffeineMark: '不确定',
    sugarMark: '中糖',
    quickTips: ['先问清含糖量', '下午后少喝'],
    source: 'coffee.csv',
  },
  {
    id: 'heytea_coffee_drink_red',
    category: 'black_coffee',
    categoryLabel: '咖啡饮品',
    name: '喜茶美式/拿铁（红灯）',
    brand: '喜茶',
    standardCupMl: 500,
    cupSizes: CUP_SIZES.standard,
    caffeineMgPerStandardCup: { min: 100, max: 220 },
    sugarGPerStandardCup: { min: 0, max: 10 },
    notes: '按品牌的红灯范围估算',
    caffeineMark: '红灯',
    sugarMark: '低糖',
    quickTips: ['下午后慎饮', '拿铁选不另加糖'],
    source: 'coffee.csv',
  },
  {
    id: 'heytea_zero_caffeine_milk',
    category: 'milk_tea',
    categoryLabel: '0咖啡因饮品',
    name: '喜茶烤黑糖波波牛乳等',
    brand: '喜茶',
    standardCupMl: 500,
    cupSizes: CUP_SIZES.standard,
    caffeineMgPerStandardCup: { min: 0, max: 0 },
    sugarGPerStandardCup: { min: 20, max: 45 },
    notes: '没有咖啡因，糖却很高',
    caffeineMark: '0咖啡因',
    sugarMark: '高糖',
    quickTips: ['糖高，偶尔喝一杯'],
    source: 'coffee.csv',
  },
  {
    id: 'sparkling_americano',
    category: 'sparkling_coffee',
    categoryLabel: '气泡咖啡',
    name: '气泡美式',
    standardCupMl: 400,
    cupSizes: CUP_SIZES.shop,
    caffeineMgPerStandardCup: { min: 100, max: 150 },
    sugarGPerStandardCup: { min: 0, max: 5 },
    notes: '气泡水无糖，糖浆另算',
    caffeineMark: '红灯',
    sugarMark: '无糖',
    quickTips: ['选无糖气泡水', '下午后慎饮'],
  },
]

export const getDrinkById = (id: string): DrinkCatalogItem | undefined => DRINK_CATALOG.find((drink) => drink.id === id)

export const toCaffeineMg = (amount: number) => Math.max(0, Math.round(amount))
export const toSugarG = (amount: number) => Math.max(0, roundTo(amount, 1))

export type DrinkIntake = { caffeineMg: number; sugarG: number }

const midpoint = ({ min, max }: Range) => (min + max) / 2

/** Estimates the caffeine and sugar in one cup; 0 for drinks that are not in the catalogue. */
export function estimateDrinkIntake(drinkId: string, cupMl: number): DrinkIntake {
  const drink = getDrinkById(drinkId)
  if (!drink) return { caffeineMg: 0, sugarG: 0 }
  const cups = cupMl / drink.standardCupMl
  return {
    caffeineMg: toCaffeineMg(midpoint(drink.caffeineMgPerStandardCup) * cups),
    sugarG: toSugarG(midpoint(drink.sugarGPerStandardCup) * cups),
  }
}
