/** The AI insight of the energy dashboard. */

import { roundTo } from '@/utils/numbers'
import { advisePulse } from '../wellness/criticalReadings'
import { MOOD_TYPES } from '../wellness/moodDiary'
import { PERIOD_PHASES } from '../wellness/periodTracker'
import { askForText } from './answers'
import { describeUrgentReadings } from './wording'

export type DashboardHealthInput = {
  /** Beats per minute. */
  heartRate?: number
  sleepHours?: number
  steps?: number
  /** The ids of the day's mood and of the phase of the cycle; empty if unknown. */
  moodType: string
  period: string
  energy: { physical: number; mental: number; emotional: number }
  /** The warning beside the insight if a reading is critical. Defaults to that for `heartRate`. */
  urgentAdvice?: string
}

type Measures = Record<'heartRate' | 'sleepHours' | 'steps', number>

const NOT_RECORDED = '未记录'

/** `InsightText` colours these grades, and those of steps and heart rate, by their exact texts. */
const SLEEP_GRADES = [
  { from: 7.5, grade: '睡眠充足' },
  { from: 6.5, grade: '睡眠尚可' },
  { from: 5, grade: '睡眠偏少' },
  { from: 0, grade: '睡眠不足' },
]

const STEP_GRADES = [
  { from: 10000, grade: '步数优秀' },
  { from: 8000, grade: '步数良好' },
  { from: 6000, grade: '步数一般' },
  { from: 3000, grade: '步数偏少' },
  { from: 0, grade: '需要活动' },
]

/** The first matching range counts, so narrow ones come first. */
const HEART_RATE_GRADES = [
  { from: 60, to: 70, grade: '心率优秀' },
  { from: 55, to: 75, grade: '心率良好' },
  { from: 60, to: 100, grade: '心率正常' },
  { from: 100, to: Number.POSITIVE_INFINITY, grade: '心率偏快' },
]

const ENERGY_WORDS = [
  { from: 70, grade: '充沛' },
  { from: 50, grade: '平稳' },
  { from: 30, grade: '偏低' },
  { from: 0, grade: '需要充电' },
]

const SLEEP_ADVICE = '今晚尝试提前30分钟放下手机，建立睡前仪式'
const STEADY_ADVICE = '继续保持良好习惯，关注身体的细微信号'

/**
 * The main topic of the insight is the first row that applies. Missing measurements are 0 here. The limits for sleep
 * differ from those of `SLEEP_GRADES`.
 */
const FOCUSES: { holds: (day: Measures) => boolean; focus: string; advice: string }[] = [
  {
    holds: ({ sleepHours }) => sleepHours > 0 && sleepHours < 6,
    focus: '睡眠严重不足，优先补觉',
    advice: SLEEP_ADVICE,
  },
  { holds: ({ sleepHours }) => sleepHours > 0 && sleepHours < 7, focus: '睡眠需要改善', advice: SLEEP_ADVICE },
  {
    holds: ({ heartRate }) => heartRate > 100,
    focus: '静息心率偏高，注意减压',
    advice: '做3轮深呼吸（吸气4秒-屏息6秒-呼气8秒），减少咖啡因',
  },
  {
    holds: ({ heartRate }) => heartRate > 0 && heartRate < 55,
    focus: '心率偏低，如无不适可观察',
    advice: STEADY_ADVICE,
  },
  {
    holds: ({ steps }) => steps > 0 && steps < 3000,
    focus: '今日活动量较少',
    advice: '现在起身走动5分钟，或做几组伸展运动',
  },
  { holds: ({ steps }) => steps >= 10000, focus: '今日运动量达标，继续保持', advice: '保持这个节奏，适当拉伸放松肌肉' },
  { holds: () => true, focus: '能量相对平衡', advice: STEADY_ADVICE },
]

/** The rows begin with the highest grade. The last one also applies to values below its limit. */
const gradeFrom = (rows: readonly { from: number; grade: string }[], value: number) =>
  (rows.find(({ from }) => value >= from) ?? rows.at(-1)!).grade

const gradeHeartRate = (rate: number) =>
  HEART_RATE_GRADES.find(({ from, to }) => rate >= from && rate <= to)?.grade ?? '心率偏慢'

const findLabel = (table: Readonly<Record<string, { label: string }>>, id: string) =>
  table[id]?.label ?? (id || NOT_RECORDED)

export function buildDashboardHealthPrompt(input: DashboardHealthInput): string {
  const { heartRate, steps } = input
  // Rounded before it is rated, so that the rating matches the number in the prompt.
  const sleepHours = input.sleepHours === undefined ? undefined : roundTo(input.sleepHours, 1)
  const day = { heartRate: heartRate ?? 0, sleepHours: sleepHours ?? 0, steps: steps ?? 0 }
  const { focus, advice } = FOCUSES.find(({ holds }) => holds(day))!
  const { physical, mental, emotional } = input.energy
  const urgentAdvice = input.urgentAdvice ?? advisePulse(heartRate) ?? ''
  const energyWord = gradeFrom(ENERGY_WORDS, Math.round((physical + mental + emotional) / 3))
  return `你是一位专业且充满关怀的健康顾问，擅长把健康数据翻译成温暖的建议和可执行的行动。

【今日健康快照】
静息心率：${heartRate === undefined ? NOT_RECORDED : `${heartRate} bpm【${gradeHeartRate(heartRate)}】`}
睡眠时长：${sleepHours === undefined ? NOT_RECORDED : `${sleepHours.toFixed(1)} 小时【${gradeFrom(SLEEP_GRADES, sleepHours)}】`}
今日步数：${steps === undefined ? NOT_RECORDED : `${steps} 步【${gradeFrom(STEP_GRADES, steps)}】`}
今日心情：${findLabel(MOOD_TYPES, input.moodType)}
生理周期：${findLabel(PERIOD_PHASES, input.period)}
体力/脑力/情绪指数：${physical}/${mental}/${emotional}【${energyWord}】

${describeUrgentReadings(urgentAdvice)}【分析任务】
1. 开头用一句亲切的话概括今天的状态，突出重点：${focus}。
2. 挑两到三项关键数据点评；没有记录的项目不要猜测。
3. 给出一个具体的行动，方向是：${advice}。
4. 用一句温暖的话收尾。

【输出要求】
- 纯文本，不用 Markdown
- 健康状态用【】标出，例如“【睡眠充足】”
- 全文 100 到 140 字
- 温暖而专业，不恐吓，不作医学诊断`
}

/** Never rejects; empty if there is no answer. */
export const generateDashboardHealthSummary = (input: DashboardHealthInput): Promise<string> =>
  askForText(
    { prompt: buildDashboardHealthPrompt(input), label: 'AI Dashboard Health Summary Error:' },
    { empty: '', failed: '' },
  )
