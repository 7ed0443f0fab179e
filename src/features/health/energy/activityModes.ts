/** Ranks six activities, such as 深度思考, by how well they suit the user's current state. */

import type { EnergyMetrics } from '@/services/wellness/energyMetrics'
import type { Season } from '@/utils/calendar/solarTerms'
import { clamp } from '@/utils/numbers'

export type DayState = {
  energy: EnergyMetrics
  /** If not measured, this value and the next one count as average. */
  steps?: number
  sleepHours?: number
  /** If not measured, the user counts as rested. */
  awakeHours?: number
  season: Season
  constitution?: string
  /** Activities that today's celestial guidance advises against, such as 深夜熬夜. */
  donts: readonly string[]
}

/** All numbers are scores: `steps` and `sleep` from 0 to 100, `fatigue` up to `MAX_FATIGUE`. */
type Facts = EnergyMetrics & { steps: number; sleep: number; fatigue: number; season: Season }
type ActivityMode = { name: string; tags: readonly string[]; score: (day: Facts) => number }

export const QUIET_REST = '安静修复'

const ACTIVITY_MODES: readonly ActivityMode[] = [
  {
    name: '行动推进',
    tags: ['推进', '执行'],
    score: ({ physical, mental, steps, fatigue }) => 45 + 0.45 * physical + 0.15 * mental + 0.2 * steps - fatigue,
  },
  {
    name: '深度思考',
    tags: ['深度工作', '复盘'],
    score: ({ mental, spiritual, sleep, emotional }) =>
      40 + 0.6 * mental + 0.2 * spiritual + 0.15 * sleep - 0.15 * Math.max(0, 60 - emotional),
  },
  {
    name: '社交沟通',
    tags: ['社交', '沟通'],
    score: ({ emotional, physical, totalIndex, fatigue }) =>
      35 + 0.6 * emotional + 0.15 * physical + 0.2 * totalIndex - 0.4 * fatigue,
  },
  {
    name: '创意产出',
    tags: ['创作', '表达'],
    score: ({ spiritual, mental, emotional }) => 38 + 0.45 * spiritual + 0.3 * mental + 0.2 * emotional,
  },
  {
    name: '轻运动恢复',
    tags: ['拉伸', '轻运动'],
    score: ({ physical, sleep, steps, season }) =>
      34 + 0.3 * physical + 0.3 * sleep + 0.25 * (100 - steps) + (season === '冬' ? 6 : 0),
  },
  {
    name: QUIET_REST,
    tags: ['冥想', '休整'],
    score: ({ sleep, spiritual, fatigue }) => 30 + 0.5 * (100 - sleep) + 0.25 * spiritual + 0.8 * fatigue,
  },
]

/** By constitution: points added to the score of activities with the tag. */
const CONSTITUTION_BONUSES = new Map<string, readonly [tag: string, points: number]>([
  ['qiyu', ['社交', 5]],
  ['yinxu', ['休整', 8]],
  ['tanshi', ['轻运动', 8]],
  ['qixu', ['推进', -4]],
])
/** Subtracted from the score of activities that the celestial guidance advises against. */
const WARNING_PENALTY = 12

/** Steps and hours of sleep with a score of 100. */
const FULL_STEPS = 9000
const FULL_SLEEP_HOURS = 8
/** For days without measurements. */
const DEFAULT_STEP_SCORE = 50
const DEFAULT_SLEEP_HOURS = 7
/** Fatigue grows by this much per hour, once the user has been awake for `RESTED_HOURS`. */
const FATIGUE_PER_HOUR = 2.2
const RESTED_HOURS = 14
const MAX_FATIGUE = 18

const getStepScore = (steps: number | undefined) =>
  steps === undefined ? DEFAULT_STEP_SCORE : Math.min(100, Math.round((steps / FULL_STEPS) * 100))

const getSleepScore = (hours = DEFAULT_SLEEP_HOURS) => clamp(Math.round((hours / FULL_SLEEP_HOURS) * 100), 0, 100)

const getFatigue = (awakeHours = 0) => clamp(Math.round((awakeHours - RESTED_HOURS) * FATIGUE_PER_HOUR), 0, MAX_FATIGUE)

/** The names of the three modes that suit the day best. */
export function rankActivityModes({ energy, season, constitution = '', donts, ...day }: DayState): string[] {
  const facts = {
    ...energy,
    season,
    steps: getStepScore(day.steps),
    sleep: getSleepScore(day.sleepHours),
    fatigue: getFatigue(day.awakeHours),
  }
  const [constitutionTag, points] = CONSTITUTION_BONUSES.get(constitution) ?? ['', 0]
  const warnings = donts.join('|')
  return ACTIVITY_MODES.map(({ name, tags, score }) => {
    const bonus = tags.includes(constitutionTag) ? points : 0
    const penalty = tags.some((tag) => warnings.includes(tag)) ? WARNING_PENALTY : 0
    return { name, score: score(facts) + bonus - penalty }
  })
    .sort((a, b) => b.score - a.score)
    .slice(0, 3)
    .map(({ name }) => name)
}
