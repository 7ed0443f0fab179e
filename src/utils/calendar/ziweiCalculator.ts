/** Computes a Zi Wei chart without AI: the branch, score and element of each palace. */

import { formatClock, noonOf } from '../days'
import { mean, mod } from '../numbers'
import { fnv1a32 } from '../random'
import { EARTHLY_BRANCHES, type EarthlyBranch, type FiveElement } from './elements'
import { LunarCalendar } from './lunarCalendar'
import { type CivilMoment, computeTrueSolarTime } from './trueSolarTime'

export const ZIWEI_PALACE_NAMES = [
  '命宫',
  '兄弟宫',
  '夫妻宫',
  '子女宫',
  '财帛宫',
  '疾厄宫',
  '迁移宫',
  '部属宫',
  '官禄宫',
  '田宅宫',
  '福德宫',
  '父母宫',
] as const

export const ZIWEI_BRANCHES = EARTHLY_BRANCHES

/** Charts pick from it by index, in an order of its own: that of `FIVE_ELEMENTS` would change them. */
export const ZIWEI_ELEMENTS: readonly FiveElement[] = ['金', '木', '水', '火', '土']

export type ZiweiPalaceName = (typeof ZIWEI_PALACE_NAMES)[number]

const STRENGTH_LABELS = [
  [90, '强'],
  [80, '偏强'],
  [70, '中偏强'],
  [60, '中'],
  [50, '偏弱'],
] as const
export type ZiweiStrengthLabel = (typeof STRENGTH_LABELS)[number][1] | '弱'

export type ZiWeiPalace = {
  name: ZiweiPalaceName
  /** Only the branch, such as 子. */
  ganzhi: EarthlyBranch
  strength: { score: number; strength: ZiweiStrengthLabel; element: FiveElement }
  description: string
}

type ZiWeiAdviceItem = { type: 'info' | 'warning'; title: string; content: string }

export type ZiWeiResult = {
  /** The life palace, with the index of its branch. */
  mingGong: { name: '命宫'; ganzhi: EarthlyBranch; pos: number }
  palaces: ZiWeiPalace[]
  summary: {
    overallStrength: string
    strongestPalace: ZiWeiPalace
    weakestPalace: ZiWeiPalace
    advice: ZiWeiAdviceItem[]
  }
  metadata: {
    input: CivilMoment
    used: { year: number; month: number; day: number; time: string }
    lunarMonthUsed: number
    lunarIsLeapUsed: boolean
    location?: { longitude: number; latitude?: number }
    trueSolarTime?: string
    trueSolarDayShift?: number
    equationOfTimeMinutes?: number
    longitudeCorrectionMinutes?: number
  }
}

const PALACE_DESCRIPTIONS: Readonly<Record<string, string>> = {
  命宫: '主宰整个人生格局与性格基调。',
  财帛宫: '掌管求财方式与财富盈亏。',
  官禄宫: '关系事业地位与职场发展。',
  夫妻宫: '反映感情生活与伴侣关系。',
  田宅宫: '代表不动产资产与家庭环境。',
}

const VERDICTS = [
  [85, '格局上乘，星曜得位'],
  [75, '格局稳健，气机通达'],
  [65, '格局中正，五行停匀'],
] as const
const LOWEST_VERDICT = '格局待补，宜先固本'

/** Advice for palaces that score below this. */
const WEAK_BELOW = 60
const WEAK_PALACE_ADVICE: Readonly<Record<string, string>> = {
  财帛宫: '财帛宫偏弱时，先稳住现金流：记账控支、减少高风险投机、建立3个月应急金；用技能/副业做“可复制的小增量”。',
  官禄宫: '官禄宫偏弱时，先补“职场基本功”：明确主航道、沉淀作品集、强化沟通与复盘；把目标拆成可交付的小里程碑。',
  夫妻宫: '夫妻宫偏弱时，先做关系边界与情绪管理：约定沟通规则、减少冷战与猜测；用固定的高质量陪伴建立安全感。',
  福德宫: '福德宫偏弱时，优先修复身心续航：睡眠、运动、情绪出口三件套；每周安排一段“无任务”的休息时间。',
  疾厄宫: '疾厄宫偏弱时，先守基础健康：规律作息、清淡饮食、适度运动；把体检与长期习惯当作投资。',
}

const getStrengthLabel = (score: number): ZiweiStrengthLabel =>
  STRENGTH_LABELS.find(([from]) => score >= from)?.[1] ?? '弱'

const getPalaceDescription = (name: string, label: string) => PALACE_DESCRIPTIONS[name] ?? `${name}运势${label}。`

/** The lunar month of a date; the Gregorian month if the date can't be converted. */
function getLunarMonth(year: number, month: number, day: number) {
  try {
    const { lunarMonth, isLeap } = LunarCalendar.solarToLunar(year, month, day)
    // `NaN` if the platform's calendar writes months as names.
    if (Number.isFinite(lunarMonth)) return { lunarMonth, isLeap }
  } catch {
    // Falls back to the Gregorian month.
  }
  return { lunarMonth: month, isLeap: false }
}

function describeDate(year: number, month: number, day: number) {
  const ganzhi = LunarCalendar.getFullGanzhi(noonOf({ year, month, day }))
  return `${ganzhi.year}-${ganzhi.month}-${ganzhi.day}`
}

type Location = { longitude: number; latitude?: number }

/** True solar time at a location, whose clocks are taken to show China's standard time; else the clock time. */
function resolveMoment(clock: CivilMoment, location: Location | undefined) {
  const { hour, minute } = clock
  if (!Number.isFinite(location?.longitude)) {
    return { ...clock, minutesOfDay: hour * 60 + minute, time: formatClock(hour, minute), correction: {} }
  }
  const { longitude, latitude } = location!
  const solar = computeTrueSolarTime({ ...clock, longitude })
  const correction = {
    location: { longitude, latitude },
    trueSolarTime: solar.formattedTime,
    trueSolarDayShift: solar.dayShift,
    equationOfTimeMinutes: solar.equationOfTimeMinutes,
    longitudeCorrectionMinutes: solar.longitudeCorrectionMinutes,
  }
  return { ...solar, time: solar.formattedTime, correction }
}

/** Palaces score from 45 to 95. */
const LOWEST_SCORE = 45
const SCORE_COUNT = 51

/**
 * Scores come from a hash, so the same birth always gives the same chart. Pass either the clock time with a `location`,
 * or the true solar time without one.
 */
function calculateZiWei(
  year: number,
  month: number,
  day: number,
  hour: number,
  minute = 0,
  location?: Location,
): ZiWeiResult {
  const input = { year, month, day, hour, minute }
  const { correction, time, minutesOfDay, ...used } = resolveMoment(input, location)
  const { lunarMonth, isLeap } = getLunarMonth(used.year, used.month, used.day)
  // Double-hours begin at odd hours, the first one at 23:00.
  const hourBranch = Math.floor((minutesOfDay + 60) / 120) % 12
  const lifePosition = mod(lunarMonth + 1 - hourBranch, 12)
  const moment = `${describeDate(used.year, used.month, used.day)}-${time}-${lunarMonth}-${hourBranch}`

  const palaces = ZIWEI_PALACE_NAMES.map((name, index): ZiWeiPalace => {
    const ganzhi = ZIWEI_BRANCHES[(lifePosition + index) % 12]!
    const key = `${moment}-${name}-${index}-${ganzhi}`
    const score = LOWEST_SCORE + (fnv1a32(`${key}|score`) % SCORE_COUNT)
    const strength = getStrengthLabel(score)
    const element = ZIWEI_ELEMENTS[fnv1a32(`${key}|element`) % 5]!
    return { name, ganzhi, strength: { score, strength, element }, description: getPalaceDescription(name, strength) }
  })
  return {
    mingGong: { name: '命宫', ganzhi: ZIWEI_BRANCHES[lifePosition]!, pos: lifePosition },
    palaces,
    summary: summarize(palaces),
    metadata: {
      input,
      used: { year: used.year, month: used.month, day: used.day, time },
      ...correction,
      lunarMonthUsed: lunarMonth,
      lunarIsLeapUsed: isLeap,
    },
  }
}

const scoreOf = ({ strength }: ZiWeiPalace) => strength.score

function summarize(palaces: ZiWeiPalace[]): ZiWeiResult['summary'] {
  const average = mean(palaces.map(scoreOf))
  // Of equal scores, the later palace wins.
  const strongestPalace = palaces.reduce((best, palace) => (scoreOf(palace) >= scoreOf(best) ? palace : best))
  const weakestPalace = palaces.reduce((worst, palace) => (scoreOf(palace) <= scoreOf(worst) ? palace : worst))
  const reinforcements = palaces.flatMap((palace): ZiWeiAdviceItem[] => {
    const content = scoreOf(palace) < WEAK_BELOW && WEAK_PALACE_ADVICE[palace.name]
    return content ? [{ type: 'warning', title: `${palace.name}加强建议`, content }] : []
  })
  return {
    overallStrength: VERDICTS.find(([from]) => average >= from)?.[1] ?? LOWEST_VERDICT,
    strongestPalace,
    weakestPalace,
    advice: [
      {
        type: 'info',
        title: '借势用力',
        content: `以${strongestPalace.name}为主轴，优先投入最有回报的事务，形成“先强后补”的节奏。`,
      },
      {
        type: 'warning',
        title: '补短策略',
        content: `${weakestPalace.name}偏弱时，先做基础盘整与习惯修复，避免用蛮力硬扛，给自己留出缓冲。`,
      },
      ...reinforcements,
    ],
  }
}

export const ZiWeiCalculator = { hashStringToInt: fnv1a32, getStrengthLabel, calculateZiWei, getPalaceDescription }
