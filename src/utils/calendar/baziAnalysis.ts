import { sum } from '../numbers'
import { type FiveElement, getElementRelations, getPillarElements, STEM_ELEMENTS, STEM_YIN_YANG } from './elements'

/** `pillars`: the pillars of year, month, day and hour, each as text, such as 甲辰. */
type Chart = { pillars: readonly string[] }

/** The stems hidden in each branch, with their weights. */
const BRANCH_HIDDEN_STEMS: Readonly<Record<string, readonly [stem: string, weight: number][]>> = {
  子: [['癸', 1]],
  丑: [
    ['己', 0.6],
    ['癸', 0.4],
  ],
  寅: [
    ['甲', 0.8],
    ['丙', 0.1],
    ['戊', 0.1],
  ],
  卯: [['乙', 1]],
  辰: [
    ['戊', 0.5],
    ['乙', 0.3],
    ['癸', 0.2],
  ],
  巳: [
    ['丙', 0.7],
    ['庚', 0.3],
  ],
  午: [
    ['丁', 0.8],
    ['己', 0.2],
  ],
  未: [
    ['己', 0.5],
    ['丁', 0.3],
    ['乙', 0.2],
  ],
  申: [
    ['庚', 0.8],
    ['壬', 0.2],
  ],
  酉: [['辛', 1]],
  戌: [
    ['戊', 0.5],
    ['辛', 0.3],
    ['丁', 0.2],
  ],
  亥: [
    ['壬', 0.8],
    ['甲', 0.2],
  ],
}

const getHiddenStems = (pillar: string) => BRANCH_HIDDEN_STEMS[pillar.charAt(1)] ?? []
const getDayStem = (chart: Chart) => chart.pillars[2]?.charAt(0) ?? ''

/** Each weight's share of the total in whole percent. */
function toPercentages<Key extends string>(weights: Record<Key, number>, total: number) {
  const shares = Object.entries<number>(weights).map(([key, weight]) => [
    key,
    total ? Math.round((weight / total) * 100) : 0,
  ])
  return Object.fromEntries(shares) as Record<Key, number>
}

export type FiveElementWeights = {
  raw: Record<FiveElement, number>
  percentages: Record<FiveElement, number>
  total: number
}

/** Weights of a pillar's visible stem and branch, beside those of the hidden stems. */
const STEM_WEIGHT = 1.2
const BRANCH_WEIGHT = 0.8

export function calculateFiveElements(chart: Chart): FiveElementWeights {
  // This order decides ties in `getElementPreference`.
  const raw: Record<FiveElement, number> = { 金: 0, 木: 0, 水: 0, 火: 0, 土: 0 }
  const add = (element: FiveElement | undefined, weight: number) => {
    if (element) raw[element] += weight
  }
  for (const pillar of chart.pillars) {
    const { stemElement, branchElement } = getPillarElements(pillar)
    add(stemElement, STEM_WEIGHT)
    add(branchElement, BRANCH_WEIGHT)
    for (const [stem, weight] of getHiddenStems(pillar)) add(STEM_ELEMENTS[stem], weight)
  }
  const total = sum(Object.values(raw))
  return { raw, percentages: toPercentages(raw, total), total }
}

const ELEMENT_CAREERS: Readonly<Record<FiveElement, readonly string[]>> = {
  金: ['金融', '珠宝', '五金', '汽车', '医疗', '法律', '行政', '银行', '精密制造', '机械'],
  木: ['教育', '出版', '林业', '园艺', '纺织', '家具', '服装', '文化', '艺术', '设计'],
  水: ['贸易', '物流', '旅游', '航运', '水产', '清洁', '饮料', '酒类', '水产养殖', '进出口'],
  火: ['电子', '能源', '餐饮', '照明', '广告', '娱乐', 'IT', '网络', '影视', '化工'],
  土: ['房地产', '建筑', '农业', '陶瓷', '石材', '古董', '仓储', '保险', '地质', '管理'],
}

export type ElementPreference = {
  dayElement: FiveElement
  useGod: FiveElement
  happyGods: FiveElement[]
  avoidGods: FiveElement[]
  strongest: FiveElement
  weakest: FiveElement
  suggestedCareers: string[]
}

type ElementExtremes = Pick<ElementPreference, 'dayElement' | 'strongest' | 'weakest'>

/**
 * Picks the favourable element (用神), and those to avoid (忌神). The strongest day element is given one to overcome, the
 * weakest one to generate. Traditional schools may choose others.
 */
function pickFavourableElements({ dayElement, strongest, weakest }: ElementExtremes) {
  const { sheng, ke } = getElementRelations(dayElement)
  if (dayElement === strongest) return { useGod: ke, avoidGods: [dayElement, sheng] }
  if (dayElement === weakest) return { useGod: sheng, avoidGods: [ke, getElementRelations(ke).sheng] }
  return { useGod: weakest, avoidGods: [strongest, getElementRelations(weakest).ke] }
}

export function getElementPreference(chart: Chart, { percentages }: FiveElementWeights): ElementPreference {
  const dayElement = STEM_ELEMENTS[getDayStem(chart)] ?? '木'
  const ranking = (Object.keys(percentages) as FiveElement[]).sort((a, b) => percentages[b] - percentages[a])
  const strongest = ranking[0]!
  const weakest = ranking.at(-1)!
  const { useGod, avoidGods } = pickFavourableElements({ dayElement, strongest, weakest })
  const happyGods = [useGod, getElementRelations(useGod).sheng]
  return {
    dayElement,
    useGod,
    happyGods,
    // `pickFavourableElements` may return the same element twice, or one that is also favourable.
    avoidGods: [...new Set(avoidGods)].filter((element) => !happyGods.includes(element)),
    strongest,
    weakest,
    suggestedCareers: happyGods.flatMap((element) => ELEMENT_CAREERS[element]),
  }
}

/** The ten god (十神) of a stem: depends on its element and its polarity (yin or yang) relative to the day stem. */
function getTenGod(dayStem: string, stem: string) {
  const relations = getElementRelations(STEM_ELEMENTS[dayStem]!)
  const hasSamePolarity = STEM_YIN_YANG[dayStem] === STEM_YIN_YANG[stem]
  switch (STEM_ELEMENTS[stem]) {
    case relations.sheng:
      return hasSamePolarity ? '食神' : '伤官'
    case relations.beiSheng:
      return hasSamePolarity ? '偏印' : '正印'
    case relations.ke:
      return hasSamePolarity ? '偏财' : '正财'
    case relations.beiKe:
      return hasSamePolarity ? '七杀' : '正官'
    default:
      return hasSamePolarity ? '比肩' : '劫财'
  }
}

export type TenGods = { count: Record<string, number>; percentages: Record<string, number> }

/** Ten gods come only from stems, so a visible one has more weight than in `calculateFiveElements`. */
const TEN_GOD_STEM_WEIGHT = 1.5

export function calculateTenGods(chart: Chart): TenGods {
  const dayStem = getDayStem(chart)
  if (!STEM_ELEMENTS[dayStem]) return { count: {}, percentages: {} }
  const count: Record<string, number> = {}
  const add = (stem: string, weight: number) => {
    const god = getTenGod(dayStem, stem)
    count[god] = (count[god] ?? 0) + weight
  }
  for (const pillar of chart.pillars) {
    add(pillar.charAt(0), TEN_GOD_STEM_WEIGHT)
    for (const [stem, weight] of getHiddenStems(pillar)) add(stem, weight)
  }
  return { count, percentages: toPercentages(count, sum(Object.values(count))) }
}

export type BaziAnalysis = { fiveElements: FiveElementWeights; elementPreference: ElementPreference; tenGods: TenGods }

export function analyzeBazi(chart: Chart): BaziAnalysis {
  const fiveElements = calculateFiveElements(chart)
  return {
    fiveElements,
    elementPreference: getElementPreference(chart, fiveElements),
    tenGods: calculateTenGods(chart),
  }
}
