import { type InferOutput, number, object, string } from 'valibot'
import { writeText } from '@/platform/keyValueStore'
import { type DayEvent, getDayEvent } from '@/utils/calendar/dayEvents'
import { getDateKey } from '@/utils/days'
import { readCached } from '../cachedValue'
import type { UserProfile } from '../profile/userProfile'
import { ask, asOptionalString, parseJsonObject } from '../prompts/answers'
import { buildPromptSnapshot } from '../prompts/promptSnapshot'
import { getDayPeriod, getDayPeriodWords } from '../prompts/timeContext'
import { buildChakraSummaryText, summarizeChakraFocus } from '../wellness/chakraFocus'
import { getConstitutionName } from '../wellness/constitutions'
import { findMeridianHour, type MeridianHour } from '../wellness/meridianClock'
import { CONSTITUTION_WISDOM_PHRASES, MBTI_WISDOM_LINES, REGIMENS } from './wisdomPhrases'

/** The day's advice in two layers: a refined line, a plain one under it, and the regimen plan that belongs to them. */

const WisdomSchema = object({ poetic: string(), plain: string(), regimenId: string() })
export type DailyWisdom = InferOutput<typeof WisdomSchema>

const CacheSchema = object({ dateKey: string(), signature: string(), cachedAt: number(), value: WisdomSchema })
type DailyWisdomCache = InferOutput<typeof CacheSchema>

const DAILY_WISDOM_CACHE_KEY = 'solvane_daily_wisdom_cache_v1'
const CACHE_MS = 360_000
const MAX_TOUCHED_PLAIN = 60

export const readDailyWisdomCache = () => readCached(DAILY_WISDOM_CACHE_KEY, CacheSchema)

export const writeDailyWisdomCache = (cache: DailyWisdomCache) =>
  void writeText(DAILY_WISDOM_CACHE_KEY, JSON.stringify(cache))

const getMbti = ({ mbti }: UserProfile) => mbti.trim().toUpperCase()

/** Everything that an answer depends on; with the hour in it, an answer never outlives its part of the day. */
export const getDailyWisdomSignature = (profile: UserProfile) =>
  [
    profile.nickname.trim(),
    profile.zodiac.trim(),
    getMbti(profile),
    getConstitutionName(profile.bodyType),
    profile.chakraOverallScore === undefined ? '' : Math.round(profile.chakraOverallScore),
    profile.chakraLastUpdated ?? '',
    Object.keys(profile.chakraStatus ?? {})
      .sort()
      .join(','),
    new Date().getHours(),
  ].join('|')

export function getRegimenId(profile: UserProfile): string {
  const constitution = getConstitutionName(profile.bodyType)
  const id = REGIMENS.find(([name]) => constitution.includes(name))?.[1] ?? 'general'
  return id === 'yinxu' && getMbti(profile) === 'INTJ' ? 'yinxu_intj' : id
}

export async function getDailyWisdom(profile: UserProfile, enableAI = false): Promise<DailyWisdom> {
  const now = new Date()
  const event = getDayEvent(now)
  const meridian = findMeridianHour(now.getHours())
  const local = buildLocalDailyWisdom(profile, event?.name, meridian)
  if (!enableAI) return local

  const key = { dateKey: getDateKey(now), signature: getDailyWisdomSignature(profile) }
  const cache = readDailyWisdomCache()
  const isFresh = cache?.dateKey === key.dateKey && cache.signature === key.signature
  if (isFresh && now.getTime() - cache.cachedAt < CACHE_MS) return cache.value
  try {
    const prompt = buildPrompt(profile, now, event, meridian)
    const value = readAnswer(await ask({ prompt, label: 'AI Daily Wisdom Error:' }), local)
    if (!value) return local
    writeDailyWisdomCache({ ...key, cachedAt: now.getTime(), value })
    return value
  } catch {
    return local
  }
}

/** An answer in prose becomes the refined line; one with a damaged record is of no use. */
function readAnswer(answer: string, local: DailyWisdom): DailyWisdom | undefined {
  const wisdom = parseDailyWisdom(answer, local.regimenId)
  if (wisdom) return wisdom
  return answer && !answer.includes('{') ? { ...local, poetic: answer } : undefined
}

/** The record in an answer; without a regimen of its own it takes the given one. */
export function parseDailyWisdom(answer: string, regimenId?: string): DailyWisdom | null {
  const record = parseJsonObject(answer)
  const [poetic, plain, ownRegimen] = [record?.poetic, record?.plain, record?.regimenId].map((value) =>
    asOptionalString(value)?.trim(),
  )
  const regimen = ownRegimen || regimenId
  return poetic && plain && regimen ? { poetic, plain, regimenId: regimen } : null
}

// --- without a model ------------------------------------------------------------------------------------------------

export function buildLocalDailyWisdom(profile: UserProfile, eventName?: string, meridian?: MeridianHour): DailyWisdom {
  const regimenId = getRegimenId(profile)
  const suggestion = meridian?.suggestion ?? '今晚早点睡，给身体和大脑留出修复时间。'
  const isYinxuIntj = regimenId === 'yinxu_intj'
  const sentence = isYinxuIntj ? '宜滋阴安神，以理性减压收束心火。' : composeSentence(profile)
  const plain = isYinxuIntj
    ? `建议：${meridian?.suggestion ?? '今晚早点睡'}；睡前写下明日3件最重要的事，减少内耗。`
    : meridian?.healthTip
      ? `${suggestion}；${meridian.healthTip}`
      : suggestion

  const greeting = `亲爱的${profile.nickname.trim() || '你'}，${eventName ? `逢${eventName}，` : ''}`
  const organ = meridian ? `${meridian.organ}当令，` : ''
  const touch = findChakraTouch(profile)
  return {
    poetic: (greeting + organ + sentence).replace(/\s/g, ''),
    plain: touch ? (touch + plain).slice(0, MAX_TOUCHED_PLAIN) : plain,
    regimenId,
  }
}

function composeSentence(profile: UserProfile): string {
  const mbti = getMbti(profile)
  const phrase = CONSTITUTION_WISDOM_PHRASES[profile.bodyType ?? ''] ?? '顺势调理'
  const line = MBTI_WISDOM_LINES[mbti] ?? '找到自己的节奏'
  const hasConstitution = getConstitutionName(profile.bodyType) !== ''
  if (hasConstitution && mbti) return `${phrase}，${line}。`
  if (hasConstitution) return `${phrase}，做一件让你更安定的小事。`
  return mbti ? `${line}。` : '把今天过轻一点，你会更有力。'
}

/** A gesture for the chakra that needs it most. */
function findChakraTouch(profile: UserProfile): string | undefined {
  const summary = summarizeChakraFocus(profile)
  const isInactive = (id: string) => summary?.focus.some((chakra) => chakra.id === id && chakra.activity === '不活跃')
  if (isInactive('heart')) return '捂胸慢呼吸3次；'
  if (isInactive('root')) return '双脚站稳，想象根须深入大地；'
  return (summary?.overall ?? 100) < 50 ? '先接地站稳10秒；' : undefined
}

// --- the prompt -----------------------------------------------------------------------------------------------------

function buildPrompt(profile: UserProfile, now: Date, event: DayEvent | null, meridian?: MeridianHour): string {
  const { calendar, time } = buildPromptSnapshot({ now, profile })
  const period = getDayPeriod(now.getHours())
  const constitution = getConstitutionName(profile.bodyType)
  const moment = [
    `当前本地时间：${time.now_local_iso}（${calendar.weekday}）。`,
    `当前时段：${period}（请确保文案氛围匹配该时段）。`,
    `当前季节：${calendar.season}季。`,
    `农历：${calendar.lunar_month}${calendar.lunar_day}。`,
    calendar.solar_term_name && `最近节气：${calendar.solar_term_name}（已过${calendar.solar_term_days_diff}天）。`,
  ].join('')
  const eventSentence = event ? `今天是${event.isFestival ? '节日' : '节气'}：${event.name}。` : ''
  const meridianSentence = meridian
    ? `当前时辰器官节律：${meridian.organ}经当令，${meridian.description}。建议：${meridian.suggestion}。`
    : ''
  return `你是一位精通中医子午流注与现代生活方式的中文健康顾问，文风专业、文雅但不晦涩。

时间与季节：${moment}
当前背景：${eventSentence} ${meridianSentence}
用户画像：昵称${profile.nickname}，星座${profile.zodiac}，MBTI${getMbti(profile) || '未知'}，体质${constitution || '未知'}。
灵性能量画像：${buildChakraSummaryText(profile) || '暂无脉轮数据，请给出温柔且不玄的通用心灵疗愈建议。'}
规则：${writeRegimenRule(getRegimenId(profile), constitution)}

时段一致性规则：poetic/plain 必须贴合“${period}”氛围，禁止出现与时段明显冲突的描述（例如：傍晚写“夜深人静/凌晨/深夜”）。可用意象参考：${getDayPeriodWords(period)}。

任务：写出“AI 每日锦囊”的两层内容。
- poetic：雅致的主文案，可自然使用“胆经当令”一类术语，含标点不超过 80 个汉字。
- plain：主文案下方的一句大白话，人人都能照做；优先给出符合当前时段的建议（傍晚可写饭后散步、热水泡脚、放下屏幕，只有夜间或深夜才写早睡、不熬夜），并包含一个 10-30 秒内就能完成的疗愈动作（捂胸慢呼吸三次、双脚站稳接地、对自己说一句接纳的话、轻声哼鸣），不超过 45 个汉字。

只输出严格的 JSON，结构为 {"poetic":"...","plain":"...","regimenId":"..."}，不要输出任何其他文字。`
}

function writeRegimenRule(regimenId: string, constitution: string): string {
  if (regimenId === 'yinxu_intj') {
    return '用户为阴虚质且 MBTI 为 INTJ，必须突出“滋阴安神 + 理性减压”的专属建议，regimenId 填 yinxu_intj。'
  }
  if (!constitution) return `用户体质未知，请给出通用的养生方向，regimenId 填 ${regimenId}。`
  return `以用户体质"${constitution}"为核心约束匹配养生方向，regimenId 填 ${regimenId}。`
}
