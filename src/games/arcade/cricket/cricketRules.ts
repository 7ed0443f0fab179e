import { sum } from '@/utils/numbers'
import { drawBetween, pickAtRandom } from '@/utils/random'
import {
  CRICKET_SLOTS,
  type Cricket,
  type CricketGame,
  type CricketPart,
  type CricketSlot,
  type CricketStats,
  type PartRarity,
  type Tournament,
} from './cricketRecords'
import { CRICKET_TEXTS, type CricketLanguage, type CricketTextKey, interpolate } from './cricketTexts'

/** Returns a number from 0 up to 1, like `Math.random`. */
export type Random = () => number

const WIN_XP = 120
const LOSS_XP = 35
const WIN_CREDITS = 180
const LOSS_CREDITS = 40
export const POINTS_PER_LEVEL = 2
export const CATCH_COST = 200

export type BattleOutcome = 'WIN' | 'LOSS'

export const getBattleReward = (outcome: BattleOutcome) =>
  outcome === 'WIN' ? { xp: WIN_XP, credits: WIN_CREDITS } : { xp: LOSS_XP, credits: LOSS_CREDITS }

const FIRST_LEVEL_XP = 100
const EXTRA_XP_PER_LEVEL = 40

export const xpToNextLevel = (level: number) => FIRST_LEVEL_XP + (level - 1) * EXTRA_XP_PER_LEVEL

export function applyExperience(cricket: Cricket, xp: number): { cricket: Cricket; levelUps: number } {
  let { level } = cricket
  let exp = cricket.exp + xp
  while (exp >= xpToNextLevel(level)) {
    exp -= xpToNextLevel(level)
    level += 1
  }
  const levelUps = level - cricket.level
  const attributePoints = cricket.attributePoints + levelUps * POINTS_PER_LEVEL
  return { cricket: { ...cricket, level, exp, attributePoints }, levelUps }
}

export function calculateCricketStats(cricket: Cricket): CricketStats {
  const parts = Object.values(cricket.equippedParts).filter((part) => part !== null)
  const withParts = (base: number, bonus: (part: CricketPart) => number | undefined) =>
    base + sum(parts.map((part) => bonus(part) ?? 0))
  return {
    hp: withParts(cricket.baseHp, (part) => part.hpBonus),
    attack: withParts(cricket.baseAttack, (part) => part.attack),
    defense: withParts(cricket.baseDefense, (part) => part.defense),
    speed: withParts(cricket.baseSpeed, (part) => part.speed),
    tflops: withParts(cricket.baseTflops, (part) => part.tflops),
    load: withParts(cricket.baseLoad, (part) => part.load),
  }
}

type BaseValue = 'baseHp' | 'baseAttack' | 'baseDefense' | 'baseSpeed' | 'baseTflops' | 'baseLoad'

/** The base values that an attribute point can raise, and by how much. */
export const ATTRIBUTES = {
  TFLOPS: { raises: 'baseTflops', by: 8, label: 'UPGRADE_TFLOPS' },
  LOAD: { raises: 'baseLoad', by: 6, label: 'UPGRADE_LOAD' },
  HP: { raises: 'baseHp', by: 12, label: 'UPGRADE_HP' },
  ATK: { raises: 'baseAttack', by: 2, label: 'UPGRADE_ATK' },
  DEF: { raises: 'baseDefense', by: 2, label: 'UPGRADE_DEF' },
  SPD: { raises: 'baseSpeed', by: 2, label: 'UPGRADE_SPD' },
} satisfies Record<string, { raises: BaseValue; by: number; label: CricketTextKey }>
export type AttributeStat = keyof typeof ATTRIBUTES

export function raiseAttribute(cricket: Cricket, stat: AttributeStat): Cricket {
  const { raises, by } = ATTRIBUTES[stat]
  return { ...cricket, attributePoints: cricket.attributePoints - 1, [raises]: cricket[raises] + by }
}

/**
 * Whether a point would raise the cricket's own value above the limit of the tournament. Parts can be removed, but
 * points can't, so the cricket could never enter the tournament again.
 */
export function wouldBarCricket(cricket: Cricket, stat: AttributeStat, tournament: Tournament): boolean {
  const { baseTflops, baseLoad } = raiseAttribute(cricket, stat)
  const exceedsTflops = stat === 'TFLOPS' && baseTflops > tournament.maxTflops
  const exceedsLoad = stat === 'LOAD' && baseLoad > tournament.maxLoad
  return exceedsTflops || exceedsLoad
}

export type ScanReport = { totalTflops: number; totalLoad: number; isPassed: boolean; errors: string[] }

/** Checks a cricket with its parts against the limits of a tournament. `errors` are texts for the player. */
export function scanCricket(
  cricket: Cricket | undefined,
  tournament: Tournament | null,
  language: CricketLanguage,
): ScanReport {
  const texts = CRICKET_TEXTS[language]
  if (!cricket || !tournament) {
    return { totalTflops: 0, totalLoad: 0, isPassed: false, errors: [texts.SYSTEM_NOT_READY] }
  }
  const { tflops, load } = calculateCricketStats(cricket)
  const errors: string[] = []
  const check = (text: string, current: number, max: number) => {
    if (current > max) errors.push(interpolate(text, { current, max }))
  }
  check(texts.TFLOPS_OVERFLOW, tflops, tournament.maxTflops)
  check(texts.CHASSIS_OVERLOAD, load, tournament.maxLoad)
  return { totalTflops: tflops, totalLoad: load, isPassed: errors.length === 0, errors }
}

const PART_WORDS: Record<CricketLanguage, Record<PartRarity | CricketSlot, readonly string[]>> = {
  'zh-CN': {
    common: ['废铁', '街巷', '灰脉'],
    rare: ['霓虹', '幽影', '脉冲'],
    epic: ['虚空', '量子', '夜网'],
    legendary: ['天穹', '蚀月', '奇点'],
    JAW: ['裂齿颚', '震频钳颚', '回声獠牙'],
    LEG: ['磁悬步组', '跃迁义足', '液压疾行腿'],
    CORE: ['超频核心', '零域反应核', '神经矩阵核'],
    SHELL: ['灵盾外壳', '幻影甲壳', '铬钢覆甲'],
  },
  en: {
    common: ['Scrap', 'Street', 'Rustline'],
    rare: ['Neon', 'Ghost', 'Pulse'],
    epic: ['Void', 'Quantum', 'Nightwire'],
    legendary: ['Apex', 'Eclipse', 'Singularity'],
    JAW: ['Biteforge', 'Razor Jaw', 'Vox Fang'],
    LEG: ['Drift Legs', 'Warp Strider', 'Hydra Sprint'],
    CORE: ['Overcore', 'Null Reactor', 'Synapse Core'],
    SHELL: ['Aegis Shell', 'Phantom Carapace', 'Chrome Husk'],
  },
}

export const generatePartName = (language: CricketLanguage, slot: CricketSlot, rarity: PartRarity, random: Random) =>
  [rarity, slot].map((list) => pickAtRandom(PART_WORDS[language][list], random)).join(language === 'en' ? ' ' : '')

const AUGMENT_DESCRIPTION: Record<CricketLanguage, string> = {
  'zh-CN': '出厂即绑定的义肢模组，已预接入机体。',
  en: 'Factory-locked augment module, pre-bonded to the chassis.',
}

/** The minimum values of an augment. `bonus` is for its attack, defense or speed. */
const AUGMENT_VALUES: Record<PartRarity, { tflops: number; load: number; bonus: number; hpBonus: number }> = {
  common: { tflops: 15, load: 10, bonus: 4, hpBonus: 10 },
  rare: { tflops: 28, load: 14, bonus: 8, hpBonus: 20 },
  epic: { tflops: 42, load: 18, bonus: 13, hpBonus: 35 },
  legendary: { tflops: 60, load: 22, bonus: 18, hpBonus: 50 },
}

/** The largest random amounts that are added to these values. */
const EXTRA_TFLOPS = 7
const EXTRA_LOAD = 4
const EXTRA_BONUS = 5
const EXTRA_HP_BONUS = 19

/** The slots whose parts have each bonus. */
const AUGMENT_BONUSES = { attack: ['JAW', 'CORE'], defense: ['SHELL', 'CORE'], speed: ['LEG', 'CORE'] }

/** Generates a part that a cricket already has when it is caught. */
export function generateAugmentPart(
  language: CricketLanguage,
  slot: CricketSlot,
  rarity: PartRarity,
  idSuffix: string,
  random: Random,
): CricketPart {
  const { tflops, load, bonus, hpBonus } = AUGMENT_VALUES[rarity]
  const bonuses = Object.entries(AUGMENT_BONUSES).filter(([, slots]) => slots.includes(slot))
  return {
    id: `caught-part-${idSuffix}-${slot}`,
    name: generatePartName(language, slot, rarity, random),
    type: slot,
    description: AUGMENT_DESCRIPTION[language],
    rarity,
    tflops: tflops + drawBetween(random, 0, EXTRA_TFLOPS),
    load: load + drawBetween(random, 0, EXTRA_LOAD),
    ...Object.fromEntries(bonuses.map(([name]) => [name, bonus + drawBetween(random, 0, EXTRA_BONUS)])),
    ...(slot === 'SHELL' && { hpBonus: hpBonus + drawBetween(random, 0, EXTRA_HP_BONUS) }),
  }
}

const CATCH_CHANCE = 0.78
/** The chance that a caught cricket is strong. */
const HIGH_TIER_CHANCE = 0.2
/** The chance that a strong cricket has one or two epic or legendary parts. */
const STRONG_AUGMENTS_CHANCE = 0.55
const SINGLE_AUGMENT_CHANCE = 0.7
const LEGENDARY_CHANCE = 0.18
/** The chance that another strong cricket has a rare part. */
const RARE_PART_CHANCE = 0.3

/** In percent, for the catch dialog. */
export const CATCH_ODDS = {
  success: Math.round(100 * CATCH_CHANCE),
  highTier: Math.round(100 * HIGH_TIER_CHANCE),
  augment: Math.round(100 * HIGH_TIER_CHANCE * STRONG_AUGMENTS_CHANCE),
}

const CAUGHT_NAMES: Record<CricketLanguage, readonly string[]> = {
  'zh-CN': ['夜潮', '镭影', '灰烬', '逆频', '霜链', '猎电'],
  en: ['Nightflux', 'Voltshade', 'Ashwire', 'Reverb', 'Frostlink', 'Hexdrift'],
}

/** The lowest value, and the largest random amount that is added to it. */
type Range = readonly [least: number, extra: number]

const ORDINARY_CATCH: Record<BaseValue, Range> = {
  baseTflops: [42, 19],
  baseLoad: [28, 14],
  baseHp: [85, 34],
  baseAttack: [8, 4],
  baseDefense: [4, 3],
  baseSpeed: [8, 4],
}
const HIGH_TIER_CATCH: Record<BaseValue, Range> = {
  baseTflops: [62, 27],
  baseLoad: [42, 19],
  baseHp: [125, 44],
  baseAttack: [14, 6],
  baseDefense: [9, 5],
  baseSpeed: [14, 6],
}

const NO_PARTS: Cricket['equippedParts'] = { JAW: null, LEG: null, CORE: null, SHELL: null }

/** Generates the cricket that a scan finds; `undefined` if it finds none. */
export function drawCatch(language: CricketLanguage, now: number, random: Random): Cricket | undefined {
  if (random() > CATCH_CHANCE) return undefined
  // The id format of caught crickets. With nearly ten million suffixes, two crickets hardly ever share one.
  const idSuffix = `${String(now).slice(-5)}-${drawBetween(random, 0, 98)}`
  const highTier = random() < HIGH_TIER_CHANCE
  const hasStrongAugments = highTier && random() < STRONG_AUGMENTS_CHANCE
  const ranges = highTier ? HIGH_TIER_CATCH : ORDINARY_CATCH
  const draw = ([least, extra]: Range) => least + drawBetween(random, 0, extra)
  const name = `${pickAtRandom(CAUGHT_NAMES[language], random)}-${drawBetween(random, 100, 999)}`
  return {
    id: `c-${idSuffix}`,
    name,
    level: highTier ? 2 : 1,
    exp: 0,
    attributePoints: 0,
    baseTflops: draw(ranges.baseTflops),
    baseLoad: draw(ranges.baseLoad),
    baseHp: draw(ranges.baseHp),
    baseAttack: draw(ranges.baseAttack),
    baseDefense: draw(ranges.baseDefense),
    baseSpeed: draw(ranges.baseSpeed),
    equippedParts: highTier ? drawAugments({ hasStrongAugments, language, idSuffix, random }) : NO_PARTS,
  }
}

type AugmentInput = { hasStrongAugments: boolean; language: CricketLanguage; idSuffix: string; random: Random }

/** The parts of a strong cricket: one or two epic or legendary ones with `hasStrongAugments`, else at most one rare. */
function drawAugments({ hasStrongAugments, language, idSuffix, random }: AugmentInput): Cricket['equippedParts'] {
  const parts = { ...NO_PARTS }
  const equip = (slot: CricketSlot, rarity: PartRarity) => {
    parts[slot] = generateAugmentPart(language, slot, rarity, idSuffix, random)
  }
  if (!hasStrongAugments) {
    if (random() < RARE_PART_CHANCE) equip(pickAtRandom(CRICKET_SLOTS, random), 'rare')
    return parts
  }
  const count = random() < SINGLE_AUGMENT_CHANCE ? 1 : 2
  const first = pickAtRandom(CRICKET_SLOTS, random)
  const others = CRICKET_SLOTS.filter((slot) => slot !== first)
  const slots = count === 1 ? [first] : [first, pickAtRandom(others, random)]
  for (const slot of slots) equip(slot, random() < LEGENDARY_CHANCE ? 'legendary' : 'epic')
  return parts
}

const STARTER_PARTS: Readonly<Record<CricketSlot, Omit<CricketPart, 'type' | 'name' | 'description'>>> = {
  JAW: { id: 'p-1', rarity: 'common', tflops: 40, load: 20, attack: 15 },
  LEG: { id: 'p-2', rarity: 'rare', tflops: 50, load: 30, speed: 20 },
  CORE: { id: 'p-4', rarity: 'epic', tflops: 80, load: 10, attack: 30, speed: 10 },
  SHELL: { id: 'p-3', rarity: 'rare', tflops: 10, load: 5, defense: 10, hpBonus: 20 },
}

const getStarterPartTexts = (slot: CricketSlot, language: CricketLanguage) => ({
  name: CRICKET_TEXTS[language][`PART_${slot}_NAME`],
  description: CRICKET_TEXTS[language][`PART_${slot}_DESC`],
})

/** Translates a starter part. All other parts keep the language in which they were generated. */
export function localizeStarterPart(part: CricketPart, language: CricketLanguage): CricketPart {
  const isStarterPart = part.id === STARTER_PARTS[part.type].id
  return isStarterPart ? { ...part, ...getStarterPartTexts(part.type, language) } : part
}

const DEFAULT_TOURNAMENT = { id: 't-01', tier: 'K', maxTflops: 120, maxLoad: 80, prize: 500, enemyId: 'e-01' }

export const createDefaultTournament = (language: CricketLanguage): Tournament => ({
  ...DEFAULT_TOURNAMENT,
  name: CRICKET_TEXTS[language].TOURNAMENT_NAME,
  description: CRICKET_TEXTS[language].TOURNAMENT_DESC,
})

/** The crickets, parts and tournament of a new game. */
export function createStarterData(
  language: CricketLanguage,
): Pick<CricketGame, 'myCrickets' | 'selectedCricketId' | 'currentTournament' | 'myParts'> {
  const createPart = (type: CricketSlot): CricketPart => ({
    ...STARTER_PARTS[type],
    type,
    ...getStarterPartTexts(type, language),
  })
  const starter: Cricket = {
    id: 'c-01',
    name: CRICKET_TEXTS[language].CRICKET_NAME,
    level: 1,
    exp: 0,
    attributePoints: 0,
    baseTflops: 50,
    baseLoad: 40,
    baseHp: 100,
    baseAttack: 10,
    baseDefense: 5,
    baseSpeed: 10,
    equippedParts: { ...NO_PARTS, JAW: createPart('JAW'), LEG: createPart('LEG') },
  }
  return {
    myCrickets: [starter],
    selectedCricketId: starter.id,
    currentTournament: createDefaultTournament(language),
    myParts: [createPart('SHELL'), createPart('CORE')],
  }
}
