/** The health action plan with seven small actions a day. Creates plans, and saves on which days actions were done. */

import {
  array,
  fallback,
  type InferOutput,
  nullable,
  object,
  optional,
  picklist,
  pipe,
  record,
  string,
  transform,
  union,
} from 'valibot'
import { getUnreadableKeys, writeDefaultText } from '@/platform/keyValueStore'
import { storedValue } from '@/platform/storedValue'
import { toggleListItem } from '@/utils/lists'
import type { UserProfile } from '../profile/userProfile'
import { ACTION_TASK_POOL, type ActionTag, CORE_ACTION_TASKS, type HealthActionTask } from './actionTasks'
import { getAgeStagePlan } from './ageStagePlans'
import { type BodyMetrics, bodyMetrics, getBodySize, OVERWEIGHT_BMI } from './bodyMetrics'
import { getConstitutionName } from './constitutions'

export const HEALTH_ACTION_PLAN_KEY = 'solvane_health_action_plan_v2'
export const HEALTH_ACTION_CHECKINS_KEY = 'solvane_health_action_checkins_v2'

const Text = fallback(string(), '')
const TaskSchema = object({
  id: Text,
  title: Text,
  subtitle: Text,
  /** The name of `subtitle` in some earlier plans. */
  desc: Text,
  detail: Text,
  metric: Text,
  category: fallback(picklist(['diet', 'exercise', 'lifestyle']), 'lifestyle'),
})
/** Derives a missing id or title from the position in the plan. The id counts from 0: saved check-ins contain it. */
const fillInTask = ({ desc, ...task }: InferOutput<typeof TaskSchema>, index: number): HealthActionTask => ({
  ...task,
  id: task.id || `plan_task_${index}`,
  title: task.title || `任务${index + 1}`,
  subtitle: task.subtitle || desc,
})

/** By question id: the text of the chosen option, or the texts of all ticked ones. */
const AnswersSchema = record(string(), union([string(), array(string())]))
export type ActionSurveyAnswers = InferOutput<typeof AnswersSchema>

const PlanSchema = object({
  id: Text,
  source: fallback(picklist(['default', 'custom']), 'default'),
  createdAt: Text,
  summary: Text,
  tasks: pipe(
    array(fallback(nullable(TaskSchema), null)),
    transform((tasks) => tasks.flatMap((task, index) => (task ? [fillInTask(task, index)] : []))),
  ),
  answers: fallback(optional(AnswersSchema), undefined),
})
export type HealthActionPlan = InferOutput<typeof PlanSchema>

/** By date key: the ids of the tasks that were done, including those of earlier plans. */
const CheckinsSchema = record(string(), fallback(array(string()), []))
export type HealthActionCheckins = InferOutput<typeof CheckinsSchema>

export const actionPlan = storedValue<HealthActionPlan | null>(HEALTH_ACTION_PLAN_KEY, PlanSchema, () => null)
export const actionCheckins = storedValue<HealthActionCheckins>(HEALTH_ACTION_CHECKINS_KEY, CheckinsSchema, () => ({}))

export const loadActionPlan = (): HealthActionPlan | null => actionPlan.read()
export async function saveActionPlan(plan: HealthActionPlan): Promise<boolean> {
  const isSaved = await actionPlan.write(plan)
  // Node has no `dispatchEvent`.
  if (isSaved) globalThis.dispatchEvent?.(new Event('health-action-plan-updated'))
  return isSaved
}
export const loadActionCheckins = (): HealthActionCheckins => actionCheckins.read()
export const saveActionCheckins = (checkins: HealthActionCheckins) => void actionCheckins.write(checkins)

export const toggleCheckin = (dateKey: string, taskId: string) =>
  void actionCheckins.change((checkins) => ({
    ...checkins,
    [dateKey]: toggleListItem(checkins[dateKey] ?? [], taskId),
  }))

/** The number of days on which a task was done. */
export const countCheckins = (checkins: HealthActionCheckins, taskId: string) =>
  Object.values(checkins).filter((done) => done.includes(taskId)).length

/**
 * Adds the position to each id, and omits the tags of the task pool. Saved check-ins contain these ids: with another
 * format, they would no longer count.
 */
const numberTasks = (tasks: readonly HealthActionTask[]): HealthActionTask[] =>
  tasks.map(({ id, title, subtitle, detail, metric, category }, index) => ({
    id: `${id}_${index + 1}`,
    title,
    subtitle,
    detail,
    metric,
    category,
  }))

export function buildDefaultActionPlan({ age }: Pick<UserProfile, 'age'>, now = new Date()): HealthActionPlan {
  const stage = getAgeStagePlan(age)
  const tasks = CORE_ACTION_TASKS.map((task) => ({ ...task, detail: `${task.detail} 当前阶段重点：${stage.focus}。` }))
  return {
    id: `default_${now.getTime()}`,
    source: 'default',
    createdAt: now.toISOString(),
    summary: `${stage.title}基础版 7 项每日行动`,
    tasks: numberTasks(tasks),
  }
}

/** The summary of a default plan names its stage of life. A plan without tasks counts as the user's own. */
const isForOtherStage = ({ source, tasks, summary }: HealthActionPlan, defaultPlan: HealthActionPlan) =>
  source === 'default' && tasks.length > 0 && summary !== defaultPlan.summary

/** Saves the default plan if there is no plan yet, or if the saved one is the default of another stage of life. */
export function renewDefaultPlan(plan: HealthActionPlan | null, profile: Pick<UserProfile, 'age'>) {
  const defaultPlan = buildDefaultActionPlan(profile)
  if (plan && !isForOtherStage(plan, defaultPlan)) return
  // A saved plan that could not be read must not be overwritten: the default plan is then only shown. Otherwise,
  // `saveActionPlan` saves it, as it also dispatches an event.
  const isUnreadable = getUnreadableKeys().includes(HEALTH_ACTION_PLAN_KEY)
  if (isUnreadable) writeDefaultText(HEALTH_ACTION_PLAN_KEY, JSON.stringify(defaultPlan))
  else void saveActionPlan(defaultPlan)
}

// --- customised plan ------------------------------------------------------------------------------------------------

type SurveyQuestion = { id: string; type: 'single' | 'multi'; title: string; options: readonly string[] }

export const ACTION_SURVEY_QUESTIONS: readonly SurveyQuestion[] = [
  {
    id: 'eat_full',
    type: 'single',
    title: '你每餐是否习惯吃到十分饱或吃撑？',
    options: ['经常', '偶尔', '几乎不会'],
  },
  {
    id: 'habit_multi',
    type: 'multi',
    title: '你的日常生活习惯（可多选）',
    options: ['进食过快', '常吃夜宵', '经常不吃早餐', '久坐超过8小时', '常在外就餐', '以上全无'],
  },
  {
    id: 'exercise',
    type: 'single',
    title: '你每周中等强度运动总时长？',
    options: ['少于60分钟', '60-150分钟', '超过150分钟'],
  },
  {
    id: 'sleep',
    type: 'single',
    title: '你最近一周平均睡眠时长？',
    options: ['少于6小时', '6-7小时', '超过7小时'],
  },
  {
    id: 'goal_multi',
    type: 'multi',
    title: '你当前最关注的目标（可多选）',
    options: ['控体脂', '稳血糖', '改善睡眠', '提升精力', '保护肠胃'],
  },
  { id: 'stress', type: 'single', title: '你当前压力水平？', options: ['高', '中', '低'] },
]

/** Tags by the text of an answer. Each text listed here must be an option of only one question. */
const ANSWER_TAGS: Readonly<Record<string, readonly ActionTag[]>> = {
  经常: ['sugar', 'digestion'],
  进食过快: ['digestion'],
  常吃夜宵: ['sleep_bad', 'sugar'],
  经常不吃早餐: ['skip_breakfast', 'energy'],
  久坐超过8小时: ['exercise_low'],
  常在外就餐: ['eat_out', 'sugar'],
  少于60分钟: ['exercise_low'],
  少于6小时: ['sleep_bad'],
  控体脂: ['fat_loss'],
  稳血糖: ['sugar'],
  改善睡眠: ['sleep_bad'],
  提升精力: ['energy'],
  保护肠胃: ['digestion'],
  高: ['stress_high'],
}

type SurveyedProfile = Pick<UserProfile, 'age' | 'physiologicalAge' | 'bodyType'>

function getBodyTags({ age, physiologicalAge, bodyType }: SurveyedProfile, metrics: BodyMetrics): ActionTag[] {
  const { weightKg, heightCm } = getBodySize(metrics)
  const tags: ActionTag[] = []
  if (physiologicalAge > age) tags.push('recovery')
  // Not rounded, or 23.96 would already count as overweight.
  const bmi = weightKg && heightCm ? weightKg / (heightCm / 100) ** 2 : 0
  if (bmi >= OVERWEIGHT_BMI) tags.push('fat_loss', 'sugar')
  // Stored as an id or in any form of the name, such as 痰湿体质.
  const constitution = getConstitutionName(bodyType)
  if (constitution.includes('痰')) tags.push('damp')
  if (constitution.includes('气虚')) tags.push('energy')
  return tags
}

/** Picks the seven best matching actions. A tag counts once for each answer that has it. */
export function buildCustomActionPlan(
  profile: SurveyedProfile,
  answers: ActionSurveyAnswers,
  now = new Date(),
  metrics = bodyMetrics.read(),
): HealthActionPlan {
  const answered = Object.values(answers).flat()
  const answerTags = answered.flatMap((text) => ANSWER_TAGS[text] ?? [])
  const tags: ActionTag[] = ['general', ...answerTags, ...getBodyTags(profile, metrics)]
  const scored = ACTION_TASK_POOL.map((task) => ({
    task,
    score: tags.filter((tag) => task.tags.includes(tag)).length,
  }))
  const fitting = scored.sort((a, b) => b.score - a.score).slice(0, CORE_ACTION_TASKS.length)
  return {
    id: `custom_${now.getTime()}`,
    source: 'custom',
    createdAt: now.toISOString(),
    summary: '基于问答 + 生理状态 + 体质的定制 7 项计划',
    tasks: numberTasks(fitting.map(({ task }) => task)),
    answers,
  }
}
