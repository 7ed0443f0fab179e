import { type InferOutput, number, object, string } from 'valibot'
import { getDayEvent } from '@/utils/calendar/dayEvents'
import { getDateKey, MINUTE_MS } from '@/utils/days'
import { readCached, writeCached } from '../cachedValue'
import { getMbti } from '../profile/mbti'
import type { KnownPerson } from '../profile/samplePerson'
import { LOCAL_TEXT_DELAY_MS, storedSettings } from '../settings'
import { summarizeChakraFocus } from '../wellness/chakraFocus'
import { CONSTITUTION_NAMES, type ConstitutionId, getConstitutionName } from '../wellness/constitutions'
import { findMeridianHour, type MeridianHour } from '../wellness/meridianClock'
import {
  CONSTITUTION_WISDOM_PHRASES,
  type DailyWisdom,
  MBTI_WISDOM_LINES,
  REGIMEN_IDS,
  WisdomSchema,
} from './wisdomPhrases'

const CacheSchema = object({ dateKey: string(), signature: string(), cachedAt: number(), value: WisdomSchema })
type DailyWisdomCache = InferOutput<typeof CacheSchema>

const DAILY_WISDOM_CACHE_KEY = 'solvane_daily_wisdom_cache_v1'
/** Users who come back later than this get a new text, even within the same hour. */
const CACHE_MS = 6 * MINUTE_MS

export const readDailyWisdomCache = () => readCached(DAILY_WISDOM_CACHE_KEY, CacheSchema)

export const writeDailyWisdomCache = (cache: DailyWisdomCache) => writeCached(DAILY_WISDOM_CACHE_KEY, cache)

/** Identifies the input of the prompt. It includes the hour, as an answer mentions the time of day. */
export const getDailyWisdomSignature = (profile: KnownPerson, now = new Date()) =>
  [
    profile.nickname.trim(),
    profile.zodiac?.trim(),
    getMbti(profile),
    getConstitutionName(profile.bodyType),
    profile.chakraOverallScore === undefined ? '' : Math.round(profile.chakraOverallScore),
    profile.chakraLastUpdated ?? '',
    // Only the ids, as a change of the scores also changes `chakraLastUpdated`.
    Object.keys(profile.chakraStatus ?? {})
      .sort()
      .join(','),
    now.getHours(),
  ].join('|')

export function getRegimenId(profile: KnownPerson): string {
  const constitution = getConstitutionName(profile.bodyType)
  // Without 质, so that other forms of a name, such as 阴虚体质, match, too.
  const isNamed = (id: ConstitutionId) => constitution.includes(CONSTITUTION_NAMES[id].replace('质', ''))
  const id = REGIMEN_IDS.find(isNamed) ?? 'general'
  return id === 'yinxu' && getMbti(profile) === 'INTJ' ? 'yinxu_intj' : id
}

/** Returns the cached AI answer or, without AI, the local text; `undefined` if a request is needed first. */
export function peekDailyWisdom(profile: KnownPerson, enableAI: boolean, now = new Date()): DailyWisdom | undefined {
  if (!enableAI) return buildLocalDailyWisdom(profile, getDayEvent(now)?.name, findMeridianHour(now.getHours()))
  const cache = readDailyWisdomCache()
  const isCurrent = cache?.dateKey === getDateKey(now) && cache.signature === getDailyWisdomSignature(profile, now)
  return isCurrent && now.getTime() - cache.cachedAt < CACHE_MS ? cache.value : undefined
}

type RunningQuestion = { id: string; since: number; answer: Promise<DailyWisdom> }

/** The running AI request, which simultaneous calls share. */
let running: RunningQuestion | undefined

/** How much of `LOCAL_TEXT_DELAY_MS` remains for the running request. 0 or less if the local text may be shown. */
export const getLocalWisdomDelayMs = () => (running ? running.since + LOCAL_TEXT_DELAY_MS - Date.now() : 0)

export async function getDailyWisdom(profile: KnownPerson, enableAI = false): Promise<DailyWisdom> {
  const now = new Date()
  const available = peekDailyWisdom(profile, enableAI, now)
  if (available) return available

  const id = [getDateKey(now), getDailyWisdomSignature(profile, now), storedSettings.read().selectedAIModelId].join(' ')
  if (running?.id === id) return running.answer
  const question: RunningQuestion = { id, since: now.getTime(), answer: askModel(profile, now) }
  running = question
  try {
    return await question.answer
  } finally {
    if (running === question) running = undefined
  }
}

/** Never rejects: falls back to the local text, which is not cached. */
async function askModel(profile: KnownPerson, now: Date): Promise<DailyWisdom> {
  const event = getDayEvent(now)
  const meridian = findMeridianHour(now.getHours())
  const local = buildLocalDailyWisdom(profile, event?.name, meridian)
  const key = { dateKey: getDateKey(now), signature: getDailyWisdomSignature(profile, now) }
  try {
    // Lazy-loaded with the AI service, as most starts of the application need neither.
    const { askForDailyWisdom } = await import('../prompts/dailyWisdom')
    const value = await askForDailyWisdom({ profile, now, event, meridian, local })
    if (!value) return local
    writeDailyWisdomCache({ ...key, cachedAt: now.getTime(), value })
    return value
  } catch {
    return local
  }
}

// --- without AI -----------------------------------------------------------------------------------------------------

export function buildLocalDailyWisdom(profile: KnownPerson, eventName?: string, meridian?: MeridianHour): DailyWisdom {
  const regimenId = getRegimenId(profile)
  const sentence = regimenId === 'yinxu_intj' ? '宜滋阴安神，以理性减压收束心火。' : composeSentence(profile, regimenId)
  const plain = composePlainLine(regimenId, meridian)
  const greeting = `亲爱的${profile.nickname.trim() || '你'}，${eventName ? `逢${eventName}，` : ''}`
  const organ = meridian ? `${meridian.organ}当令，` : ''
  return {
    poetic: (greeting + organ + sentence).replace(/\s/g, ''),
    plain: findChakraExercise(profile) + plain,
    regimenId,
  }
}

function composePlainLine(regimenId: string, meridian: MeridianHour | undefined): string {
  if (regimenId === 'yinxu_intj') {
    return `建议：${meridian?.suggestion ?? '今晚早点睡'}；睡前写下明日3件最重要的事，减少内耗。`
  }
  return meridian ? `${meridian.suggestion}；${meridian.healthTip}` : '今晚早点睡，给身体和大脑留出修复时间。'
}

function composeSentence(profile: KnownPerson, regimenId: string): string {
  const mbti = getMbti(profile)
  const phrase = CONSTITUTION_WISDOM_PHRASES[regimenId] ?? '顺势调理'
  const line = MBTI_WISDOM_LINES[mbti] ?? '找到自己的节奏'
  const hasConstitution = getConstitutionName(profile.bodyType) !== ''
  if (hasConstitution && mbti) return `${phrase}，${line}。`
  if (hasConstitution) return `${phrase}，做一件让你更安定的小事。`
  return mbti ? `${line}。` : '把今天过轻一点，你会更有力。'
}

const LOW_CHAKRA_SCORE = 50

/** A short exercise for an inactive heart or root chakra, or for a low overall score; otherwise an empty text. */
function findChakraExercise(profile: KnownPerson): string {
  const summary = summarizeChakraFocus(profile)
  const isInactive = (id: string) => summary?.focus.some((chakra) => chakra.id === id && chakra.activity === '不活跃')
  if (isInactive('heart')) return '捂胸慢呼吸3次；'
  if (isInactive('root')) return '双脚站稳，想象根须深入大地；'
  return summary && summary.overall < LOW_CHAKRA_SCORE ? '先接地站稳10秒；' : ''
}
