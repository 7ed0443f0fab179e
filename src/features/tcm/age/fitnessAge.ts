/** The five items of the fitness test, and the years that a weak one adds. */

import { Eye, Footprints, Hand, type LucideIcon, PersonStanding, StretchHorizontal, Wind } from 'lucide-react'
import type { BodyMetricId } from '@/services/wellness/bodyMetrics'
import { clamp, sum } from '@/utils/numbers'

/** Returns the years that a measurement adds to the age: none if it is good, five if it is fair, else ten. */
type Score = (measured: number) => 0 | 5 | 10

const atLeast =
  (good: number, fair: number): Score =>
  (measured) => {
    if (measured < fair) return 10
    return measured < good ? 5 : 0
  }
const atMost =
  (good: number, fair: number): Score =>
  (measured) => {
    if (measured > fair) return 10
    return measured > good ? 5 : 0
  }

export const scoreBalance = atLeast(30, 10)
export const scoreRulerDrop = atMost(15, 20)
export const scoreRestingPulse = atMost(70, 80)
export const scoreSitAndReach = atLeast(0, -5)
export const scorePushUps = atLeast(20, 10)

type Habit = { category: string; title: string; text: string; caution?: string; benefit: string; icon: LucideIcon }

export type FitnessItem = {
  /** Name of the measurement in `FitnessInputs`. */
  input: string
  /** Id of the same reading in the body metrics. Only readings that can be critical have one. */
  metric?: BodyMetricId
  /** Name of the added years in the saved `adjustments`. */
  adjustment: string
  name: string
  label: string
  target: string
  unit: string
  placeholder: string
  score: Score
  /** Recommended if the result is weak. */
  habits: readonly Habit[]
}

export const FITNESS_ITEMS: readonly FitnessItem[] = [
  {
    input: 'balanceSeconds',
    adjustment: 'balance',
    name: '平衡',
    label: '1. 平衡测试 (闭眼单脚站立时长)',
    target: '目标: ≥30秒',
    unit: 'SEC',
    placeholder: '秒',
    score: scoreBalance,
    habits: [
      {
        category: '晨间唤醒',
        title: '闭眼单腿站立',
        text: '刷牙时单腿站立，闭眼感受平衡 (30秒/侧)',
        caution: '先一手扶稳洗手台、睁眼练习，站稳后再闭眼。',
        benefit: '提升平衡力，预防跌倒',
        icon: Footprints,
      },
    ],
  },
  {
    input: 'reactionCm',
    adjustment: 'reaction',
    name: '反应',
    label: '2. 反应测试 (直尺下落距离)',
    target: '目标: ≤15cm',
    unit: 'CM',
    placeholder: '厘米',
    score: scoreRulerDrop,
    habits: [
      {
        category: '晨间唤醒',
        title: '眼球追踪练习',
        text: '坐起后拇指举在眼前慢慢左右移动，头不动，只用眼睛跟随 (1分钟)',
        benefit: '让眼睛跟得上目标',
        icon: Eye,
      },
      {
        category: '工作间隙',
        title: '手指反应训练',
        text: '坐在桌边，一只手松开笔，另一只手在它落下前接住 (10次/手)',
        benefit: '练手眼配合，出手更快',
        icon: Hand,
      },
    ],
  },
  {
    input: 'restingHeartRate',
    metric: 'heart_rate',
    adjustment: 'restingHeartRate',
    name: '心率',
    label: '3. 静息心率 (晨起或静坐5分钟后)',
    target: '目标: ≤70次/分',
    unit: 'BPM',
    placeholder: '次/分钟',
    score: scoreRestingPulse,
    habits: [
      {
        category: '晚间放松',
        title: '腹式呼吸',
        text: '睡前平躺，手放在肚子上，吸气4秒，呼气6秒 (3分钟)',
        benefit: '放松身心，平稳心率',
        icon: Wind,
      },
    ],
  },
  {
    input: 'flexibilityCm',
    adjustment: 'flexibility',
    name: '柔韧',
    label: '4. 柔韧性 (坐姿体前屈)',
    target: '目标: ≥0cm',
    unit: 'CM',
    placeholder: '厘米 (负数表示未够到)',
    score: scoreSitAndReach,
    habits: [
      {
        category: '工作间隙',
        title: '坐姿体前屈',
        text: '坐在椅子前沿，一条腿伸直，呼气时上身慢慢前倾 (3次×20秒/侧)',
        benefit: '舒展腿后侧和腰背',
        icon: StretchHorizontal,
      },
    ],
  },
  {
    input: 'muscleEnduranceCount',
    adjustment: 'muscleEndurance',
    name: '肌肉',
    label: '5. 肌肉耐力 (30秒仰卧起坐/俯卧撑)',
    target: '目标: ≥20个',
    unit: 'COUNT',
    placeholder: '个',
    score: scorePushUps,
    habits: [
      {
        category: '晚间放松',
        title: '靠墙静蹲',
        text: '看电视时背贴墙慢慢下蹲，膝盖不超过脚尖，疼就停 (3组×20秒)',
        benefit: '增强腿力，稳住膝盖',
        icon: PersonStanding,
      },
    ],
  },
]

export type FitnessInputs = Partial<Record<string, number | null>>

/** `undefined` if a measurement or the age is missing. */
export function computePhysiologicalAge(age: number, inputs: FitnessInputs) {
  const scores = FITNESS_ITEMS.flatMap(({ input, score }) => {
    const measured = inputs[input]
    return typeof measured === 'number' ? score(measured) : []
  })
  if (!Number.isFinite(age) || scores.length < FITNESS_ITEMS.length) return undefined
  const safeAge = clamp(Math.round(age), 1, 120)
  const totalDeltaYears = sum(scores)
  return {
    /** The age, rounded and limited to 1 to 120. */
    safeAge,
    adjustments: Object.fromEntries(FITNESS_ITEMS.map(({ adjustment }, index) => [adjustment, scores[index]!])),
    totalDeltaYears,
    physiologicalAge: safeAge + totalDeltaYears,
    /** How many years younger the user's body is. Never above 0, as the test only adds years. */
    yearsOptimized: -totalDeltaYears,
  }
}
export type FitnessResult = NonNullable<ReturnType<typeof computePhysiologicalAge>>
