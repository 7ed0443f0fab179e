import { DAY_MS, getDateKey } from '../days'
import { clamp, mod, roundTo } from '../numbers'
import { fnv1a32, pickByHash } from '../random'

const SYNODIC_MONTH_DAYS = 29.530588853
const NEW_MOON_EPOCH = Date.UTC(2000, 0, 6, 18, 14)
const SIDEREAL_MONTH_DAYS = 27.321582
/** A moment at which the moon, on its mean way, entered 白羊座. */
const MOON_SIGN_EPOCH = Date.UTC(2000, 0, 12, 6, 5)

const MOON_PHASE_NAMES = ['新月', '娥眉月', '上弦月', '盈凸月', '满月', '亏凸月', '下弦月', '残月'] as const

/** How strongly the moon's sign moves the day's energy. */
const MOON_SIGN_ENERGY_BIAS = {
  高强度: 10,
  活跃: 8,
  热情: 7,
  创新: 6,
  多变: 4,
  专注: 4,
  平衡: 2,
  稳定: 2,
  细致: 1,
  深沉: 1,
  感性: 0,
  柔和: -2,
} as const

const MOON_SIGNS = [
  { sign: '白羊座', element: '火象', suitableActivity: '行动决策', energyLabel: '高强度' },
  { sign: '金牛座', element: '土象', suitableActivity: '享受生活', energyLabel: '稳定' },
  { sign: '双子座', element: '风象', suitableActivity: '学习交流', energyLabel: '多变' },
  { sign: '巨蟹座', element: '水象', suitableActivity: '家庭时光', energyLabel: '感性' },
  { sign: '狮子座', element: '火象', suitableActivity: '创意展现', energyLabel: '热情' },
  { sign: '处女座', element: '土象', suitableActivity: '整理规划', energyLabel: '细致' },
  { sign: '天秤座', element: '风象', suitableActivity: '社交活动', energyLabel: '平衡' },
  { sign: '天蝎座', element: '水象', suitableActivity: '深度思考', energyLabel: '深沉' },
  { sign: '射手座', element: '火象', suitableActivity: '探索冒险', energyLabel: '活跃' },
  { sign: '摩羯座', element: '土象', suitableActivity: '工作规划', energyLabel: '专注' },
  { sign: '水瓶座', element: '风象', suitableActivity: '创新实验', energyLabel: '创新' },
  { sign: '双鱼座', element: '水象', suitableActivity: '艺术冥想', energyLabel: '柔和' },
] as const

export const MOON_ZODIAC_SIGNS = MOON_SIGNS.map(({ sign }) => sign)

export type MoonPhaseName = (typeof MOON_PHASE_NAMES)[number]
export type MoonSign = (typeof MOON_SIGNS)[number]['sign']
export type SignElement = (typeof MOON_SIGNS)[number]['element']

export type MoonPhase = {
  name: MoonPhaseName
  /** The lit share of the disc in whole percent. */
  illumination: number
  /** Days since the last new moon. */
  ageDays: number
  /** The way through the cycle, from 0 to 1. */
  cyclePercent: number
}

export type MoonSignEnergy = {
  sign: MoonSign
  element: SignElement
  suitableActivity: string
  energyLabel: string
  energyBias: number
}

export type MoonEnergy = {
  /** The local date, `YYYY-MM-DD`. */
  dateYMD: string
  moonSign: MoonSignEnergy
  moonPhase: MoonPhase
  /** 0 to 100 */
  energyScore: number
}

export type LuckyHints = { luckyDirection: string; luckyFood: string; luckyItem: string }

const daysSince = (epoch: number, instant: Date) => (instant.getTime() - epoch) / DAY_MS

export function getMoonPhase(instant: Date): MoonPhase {
  const age = mod(daysSince(NEW_MOON_EPOCH, instant), SYNODIC_MONTH_DAYS)
  const cycle = age / SYNODIC_MONTH_DAYS
  return {
    name: MOON_PHASE_NAMES[Math.floor(cycle * 8 + 0.5) % 8]!,
    illumination: Math.round(((1 - Math.cos(2 * Math.PI * cycle)) / 2) * 100),
    ageDays: roundTo(age, 1),
    cyclePercent: roundTo(cycle, 3),
  }
}

/** The sign in which the moon stands, each taken as an equal twelfth of its way round the sky. */
export function getMoonSign(instant: Date): MoonSign {
  const way = mod(daysSince(MOON_SIGN_EPOCH, instant), SIDEREAL_MONTH_DAYS)
  return MOON_ZODIAC_SIGNS[Math.floor(way / (SIDEREAL_MONTH_DAYS / 12)) % 12]!
}

export function getMoonSignEnergy(sign: MoonSign): MoonSignEnergy {
  const row = MOON_SIGNS.find((each) => each.sign === sign)!
  return { ...row, energyBias: MOON_SIGN_ENERGY_BIAS[row.energyLabel] }
}

/** The moon of one moment; two moments of one day can differ. */
export function getMoonEnergy(instant: Date): MoonEnergy {
  const moonSign = getMoonSignEnergy(getMoonSign(instant))
  const moonPhase = getMoonPhase(instant)
  const phaseScore = Math.round(moonPhase.illumination * 0.7 + (moonPhase.name === '新月' ? 10 : 0))
  return {
    dateYMD: getDateKey(instant),
    moonSign,
    moonPhase,
    energyScore: clamp(phaseScore + moonSign.energyBias, 0, 100),
  }
}

const LUCKY_HINTS: Readonly<Record<SignElement, { directions: string[]; foods: string[]; items: string[] }>> = {
  火象: {
    directions: ['正南', '东南', '西南'],
    foods: ['辛香烤制', '红色水果', '温热姜茶'],
    items: ['红曜石', '运动手环', '香薰蜡烛'],
  },
  土象: {
    directions: ['东北', '西南', '正西'],
    foods: ['坚果全谷', '根茎炖菜', '浓香奶制品'],
    items: ['黄水晶', '陶瓷杯', '木质梳子'],
  },
  风象: {
    directions: ['正东', '正西', '西北'],
    foods: ['薄荷柑橘', '轻食沙拉', '清爽气泡水'],
    items: ['白水晶', '随身笔记本', '蓝牙耳机'],
  },
  水象: {
    directions: ['正北', '西北', '东北'],
    foods: ['热汤粥品', '海味紫菜', '酸甜浆果'],
    items: ['月光石', '保温杯', '淡香香水'],
  },
}

/** Hints that stay the same as long as the date, the moon's sign and phase, and the caller's own texts do. */
export function getLuckyHints(instant: Date, extras: readonly string[] = []): LuckyHints {
  const { dateYMD, moonSign, moonPhase } = getMoonEnergy(instant)
  const hash = fnv1a32([dateYMD, moonSign.sign, moonPhase.name, extras.join('|')].join('|'))
  const { directions, foods, items } = LUCKY_HINTS[moonSign.element]
  return {
    luckyDirection: pickByHash(directions, hash + 11),
    luckyFood: pickByHash(foods, hash + 29),
    luckyItem: pickByHash(items, hash + 37),
  }
}
