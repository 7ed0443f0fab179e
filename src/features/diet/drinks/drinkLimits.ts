import type { UserProfile } from '@/services/profile/userProfile'
import type { DrinkIntakeAdvice } from '@/services/prompts/drinks'
import { type ConstitutionId, findConstitutionId } from '@/services/wellness/constitutions'
import type { DrinkIntake } from '@/services/wellness/drinkCatalogue'
import { clamp, roundTo } from '@/utils/numbers'

type DrinkGuide = {
  /** Daily limits for adults. */
  limits: DrinkIntake
  /** What to look out for. */
  hint: string
  /** Recommended drinks. */
  choice: string
}

const DEFAULT_GUIDE: DrinkGuide = {
  limits: { caffeineMg: 400, sugarG: 25 },
  hint: '平和质或还没有设置体质时，以低咖啡因、低糖、不太晚喝为主，照顾睡眠和平稳的心率。',
  choice: '推荐基础选择：温水、柠檬水、无糖茶、草本茶（洋甘菊/薄荷）。',
}

const DRINK_GUIDES: Readonly<Record<ConstitutionId, DrinkGuide>> = {
  pinghe: DEFAULT_GUIDE,
  yinxu: {
    limits: { caffeineMg: 250, sugarG: 25 },
    hint: '阴虚质少喝提神和燥性的饮品，它们可能加重口干、心悸和失眠；依赖可以一步步减。',
    choice: '推荐滋阴饮品：麦冬茶、百合莲子水、银耳羹（都选无糖或少糖）。',
  },
  shire: {
    limits: { caffeineMg: 250, sugarG: 15 },
    hint: '湿热质少喝甜腻和提神的饮品，选清爽、低糖的；晚上不喝浓茶咖啡，花粉过敏不喝菊花。',
    choice: '推荐清爽饮品：菊花决明子茶、淡绿茶、柠檬水（无糖）；少加冰。',
  },
  tanshi: {
    limits: { caffeineMg: 300, sugarG: 15 },
    hint: '痰湿质要管住糖和奶茶，避免牛奶加糖的搭配，可以换成无糖的清爽茶饮。',
    choice: '推荐祛湿饮品：薏米红豆水、陈皮水、大麦茶；奶茶换成无糖茶。',
  },
  qixu: {
    limits: { caffeineMg: 300, sugarG: 25 },
    hint: '气虚质别靠咖啡因撑精神，空腹不喝浓咖啡，也少碰冰饮；温热的、少量多次地喝。',
    choice: '推荐温和饮品：黄芪枸杞水、红枣水（少糖）、淡乌龙；空腹忌浓咖啡。',
  },
  yangxu: {
    limits: { caffeineMg: 300, sugarG: 25 },
    hint: '阳虚质避开冰饮和刺激性强的饮品，尽量喝温热的；晚上减少咖啡因，免得影响睡眠。',
    choice: '推荐温阳饮品：姜枣茶（少糖）、桂圆红枣水（少糖）、温热淡红茶。',
  },
  qiyu: {
    limits: { caffeineMg: 300, sugarG: 25 },
    hint: '气郁质多留意情绪和睡眠，咖啡因可能加重焦虑和心慌；含咖啡因的饮品放到上午喝。',
    choice: '推荐舒缓饮品：玫瑰花茶、陈皮水、温水；下午只选低咖啡因的。',
  },
  xueyu: {
    limits: { caffeineMg: 300, sugarG: 25 },
    hint: '血瘀质不要长期喝高糖奶茶，饮品以清淡、低糖为主；配合轻量运动，帮助血液循环。',
    choice: '推荐清淡饮品：山楂陈皮水（少糖）、温水；不选高糖高脂的奶茶。',
  },
  tebing: {
    limits: { caffeineMg: 200, sugarG: 25 },
    hint: '特禀质留意过敏和睡眠，饮品选简单、低咖啡因、低糖的，不喝菊花和洋甘菊，不舒服就停下。',
    choice: '推荐低敏饮品：淡茶、温水、无糖气泡水；不尝新奇的混合配方。',
  },
}

const MINOR_LIMITS: DrinkIntake = { caffeineMg: 100, sugarG: 15 }
/** The AI may raise the default limits of an adult, but not above these. */
const ADULT_CEILING: DrinkIntake = { caffeineMg: 400, sugarG: 50 }

type Drinker = Partial<Pick<UserProfile, 'age' | 'bodyType'>>

function findGuide(bodyType: string | undefined): DrinkGuide {
  const id = findConstitutionId(bodyType)
  return id ? DRINK_GUIDES[id] : DEFAULT_GUIDE
}

const ADULT_AGE = 18

/** If the age is unknown or 0, the user counts as an adult. */
const isMinor = ({ age }: Drinker) => (age || ADULT_AGE) < ADULT_AGE
const findLimits = (drinker: Drinker) => (isMinor(drinker) ? MINOR_LIMITS : findGuide(drinker.bodyType).limits)

export const getCaffeineLimitMg = (drinker: Drinker): number => findLimits(drinker).caffeineMg
export const getSugarLimitG = (drinker: Drinker): number => findLimits(drinker).sugarG

/** Limits that the AI must not raise; `undefined` for adults. */
export const getMinorLimits = (drinker: Drinker) => (isMinor(drinker) ? MINOR_LIMITS : undefined)

type AdvisedLimits = Pick<DrinkIntakeAdvice, 'recommendedMaxCaffeineMg' | 'recommendedMaxSugarG'>
type DayLimits = DrinkIntake & { isCapped: boolean }

/** The day's limits: those of the AI, capped at a safe maximum, or the default ones. */
export function getDayLimits(drinker: Drinker, advice?: AdvisedLimits): DayLimits {
  const defaults = findLimits(drinker)
  // An advised limit of 0 counts as missing: the answer format in the prompt has it as its example.
  const advised = {
    caffeineMg: advice?.recommendedMaxCaffeineMg || defaults.caffeineMg,
    sugarG: advice?.recommendedMaxSugarG || defaults.sugarG,
  }
  const ceiling = getMinorLimits(drinker) ?? ADULT_CEILING
  return {
    caffeineMg: Math.min(advised.caffeineMg, ceiling.caffeineMg),
    sugarG: Math.min(advised.sugarG, ceiling.sugarG),
    isCapped: advised.caffeineMg > ceiling.caffeineMg || advised.sugarG > ceiling.sugarG,
  }
}

const AMOUNT = /\d\s*(m?g|毫?克)/i

/**
 * If the AI's limits were capped, removes its texts that may mention them. A removed or missing summary is replaced by
 * one that states the actual limits.
 */
export function adaptToLimits(advice: DrinkIntakeAdvice, { isCapped, ...limits }: DayLimits): DrinkIntakeAdvice {
  const summary = `今日上限：咖啡因${limits.caffeineMg}mg，糖${limits.sugarG}g。`
  if (!isCapped) return { ...advice, summary: advice.summary || summary }
  const reminders = advice.reminders.filter((reminder) => !AMOUNT.test(reminder))
  return { ...advice, summary, reminders, guide: undefined }
}

const OVER = '已超标'
const NEAR = '接近上限'
/** From this share of the limit on, an amount is near it. */
const NEAR_SHARE = 0.9

/** The goals for the next day are this share of the limits, within the bounds below. */
const GOAL_SHARE = 0.75
const MIN_CAFFEINE_GOAL_MG = 50
const MAX_CAFFEINE_GOAL_MG = 150
const MAX_SUGAR_GOAL_G = 15

const CAFFEINE_ACTIONS = {
  [OVER]: '今日停止摄入含咖啡因饮品，改为无咖啡因茶或温水；晚间优先保证睡眠。',
  [NEAR]: '今日避免再摄入咖啡、浓茶、能量饮料；若仍想喝，可选低因咖啡或草本茶（洋甘菊/薄荷）。',
  尚有余量: '可继续少量饮用，但把含咖啡因饮品尽量放在下午2点前，避免影响入睡。',
}
const SUGAR_ACTIONS = {
  [OVER]: '今日停止含糖饮品与零食，之后饮用尽量选无糖/少糖；奶茶类优先去糖去奶精。',
  [NEAR]: '注意隐性糖来源，后续饮品优先无糖/低糖；避免与甜点叠加。',
  摄入合理: '维持当前摄入，注意“加料/奶盖/糖浆”会显著抬高总糖。',
}

function getStatus<Normal extends string>(amount: number, limit: number, normal: Normal) {
  if (amount >= limit) return OVER
  return amount / limit >= NEAR_SHARE ? NEAR : normal
}

type DayIntake = {
  bodyTypeId: string
  caffeineMg: number
  caffeineLimitMg: number
  sugarG: number
  sugarLimitG: number
}

/** Assesses a day's intake and gives advice, as a form of 16 lines. */
export function assessDrinkStatus({ bodyTypeId, ...day }: DayIntake): string {
  // Limits are never 0: even a day without any intake would count as over the limit.
  const caffeine = Math.max(0, Math.round(day.caffeineMg))
  const caffeineLimit = Math.max(1, Math.round(day.caffeineLimitMg))
  const sugar = Math.max(0, roundTo(day.sugarG, 1))
  const sugarLimit = Math.max(0.1, roundTo(day.sugarLimitG, 1))
  const caffeineStatus = getStatus(caffeine, caffeineLimit, '尚有余量')
  const sugarStatus = getStatus(sugar, sugarLimit, '摄入合理')
  const caffeineGoal = clamp(Math.round(caffeineLimit * GOAL_SHARE), MIN_CAFFEINE_GOAL_MG, MAX_CAFFEINE_GOAL_MG)
  const sugarGoal = roundTo(Math.min(MAX_SUGAR_GOAL_G, sugarLimit * GOAL_SHARE), 1)
  const { hint, choice } = findGuide(bodyTypeId)
  const describeRemaining = (amount: number, unit: string) => (amount > 0 ? `（剩余${amount}${unit}额度）。` : '。')
  return `根据你的今日摄入数据，结合健康提醒，以下是为你的定制的调整建议：

1. 咖啡因管理（${caffeine}mg/${caffeineLimit}mg）
当前状态：${caffeineStatus}${describeRemaining(caffeineLimit - caffeine, 'mg')}
建议行动：${CAFFEINE_ACTIONS[caffeineStatus]}
提醒：${hint}

2. 糖分控制（${sugar}g/${sugarLimit}g）
当前状态：${sugarStatus}${describeRemaining(roundTo(sugarLimit - sugar, 1), 'g')}
建议行动：${SUGAR_ACTIONS[sugarStatus]}
护齿提示：摄入后漱口或咀嚼无糖口香糖。

3. 综合健康优化
饮品选择：${choice}
明日小目标：将咖啡因控制在${caffeineGoal}mg以下，糖控制在${sugarGoal}g以下，用温水或无糖茶替代1杯含糖/含咖啡因饮品。
若有其他需求（如运动后补水/电解质补充），可进一步个性化调整。`
}
