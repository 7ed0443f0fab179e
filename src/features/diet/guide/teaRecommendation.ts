import { array, type InferOutput, number, object, picklist, pipe, string, transform } from 'valibot'
import { readCached, writeCached } from '@/services/cachedValue'
import type { TeaAdvice } from '@/services/prompts/drinkGuide'
import { getSeason, type Season } from '@/utils/calendar/solarTerms'
import { getDateKey } from '@/utils/days'
import { findDrinkAdvice, judgeDrink } from './constitutionDrinks'
import { TEA_GUIDE_CATALOG, type TeaGuideDrink } from './teaGuide'

const RECOMMENDATION_KEY = 'solvane_tea_guide_recommendation_v1'

const findDrink = (drinkId: string) => TEA_GUIDE_CATALOG.find(({ id }) => id === drinkId)!
const GREEN_TEA = findDrink('green-tea')

const TeaRecommendationSchema = object({
  // Only the id is read: the rest comes from the current catalogue.
  drink: pipe(
    object({ id: picklist(TEA_GUIDE_CATALOG.map(({ id }) => id)) }),
    transform(({ id }) => findDrink(id)),
  ),
  reason: string(),
  brewingGuide: string(),
  healthTips: array(string()),
  /** With 季, such as 夏季. */
  season: string(),
  /** Empty if the fit is unknown. */
  bodyTypeMatch: string(),
  energyAdjustment: string(),
  generatedAt: number(),
  bodyType: string(),
})
/** The drink of the day. */
export type TeaRecommendation = InferOutput<typeof TeaRecommendationSchema>

type Drinker = { bodyType: string; caffeineLimitMg: number }

/** The cached drink of the day, unless the caffeine limit has become too low for it, as after a corrected age. */
export function readTeaRecommendation(dateKey: string, drinker: Drinker): TeaRecommendation | undefined {
  const cached = readCached(RECOMMENDATION_KEY, TeaRecommendationSchema)
  if (cached?.bodyType !== drinker.bodyType || getDateKey(new Date(cached.generatedAt)) !== dateKey) return undefined
  return mayExceedCaffeine(cached.drink, drinker.caffeineLimitMg) ? undefined : cached
}

export const saveTeaRecommendation = (recommendation: TeaRecommendation) =>
  writeCached(RECOMMENDATION_KEY, recommendation)

export const nameSeason = (date: Date) => `${getSeason(date)}季`

// --- the candidates -------------------------------------------------------------------------------------------------

const WARMING = /红茶|普洱|姜|拿铁/
const LITTLE_CAFFEINE_MG = 50

/** 20 and 45 for "20-45 mg"; empty if no amount is known, as for milk tea. */
const parseCaffeineMg = ({ caffeine }: TeaGuideDrink) => caffeine.match(/\d+/g)?.map(Number) ?? []

/** The least and the most that a cup may hold; `undefined` if no amount is known. */
export const getMinCaffeineMg = (drink: TeaGuideDrink): number | undefined => parseCaffeineMg(drink)[0]
export const getMaxCaffeineMg = (drink: TeaGuideDrink): number | undefined => parseCaffeineMg(drink).at(-1)

/** Assumed if no amount is known: as much as in the strongest drink of the catalogue. */
const UNKNOWN_CAFFEINE_MG = 200

/** Whether a single cup may hold more caffeine than the user should have in a day. */
export const mayExceedCaffeine = (drink: TeaGuideDrink, limitMg: number) =>
  (getMaxCaffeineMg(drink) ?? UNKNOWN_CAFFEINE_MG) > limitMg

/** Which drinks suit summer and winter. In spring and autumn, all do. */
const SEASONAL: Readonly<Partial<Record<Season, (drink: TeaGuideDrink) => boolean>>> = {
  夏: (drink) => (getMinCaffeineMg(drink) ?? UNKNOWN_CAFFEINE_MG) < LITTLE_CAFFEINE_MG,
  冬: ({ name }) => WARMING.test(name),
}

/** The drinks from which the drink of the day is picked. */
export function listCandidates(season: Season, bodyType: string, caffeineLimitMg: number): TeaGuideDrink[] {
  const advice = findDrinkAdvice(bodyType)
  const suitable = TEA_GUIDE_CATALOG.filter(
    (drink) => judgeDrink(drink.name, advice) !== 'avoid' && !mayExceedCaffeine(drink, caffeineLimitMg),
  )
  const seasonal = suitable.filter(SEASONAL[season] ?? (() => true))
  return seasonal.length > 0 ? seasonal : suitable
}

// --- the recommendation ---------------------------------------------------------------------------------------------

type Occasion = Pick<TeaRecommendation, 'bodyType' | 'generatedAt'> & { seasonName: string }

/** Fills in the fields that the AI answer lacks. */
export function completeAdvice(drink: TeaGuideDrink, advice: TeaAdvice, occasion: Occasion): TeaRecommendation {
  const isTea = drink.category === 'tea'
  const { seasonName, ...origin } = occasion
  const isSuited = judgeDrink(drink.name, findDrinkAdvice(origin.bodyType)) === 'recommended'
  const {
    reason = `适合${seasonName}饮用的健康${drink.categoryLabel}`,
    brewingGuide = isTea ? `取适量${drink.name}，用适宜温度的水冲泡3-5分钟即可。` : '',
    bodyTypeMatch = isSuited ? '适合您的体质特点' : '',
    energyAdjustment = '顺应时节调理',
    healthTips = ['适量饮用', '注意温度', isTea ? '享受茶香' : '享受咖啡香'],
  } = advice
  return { drink, reason, brewingGuide, bodyTypeMatch, energyAdjustment, healthTips, season: seasonName, ...origin }
}

/** The recommendation without AI: the first drink that suits the constitution, or else green tea. */
export function getLocalRecommendation(occasion: Occasion, constitution: string): TeaRecommendation {
  const { seasonName, ...origin } = occasion
  const advice = findDrinkAdvice(origin.bodyType)
  const suited = TEA_GUIDE_CATALOG.find(({ name }) => judgeDrink(name, advice) === 'recommended')
  const drink = suited ?? GREEN_TEA
  const temperature = drink === GREEN_TEA ? '80-90°C' : '90-95°C'
  return {
    drink,
    reason: `${seasonName}适合饮用${drink.name}，${drink.description}，有益健康。`,
    brewingGuide: `1. 取适量${drink.name}茶叶\n2. 用${temperature}热水冲泡\n3. 静置3-5分钟\n4. 即可享用`,
    healthTips: ['温热饮用效果最佳', '避免空腹饮用', '适量为宜'],
    bodyTypeMatch: suited ? `${constitution}适合饮用此款茶饮` : '',
    energyAdjustment: `${seasonName}调理，顺应自然节律`,
    season: seasonName,
    ...origin,
  }
}
