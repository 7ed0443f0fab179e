import { array, type InferOutput, number, object, optional, string } from 'valibot'
import { cachedAnswer } from '@/services/cachedValue'
import type { KnownPerson } from '@/services/profile/samplePerson'
import { generateOrganCareReminder, type OrganCareInput } from '@/services/prompts/organCare'
import { getConstitutionName } from '@/services/wellness/constitutions'
import { getDayEvent } from '@/utils/calendar/dayEvents'
import { getSeason } from '@/utils/calendar/solarTerms'
import { noonOf, parseDateKey } from '@/utils/days'
import { getLifeStage } from '../atlas/lifeStages'

export const ORGAN_CARE_REMINDER_KEY = 'solvane_organ_care_stage_reminder_v1'

const ReminderSchema = object({
  title: string(),
  summary: string(),
  actions: array(string()),
  caution: string(),
  /** When the AI wrote it, in milliseconds. A local reminder has no time. */
  generatedAt: optional(number()),
})
export type OrganCareReminder = InferOutput<typeof ReminderSchema>

/** The data on which a day's reminder is based. */
export function readOrganFacts(person: KnownPerson, dateKey: string): OrganCareInput {
  const day = noonOf(parseDateKey(dateKey)!)
  const { age = 0, physiologicalAge, bodyType } = person
  return {
    ...person,
    age,
    physiologicalAge: physiologicalAge || age,
    constitution: getConstitutionName(bodyType),
    season: `${getSeason(day)}季`,
    event: getDayEvent(day)?.name,
    stage: getLifeStage(age).title,
  }
}

/** Options of `useAiAnswer` for a day's reminder. */
export function getReminderOptions(dateKey: string, facts: OrganCareInput) {
  const signature = [dateKey, facts.age, facts.physiologicalAge, facts.bodyType, facts.season].join('|')
  return {
    id: `organ care ${signature}`,
    ...cachedAnswer(ORGAN_CARE_REMINDER_KEY, ReminderSchema, { signature }),
    ask: async (): Promise<OrganCareReminder | null> => {
      const answer = await generateOrganCareReminder(facts)
      if (!answer) return null
      const local = buildLocalReminder(facts)
      return {
        title: answer.title || local.title,
        summary: answer.summary || local.summary,
        actions: answer.actions.length > 0 ? answer.actions : local.actions,
        caution: answer.caution || local.caution,
        generatedAt: Date.now(),
      }
    },
  }
}

function getOrgansInFocus(age: number): string {
  if (age >= 45) return '心肺与肝肾'
  return age >= 30 ? '肌肉、肾脏与肝脏' : '心肺与肠胃'
}

/** Shown without AI, and fills the gaps of its answers. */
export function buildLocalReminder(facts: OrganCareInput): OrganCareReminder {
  const { age, physiologicalAge, constitution, season, event, stage } = facts
  const situation = `你当前处于${stage}，当前为${season}${event ? `（${event}）` : ''}。`
  const constitutionPart = constitution && `结合${constitution}体质`
  return {
    title: `${stage}器官保养提醒`,
    summary: `${situation}建议将关注重点放在${getOrgansInFocus(age)}，同时${constitutionPart}进行作息和饮食微调。`,
    actions: [
      `本周执行3-4次运动，至少包含2次力量训练，保护${age >= 30 ? '肌肉和骨骼' : '心肺耐力'}。`,
      `${season}优先遵循“规律睡眠 + 温和饮食 + 情绪稳定”，降低器官负荷。`,
      `根据生理年龄${physiologicalAge.toFixed(1)}岁，建议每月复盘一次作息、体重和恢复状态。`,
    ],
    caution: '若持续出现疲劳、睡眠障碍或心悸气短，请优先医学评估，不以养生建议替代诊疗。',
  }
}

/** The reminder as text, for the panel and for copying. The first line is the title. */
export const formatReminder = ({ title, summary, actions, caution }: OrganCareReminder) =>
  [title, summary, ...actions.map((action) => `• ${action}`), caution].join('\n')
