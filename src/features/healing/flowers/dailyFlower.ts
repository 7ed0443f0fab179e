/** The flower of the day, picked by date, zodiac sign, element and biorhythm. AI then rewrites its texts. */

import { array, type InferOutput, minValue, nonEmpty, number, object, picklist, pipe, string } from 'valibot'
import { readCached, writeCached } from '@/services/cachedValue'
import type { KnownPerson } from '@/services/profile/samplePerson'
import { texts } from '@/services/prompts/answerFields'
import type { DailyFlowerCard, DailyFlowerFacts } from '@/services/prompts/flowers'
import { getBiorhythmScores } from '@/utils/calendar/biorhythm'
import { getDayElement } from '@/utils/calendar/dayElement'
import type { FiveElement } from '@/utils/calendar/elements'
import { HOUR_MS, noonOf, parseDateKey } from '@/utils/days'
import { compareTexts } from '@/utils/lists'
import { mean } from '@/utils/numbers'
import { hash31, pickByHash } from '@/utils/random'
import { FLOWERS, type FlowerCategory } from './flowerCatalogue'

const DAILY_FLOWER_CACHE_PREFIX = 'solvane_daily_flower_v2'
const DAILY_FLOWER_HISTORY_KEY = 'solvane_daily_flower_history_v2'
/** Days. */
const DAILY_FLOWER_HISTORY_LIMIT = 45
const DAILY_FLOWER_REFRESH_MS = 6 * HOUR_MS
/** How many of the latest flowers are not picked again. */
const DAILY_FLOWER_AVOID_RECENT = 6

export type DailyFlowerInput = DailyFlowerFacts & { elementName: FiveElement }

export function buildDailyFlowerInput({ birthday, zodiac = '' }: KnownPerson, day: string): DailyFlowerInput {
  const noon = noonOf(parseDateKey(day)!)
  const elementName = getDayElement(noon)
  const rhythms = parseDateKey(birthday) ? getBiorhythmScores(birthday!, noon).map(({ score }) => score) : [0]
  const score = Math.round(mean(rhythms))
  return { day, zodiac, elementName, elementDescription: `今日${elementName}行主导`, score }
}

// --- the local pick -------------------------------------------------------------------------------------------------

const ELEMENT_LUCKY_COLORS: Readonly<Record<FiveElement, Pick<DailyFlowerCard, 'luckyColor' | 'luckyColorHex'>>> = {
  木: { luckyColor: '青翠绿', luckyColorHex: '#22C55E' },
  火: { luckyColor: '暖焰橙', luckyColorHex: '#F97316' },
  土: { luckyColor: '琥珀黄', luckyColorHex: '#F59E0B' },
  金: { luckyColor: '银白金', luckyColorHex: '#94A3B8' },
  水: { luckyColor: '深海蓝', luckyColorHex: '#3B82F6' },
}

const FLOWER_CATEGORY_TAGS: Readonly<Record<FlowerCategory, string>> = {
  healing: '#身心修复',
  love: '#关系滋养',
  inspiration: '#行动能量',
  friendship: '#温柔联结',
}

/** `score` ranges from -100 to 100. */
function getTipEnding(score: number) {
  if (score >= 80) return '顺势而行，适合把握关键推进。'
  return score >= 65 ? '稳住节奏，慢一步反而更通透。' : '先安顿身心，再处理外界事务。'
}

/** Unsigned, unlike `hash31`; another hash would change the flower of the day. */
const hashFlowerSeed = (text: string) => hash31(text) >>> 0

const FLOWERS_SORTED_BY_ID = FLOWERS.toSorted((a, b) => compareTexts(a.id, b.id))

export function pickLocalDailyFlower({ day, zodiac, elementName, score }: DailyFlowerInput) {
  const recent = loadDailyFlowerHistory()
    .filter(({ date }) => date < day)
    .slice(0, DAILY_FLOWER_AVOID_RECENT)
    .map(({ flowerId }) => flowerId)
  const candidates = FLOWERS_SORTED_BY_ID.filter(({ id }) => !recent.includes(id))
  const flower = pickByHash(candidates, hashFlowerSeed([day, zodiac, elementName, score].join('|')))
  const data: DailyFlowerCard = {
    flower: flower.name,
    flowerLanguage: flower.flowerLanguage,
    ...ELEMENT_LUCKY_COLORS[elementName],
    tip: `${flower.healingMessage} ${getTipEnding(score)}`,
    energyTags: [`#${elementName}行平衡`, FLOWER_CATEGORY_TAGS[flower.category], '#花语指引'],
  }
  return { flowerId: flower.id, data }
}

// --- storage --------------------------------------------------------------------------------------------------------

const Filled = pipe(string(), nonEmpty())
const Moment = pipe(number(), minValue(1))

const DailyFlowerCacheSchema = object({
  data: object({
    flower: Filled,
    flowerLanguage: string(),
    luckyColor: string(),
    luckyColorHex: string(),
    tip: string(),
    energyTags: texts(),
  }),
  source: picklist(['local', 'ai']),
  flowerId: Filled,
  /** When the card was created, and when its texts last changed, in milliseconds. */
  generatedAt: Moment,
  refreshedAt: Moment,
})
type DailyFlowerCardCache = InferOutput<typeof DailyFlowerCacheSchema>

export const buildDailyFlowerCacheKey = ({ day, zodiac }: Pick<DailyFlowerInput, 'day' | 'zodiac'>) =>
  `${DAILY_FLOWER_CACHE_PREFIX}_${day}_${zodiac.trim() || 'unknown'}`

const HistorySchema = array(object({ date: string(), flowerId: string() }))

const loadDailyFlowerHistory = () => readCached(DAILY_FLOWER_HISTORY_KEY, HistorySchema) ?? []

function recordDailyFlowerHistory(date: string, flowerId: string) {
  const history = loadDailyFlowerHistory()
  if (history[0]?.date === date && history[0].flowerId === flowerId) return
  const others = history.filter((entry) => entry.date !== date)
  writeCached(DAILY_FLOWER_HISTORY_KEY, [{ date, flowerId }, ...others].slice(0, DAILY_FLOWER_HISTORY_LIMIT))
}

const readDailyFlowerCache = (input: DailyFlowerInput) =>
  readCached(buildDailyFlowerCacheKey(input), DailyFlowerCacheSchema)

const writeDailyFlowerCache = (input: DailyFlowerInput, entry: DailyFlowerCardCache) =>
  writeCached(buildDailyFlowerCacheKey(input), entry)

/** The cached entry with the card of the day, or else a new one with a local card, which isn't saved yet. */
export function getDailyFlowerCard(input: DailyFlowerInput, now = Date.now()): DailyFlowerCardCache {
  const moments = { generatedAt: now, refreshedAt: now }
  return readDailyFlowerCache(input) ?? { ...pickLocalDailyFlower(input), source: 'local', ...moments }
}

/** Caches a new card, and adds its flower to the history, so that the next days show other flowers. */
export function saveDailyFlower(input: DailyFlowerInput) {
  const entry = getDailyFlowerCard(input)
  if (!readDailyFlowerCache(input)) writeDailyFlowerCache(input, entry)
  recordDailyFlowerHistory(input.day, entry.flowerId)
}

/** Saves the flower of the day with texts of the AI. */
export function saveDailyFlowerWords(input: DailyFlowerInput, data: DailyFlowerCard) {
  const entry = getDailyFlowerCard(input)
  writeDailyFlowerCache(input, { ...entry, data, source: 'ai', refreshedAt: Date.now() })
  recordDailyFlowerHistory(input.day, entry.flowerId)
}

/** The time of the card's AI texts if they have expired, otherwise 0. A new value starts a new AI request. */
export function getExpiredWordingTime(input: DailyFlowerInput, now: Date) {
  const cached = readDailyFlowerCache(input)
  const isExpired = cached?.source === 'ai' && now.getTime() - cached.refreshedAt > DAILY_FLOWER_REFRESH_MS
  return isExpired ? cached.refreshedAt : 0
}

/** The card with AI texts; `undefined` if it has none, or if they have expired. */
export function readDailyFlowerWords(input: DailyFlowerInput) {
  const cached = readDailyFlowerCache(input)
  return cached?.source === 'ai' && !getExpiredWordingTime(input, new Date()) ? cached.data : undefined
}
