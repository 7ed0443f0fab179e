/**
 * The energy of a day and the crystal that matches it best. Both depend only on the date and the chakra scores, but the
 * crystal's reason and affirmation are picked at random on each call.
 */

import { CRYSTALS, type Crystal, nameCrystalChakras } from '@/services/catalogue/crystals'
import { CHAKRA_IDS, type ChakraId, type UserProfile } from '@/services/profile/userProfile'
import type { DailyEnergy } from '@/services/prompts/crystals'
import { CHAKRA_ZERO_SCORES, CHAKRAS, hasChakraStatus, resolveChakraScores } from '@/services/wellness/chakras'
import { dayOfYear, parseDateKey, toDateNumber } from '@/utils/days'
import { clamp, mean, sum } from '@/utils/numbers'
import { drawFromSeed, pickAtRandom } from '@/utils/random'

type ChakraFacts = Pick<UserProfile, 'chakraStatus'>

export type EnergyLevel = { level: 'low' | 'moderate' | 'high'; description: string }
/** A chakra that needs care. In a list, the first one is the most urgent. */
export type ChakraNeed = { chakraId: ChakraId; score: number }
export type CrystalMatch = { crystal: Crystal; matchScore: number; reason: string; affirmation: string }
export type HealingGuidance = { theme: string; advice: readonly [string, string, string] }
export type DailyCrystalReading = {
  luckyCrystal: CrystalMatch
  overallEnergy: EnergyLevel
  healingGuidance: HealingGuidance
}

/** All scores are 0 until the user has taken a test. */
const readScores = (profile: ChakraFacts) =>
  hasChakraStatus(profile) ? resolveChakraScores(profile) : CHAKRA_ZERO_SCORES

const BASE_ENERGY = 50
const MIN_BASE_ENERGY = 30
/** The energy changes daily by up to this many points. */
const DAILY_VARIATION = 10

export function computeDailyEnergy(profile: ChakraFacts, dateKey: string): DailyEnergy {
  const { root, solar, heart, thirdEye, crown } = readScores(profile)
  const seed = toDateNumber(parseDateKey(dateKey)!)
  const drawEnergy = (chakraPoints: number, seedOffset: number) => {
    const base = Math.max(MIN_BASE_ENERGY, BASE_ENERGY + chakraPoints)
    const energy = base + drawFromSeed(seed + seedOffset) * (2 * DAILY_VARIATION) - DAILY_VARIATION
    return Math.min(100, Math.round(energy))
  }
  return {
    physical: drawEnergy((root + solar) / 4, 0),
    mental: drawEnergy((thirdEye + crown) / 4, 1),
    emotional: drawEnergy(heart / 2, 2),
  }
}

export function classifyEnergyLevel({ physical, mental, emotional }: DailyEnergy): EnergyLevel {
  const average = mean([physical, mental, emotional])
  if (average < 40) return { level: 'low', description: '当前能量较低，需要温和滋养与接地' }
  if (average < 70) return { level: 'moderate', description: '能量处于平稳状态，适合稳步提升与平衡' }
  return { level: 'high', description: '能量充沛，适合追求更高层次的灵性成长' }
}

/** Chakras with at least this score need no care. */
const BALANCED_FROM = 30
const DEFAULT_NEEDS: readonly ChakraId[] = ['heart', 'solar']

/** Chakras with low scores, lowest first; `DEFAULT_NEEDS` if no score is low, or without a test result. */
export function rankChakraNeeds(profile: ChakraFacts): ChakraNeed[] {
  const scores = readScores(profile)
  const toNeed = (chakraId: ChakraId) => ({ chakraId, score: scores[chakraId] })
  const needs = CHAKRA_IDS.map(toNeed).filter(({ score }) => score < BALANCED_FROM)
  if (!hasChakraStatus(profile) || needs.length === 0) return DEFAULT_NEEDS.map(toNeed)
  return needs.sort((a, b) => a.score - b.score)
}

/** Words that a crystal's attributes should contain on days with such an energy. */
const KEYWORDS: readonly { suits: (energy: DailyEnergy) => boolean; words: readonly string[] }[] = [
  { suits: ({ physical }) => physical < 50, words: ['活力', '动力', '生命力'] },
  { suits: ({ mental }) => mental < 50, words: ['专注', '智慧', '清晰'] },
  { suits: ({ emotional }) => emotional < 50, words: ['平静', '治愈', '安抚'] },
  { suits: ({ emotional, mental }) => emotional > 70 && mental > 70, words: ['灵性', '直觉', '超级能量'] },
]

/** Parts of the names of crystals that suit an energy level. All crystals suit a moderate one. */
const NAMES_OF_LEVEL = {
  low: ['粉水晶', '月光石', '蓝玉髓', '粉玉髓', '草莓晶'],
  high: ['超七', '钛晶', '发晶'],
} satisfies Partial<Record<EnergyLevel['level'], string[]>>

/** Points of a crystal that suits the energy level. */
function scoreLevel({ name }: Crystal, level: EnergyLevel['level']) {
  if (level === 'moderate') return 10
  return NAMES_OF_LEVEL[level].some((part) => name.includes(part)) ? 15 : 0
}

/** Points of a crystal that suits all chakras. */
const ALL_CHAKRAS_POINTS: Readonly<Record<EnergyLevel['level'], number>> = { low: 35, moderate: 25, high: 25 }

/** 10 to 20 points for each chakra that needs care, more if its score is further from 0. */
function scoreChakras({ chakraIds }: Crystal, needs: readonly ChakraNeed[], level: EnergyLevel['level']) {
  if (chakraIds.includes('all')) return ALL_CHAKRAS_POINTS[level]
  const matching = needs.filter(({ chakraId }) => chakraIds.includes(chakraId))
  return sum(matching.map(({ score }) => Math.min(20, Math.abs(score) / 2 + 10)))
}

const BASE_SCORE = 50
const POINTS_PER_KEYWORD = 8

/** From 0 to 100. `position` is the crystal's index in the catalogue. */
export function scoreCrystalMatch(
  crystal: Crystal,
  position: number,
  needs: readonly ChakraNeed[],
  { level }: EnergyLevel,
  energy: DailyEnergy,
  dateKey: string,
): number {
  const keywords = KEYWORDS.flatMap(({ suits, words }) => (suits(energy) ? words : []))
  const matching = crystal.energyAttributes.filter((attribute) =>
    keywords.some((word) => attribute.includes(word) || word.includes(attribute)),
  )
  // Up to 9 points that change daily, so that the same crystal doesn't win every day.
  const dailyPoints = (dayOfYear(parseDateKey(dateKey)!) * 13 + position * 7) % 10
  const score =
    BASE_SCORE +
    scoreChakras(crystal, needs, level) +
    matching.length * POINTS_PER_KEYWORD +
    scoreLevel(crystal, level) +
    dailyPoints
  return clamp(score, 0, 100)
}

const nameChakra = (chakraId: ChakraId) => CHAKRAS.find(({ id }) => id === chakraId)!.name

/** A reason based on the chakras; `false` if the crystal doesn't fit them. */
function describeChakras(crystal: Crystal, [focus]: readonly ChakraNeed[]): string | false {
  const { name, chakraIds } = crystal
  if (chakraIds.includes('all')) return `你的整体能量需要综合调和，${name}能全面平衡各个脉轮`
  if (focus && chakraIds.includes(focus.chakraId)) {
    return `你的${nameChakra(focus.chakraId)}需要关注，${name}能针对性帮助平衡该脉轮`
  }
  if (chakraIds.length > 1) return `${name}能同时作用于${nameCrystalChakras(crystal).join('与')}，帮助多维度能量协调`
  return false
}

/** A reason based on the energy level; `false` if the crystal doesn't fit it. */
function describeLevel({ name, energyAttributes }: Crystal, level: EnergyLevel['level']): string | false {
  const has = (...tags: string[]) => tags.some((tag) => energyAttributes.includes(tag))
  if (level === 'low' && has('治愈', '安抚')) return `当前能量较低，${name}的温和治愈能量能给予你温柔支持`
  if (level === 'low' && has('接地', '稳定')) return `${name}的接地能量能帮助你找回稳定与安全感`
  if (level === 'high' && has('灵性', '直觉')) return `能量充沛时，${name}能助你探索更高层次的灵性成长`
  if (level === 'high' && has('放大')) return `${name}能放大你当前充沛的正能量，加速愿望实现`
  return false
}

/** Picks at random one of the reasons that apply to the crystal today. */
export function composeCrystalReason(crystal: Crystal, needs: readonly ChakraNeed[], { level }: EnergyLevel): string {
  const { name, mainEffects } = crystal
  const helpsWith = (...words: string[]) => mainEffects.some((effect) => words.some((word) => effect.includes(word)))
  const reasons = [
    describeChakras(crystal, needs),
    describeLevel(crystal, level),
    helpsWith('财富', '事业') && `${name}能为你的事业发展带来积极助力`,
    helpsWith('爱情', '情感') && `在感情方面，${name}能帮助你吸引或修复美好的关系`,
  ].filter((reason) => reason !== false)
  return reasons.length > 0 ? pickAtRandom(reasons) : `${name}的能量特质与今天的你有特别的共鸣`
}

/** The first row with a word from the crystal's attributes applies; the last row matches every crystal. */
const AFFIRMATIONS: readonly { words: readonly string[]; texts: readonly string[] }[] = [
  {
    words: ['爱情', '温柔'],
    texts: ['我敞开心扉，让爱自然流动', '我值得被深深爱着，我也能给予真挚的爱', '爱围绕着我，我是爱的化身'],
  },
  {
    words: ['财富', '丰盛'],
    texts: ['我值得拥有丰盛的物质生活', '财富自然地流向我，我欣然接受', '我是财富的磁铁，丰盛是我的本质'],
  },
  {
    words: ['勇气', '自信'],
    texts: ['我有勇气面对一切挑战', '我的内心充满力量与自信', '我相信自己的能力，我无所畏惧'],
  },
  {
    words: ['平静', '安抚'],
    texts: ['我的内心如平静湖面，清澈安宁', '我选择平静，我释放所有焦虑', '深呼吸，让宁静充满我的身心'],
  },
  {
    words: ['灵性', '直觉'],
    texts: ['我与宇宙智慧相连，直觉是我的指引', '我倾听内心的声音，那是灵魂的呼唤', '我灵性觉醒，活在当下的觉知中'],
  },
  {
    words: [''],
    texts: ['我接纳此刻的自己，也相信更好的明天', '我的内在拥有无限的智慧与力量', '我值得被爱，我值得拥有美好的一切'],
  },
]

export function pickCrystalAffirmation({ energyAttributes }: Crystal): string {
  const matches = (word: string) => energyAttributes.some((attribute) => attribute.includes(word))
  const { texts } = AFFIRMATIONS.find(({ words }) => words.some(matches))!
  return pickAtRandom(texts)
}

const GUIDANCE: Readonly<Record<EnergyLevel['level'], (name: string) => HealingGuidance>> = {
  low: (name) => ({
    theme: '温柔滋养与能量恢复',
    advice: [
      '今天请对自己温柔一些，允许自己休息与恢复',
      `将${name}握在手心，闭上眼睛深呼吸三次`,
      '如果感到疲惫，不必强求，慢慢来也是一种进步',
    ],
  }),
  moderate: (name) => ({
    theme: '能量平衡与稳步提升',
    advice: [
      '这是一个适合稳定前行的日子，保持当下的节奏',
      `佩戴${name}时，默念今天的肯定语三遍`,
      '在忙碌之余，记得给自己留一些独处的时光',
    ],
  }),
  high: (name) => ({
    theme: '灵性探索与愿望显化',
    advice: [
      '你的能量状态很好，适合尝试新的挑战',
      `借助${name}的力量，把想法付诸行动`,
      '分享你的正能量，帮助身边需要的人',
    ],
  }),
}

export const buildHealingGuidance = ({ name }: Crystal, { level }: EnergyLevel) => GUIDANCE[level](name)

export function recommendDailyCrystals(
  profile: ChakraFacts,
  energy: DailyEnergy,
  dateKey: string,
): DailyCrystalReading {
  const needs = rankChakraNeeds(profile)
  const overallEnergy = classifyEnergyLevel(energy)
  const matches = CRYSTALS.map((crystal, position) => ({
    crystal,
    matchScore: scoreCrystalMatch(crystal, position, needs, overallEnergy, energy, dateKey),
  }))
  // In a tie, the first crystal of the catalogue wins.
  const { crystal, matchScore } = matches.reduce((best, next) => (next.matchScore > best.matchScore ? next : best))
  return {
    luckyCrystal: {
      crystal,
      matchScore,
      reason: composeCrystalReason(crystal, needs, overallEnergy),
      affirmation: pickCrystalAffirmation(crystal),
    },
    overallEnergy,
    healingGuidance: buildHealingGuidance(crystal, overallEnergy),
  }
}
