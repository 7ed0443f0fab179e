import { type CalendarDay, getDateKey, noonOf } from '../days'
import { clamp, mod, roundTo } from '../numbers'
import { fnv1a32, pickByHash } from '../random'
import { DEGREE, getCenturies, getSunLongitude } from './sun'

const SYNODIC_MONTH_DAYS = 29.53

const MOON_PHASE_NAMES = ['新月', '娥眉月', '上弦月', '盈凸月', '满月', '亏凸月', '下弦月', '残月'] as const

/** Added to the energy score, by the `energyLabel` of the moon's sign. */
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

export const getSignElement = (sign: string): SignElement | undefined =>
  MOON_SIGNS.find((row) => row.sign === sign)?.element

export type MoonPhase = {
  name: MoonPhaseName
  /** The illuminated part of the disc, in whole percent. */
  illumination: number
  /** The days since the last new moon, estimated from the position in the cycle. */
  ageDays: number
  /** The position in the cycle: despite its name, which the stored moons contain, a fraction from 0 (new moon) to 1. */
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

/**
 * The largest periodic terms of the moon's longitude (Meeus, Astronomical Algorithms): amplitude in degrees, then the
 * multiples of elongation, sun's anomaly, moon's anomaly and argument of latitude.
 */
const MOON_TERMS: readonly (readonly [
  degrees: number,
  elongation: number,
  sunAnomaly: number,
  moonAnomaly: number,
  latitude: number,
])[] = [
  [6.288774, 0, 0, 1, 0],
  [1.274027, 2, 0, -1, 0],
  [0.658314, 2, 0, 0, 0],
  [0.213618, 0, 0, 2, 0],
  [-0.185116, 0, 1, 0, 0],
  [-0.114332, 0, 0, 0, 2],
  [0.058793, 2, 0, -2, 0],
  [0.057066, 2, -1, -1, 0],
  [0.053322, 2, 0, 1, 0],
  [0.045758, 2, -1, 0, 0],
  [-0.040923, 0, 1, -1, 0],
  [-0.03472, 1, 0, 0, 0],
  [-0.030383, 0, 1, 1, 0],
  [0.015327, 2, 0, 0, -2],
]

/** The moon's ecliptic longitude in degrees (0 is the start of 白羊座), accurate to about 0.1. */
function getMoonLongitude(instant: number): number {
  const centuries = getCenturies(instant)
  const mean = 218.3164477 + 481267.88123421 * centuries
  // In degrees, in the order of the multiples in `MOON_TERMS`.
  const angles = [
    297.8501921 + 445267.1114034 * centuries,
    357.5291092 + 35999.0502909 * centuries,
    134.9633964 + 477198.8675055 * centuries,
    93.272095 + 483202.0175233 * centuries,
  ]
  const perturbation = MOON_TERMS.reduce((sum, [degrees, ...multiples]) => {
    const angle = multiples.reduce((total, multiple, index) => total + multiple * angles[index]!, 0)
    return sum + degrees * Math.sin(angle * DEGREE)
  }, 0)
  return mod(mean + perturbation, 360)
}

/** Computed from the angle between moon and sun. */
export function getMoonPhase(instant: Date): MoonPhase {
  const time = instant.getTime()
  const cycle = mod(getMoonLongitude(time) - getSunLongitude(time), 360) / 360
  return {
    // Each name covers an eighth of the cycle, with its exact moment in the middle.
    name: MOON_PHASE_NAMES[Math.floor(cycle * 8 + 0.5) % 8]!,
    illumination: Math.round(((1 - Math.cos(2 * Math.PI * cycle)) / 2) * 100),
    ageDays: roundTo(cycle * SYNODIC_MONTH_DAYS, 1),
    cyclePercent: roundTo(cycle, 3),
  }
}

/** Each sign covers 30 degrees of the moon's path. */
export const getMoonSign = (instant: Date): MoonSign =>
  MOON_ZODIAC_SIGNS[Math.floor(getMoonLongitude(instant.getTime()) / 30)]!

export function getMoonSignEnergy(sign: MoonSign): MoonSignEnergy {
  const row = MOON_SIGNS.find((each) => each.sign === sign)!
  return { ...row, energyBias: MOON_SIGN_ENERGY_BIAS[row.energyLabel] }
}

const ILLUMINATION_WEIGHT = 0.7
const NEW_MOON_BONUS = 10

/** The moon at one moment; it can change within a day, so use `getMoonOfDay` for a day. */
export function getMoonEnergy(instant: Date): MoonEnergy {
  const moonSign = getMoonSignEnergy(getMoonSign(instant))
  const moonPhase = getMoonPhase(instant)
  const phaseScore = Math.round(
    moonPhase.illumination * ILLUMINATION_WEIGHT + (moonPhase.name === '新月' ? NEW_MOON_BONUS : 0),
  )
  return {
    dateYMD: getDateKey(instant),
    moonSign,
    moonPhase,
    energyScore: clamp(phaseScore + moonSign.energyBias, 0, 100),
  }
}

/** The moon at noon, so that all screens show the same one all day. */
export const getMoonOfDay = (day: CalendarDay): MoonEnergy => getMoonEnergy(noonOf(day))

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

/** Picked by a hash of the date, the moon's sign and phase, and `extras`: the same input gives the same hints. */
export function getLuckyHints(instant: Date, extras: readonly string[] = []): LuckyHints {
  const { dateYMD, moonSign, moonPhase } = getMoonEnergy(instant)
  const hash = fnv1a32([dateYMD, moonSign.sign, moonPhase.name, extras.join('|')].join('|'))
  const { directions, foods, items } = LUCKY_HINTS[moonSign.element]
  // Different offsets, so that the three hints don't always change together.
  return {
    luckyDirection: pickByHash(directions, hash + 11),
    luckyFood: pickByHash(foods, hash + 29),
    luckyItem: pickByHash(items, hash + 37),
  }
}
