import { type InferOutput, number, object, record, string } from 'valibot'
import { removeOtherDays } from '@/platform/keyValueStore'
import { storedList } from '@/platform/storedValue'
import { aiService } from '@/services/ai/aiService'
import { readCached, writeCached } from '@/services/cachedValue'
import type { KnownPerson } from '@/services/profile/samplePerson'
import { getMoonOfDay } from '@/utils/calendar/moon'
import { addDays, parseDateKey } from '@/utils/days'
import type { TarotSpreadId } from './deck'

// --- the moon of a day -----------------------------------------------------------------------------------------------

const PRECOMPUTE_KEY = 'tarot:moonPrecompute:v1'
const PRECOMPUTED_DAYS = 14

const MoonSchema = object({
  dateYMD: string(),
  moonSign: object({ sign: string(), element: string(), suitableActivity: string(), energyLabel: string() }),
  moonPhase: object({ name: string(), illumination: number(), cyclePercent: number() }),
  energyScore: number(),
})
export type MoonOfDay = InferOutput<typeof MoonSchema>

const MoonDaysSchema = object({ days: record(string(), MoonSchema) })

/** The moon of a day, from the cache if it has been precomputed. */
export const readMoonOfDay = (dateKey: string): MoonOfDay =>
  readCached(PRECOMPUTE_KEY, MoonDaysSchema)?.days[dateKey] ?? getMoonOfDay(parseDateKey(dateKey)!)

/** Caches the moon of a day and of the days after. */
export function precomputeMoonDays(firstDateKey: string) {
  const firstDay = parseDateKey(firstDateKey)!
  const moons = Array.from({ length: PRECOMPUTED_DAYS }, (_, ahead) => getMoonOfDay(addDays(firstDay, ahead)))
  const days = Object.fromEntries(moons.map((moon) => [moon.dateYMD, moon]))
  // `version` and `generatedAt` are part of the stored format, but not read.
  writeCached(PRECOMPUTE_KEY, { version: 1, generatedAt: Date.now(), days })
}

// --- the log of moon phases ------------------------------------------------------------------------------------------

const MoonPhaseRecordSchema = object({
  /** The day, and random characters. */
  id: string(),
  /** When it was saved, in milliseconds. */
  ts: number(),
  dateYMD: string(),
  moonSign: string(),
  moonPhaseName: string(),
  illumination: number(),
  energyScore: number(),
})
export type MoonPhaseRecord = InferOutput<typeof MoonPhaseRecordSchema>

export const moonPhaseRecords = storedList('tarot:moonPhaseRecords:v1', MoonPhaseRecordSchema, { limit: 60 })

/** Saves the record of a day, replacing an earlier one. */
export function upsertMoonPhaseRecord({ dateYMD, moonSign, moonPhase, energyScore }: MoonOfDay): MoonPhaseRecord[] {
  const isSameDay = (record: MoonPhaseRecord) => record.dateYMD === dateYMD
  const records = moonPhaseRecords.read()
  const earlier = records.find(isSameDay)
  const latest = {
    id: earlier?.id ?? `${dateYMD}-${Math.random().toString(16).slice(2)}`,
    ts: Date.now(),
    dateYMD,
    moonSign: moonSign.sign,
    moonPhaseName: moonPhase.name,
    illumination: moonPhase.illumination,
    energyScore,
  }
  const addOrReplace = (list: MoonPhaseRecord[]) =>
    list.some(isSameDay) ? list.map((record) => (isSameDay(record) ? latest : record)) : [latest, ...list]
  void moonPhaseRecords.change(addOrReplace)
  return addOrReplace(records)
}

// --- advice ----------------------------------------------------------------------------------------------------------

export type MoonAdviceMode = {
  id: 'guidance' | 'cleansing' | 'blessing' | 'moon'
  name: string
  hint: string
  /** The task in the prompt. */
  task: string
  /** The advice without AI. */
  local: (recordCount: number) => string
}

export const MOON_ADVICE_MODES: readonly MoonAdviceMode[] = [
  {
    id: 'guidance',
    name: '命运指引',
    hint: '查看近期运势',
    task: '给出近期 24-72 小时的行动指引与注意事项',
    local: () =>
      '命运指引：先把最重要的一件事推进 20 分钟，避免分心。若需要决策，以“能否让我更稳定/更自由”为判断标准。',
  },
  {
    id: 'cleansing',
    name: '能量清理',
    hint: '净化负能量',
    task: '给出能量清理步骤（可执行、温和、非迷信、可替代为日常习惯）',
    local: () =>
      '能量清理：今天更适合做轻量清理——整理桌面、洗个热水澡、深呼吸 3 轮。把让你消耗的事写下来，先删掉一个最小阻碍。',
  },
  {
    id: 'blessing',
    name: '星象祝福',
    hint: '获取星辰祝福',
    task: '给出星象祝福与一句短咒语/肯定句，并建议最佳执行时段',
    local: () =>
      '星象祝福：给自己一句短祝福——“我值得被温柔对待，我能把握当下”。在晚间留 10 分钟做安静的仪式：点香/听音乐/写下 1 个感谢。',
  },
  {
    id: 'moon',
    name: '月相记录',
    hint: '记录月相变化',
    task: '基于记录做趋势总结与下一步记录建议',
    local: (recordCount) =>
      `月相记录：你已累计记录 ${recordCount} 次。建议固定在同一时间记录 7 天，观察情绪/行动力的波动与月相的关联。`,
  },
]

export const buildOfflineMoonAdvice = (
  { local }: MoonAdviceMode,
  { moonSign, moonPhase, energyScore }: MoonOfDay,
  recordCount: number,
) =>
  `今日月亮在${moonSign.sign}（${moonSign.element}），月相为${moonPhase.name}，月光强度约${moonPhase.illumination}%。当前能量指数 ${energyScore}/100，适合「${moonSign.suitableActivity}」。

${local(recordCount)}`

const ADVICE_PREFIX = 'tarot:energyAI:v1:'
const AdviceSchema = object({ createdAt: number(), text: string() })

/** Without the drawn cards: turning them over doesn't replace advice that is already cached. */
export const buildMoonAdviceCacheKey = (
  mode: MoonAdviceMode['id'],
  { dateYMD, moonSign, moonPhase }: MoonOfDay,
  { zodiac = '', mbti = '' }: KnownPerson,
  spreadId: TarotSpreadId,
) =>
  ADVICE_PREFIX +
  [
    dateYMD,
    mode,
    moonSign.sign,
    moonPhase.name,
    zodiac,
    mbti,
    spreadId,
    aiService.getCurrentModel().id || 'default',
  ].join(':')

/** Options for `useAiAnswer` that cache the advice, and delete that of other days. */
export const cachedMoonAdvice = ({ key, dateYMD }: { key: string; dateYMD: string }) => ({
  read: () => readCached(key, AdviceSchema)?.text || undefined,
  keep: (text: string) => {
    removeOtherDays(ADVICE_PREFIX, dateYMD)
    writeCached(key, { createdAt: Date.now(), text })
  },
})
