import { object } from 'valibot'
import type { KnownPerson } from '../profile/samplePerson'
import { SENIOR_AGE, SENIOR_NOTE } from '../wellness/physiologicalAge'
import { TextOrEmpty, texts } from './answerFields'
import { askAndParse, parseJsonAs } from './answers'

export type OrganCareInput = KnownPerson & {
  age: number
  physiologicalAge: number
  /** The Chinese name; empty when unknown. */
  constitution: string
  /** 春季 */
  season: string
  /** The day's festival or solar term. */
  event?: string
  stage: string
}

const MAX_ACTIONS = 3

const AnswerSchema = object({
  title: TextOrEmpty,
  summary: TextOrEmpty,
  actions: texts(MAX_ACTIONS),
  caution: TextOrEmpty,
})

/** A reminder to care for the organs at this stage of life; `null` if there is no valid answer. */
export const generateOrganCareReminder = (input: OrganCareInput) =>
  askAndParse({ prompt: buildOrganCarePrompt(input), label: 'Failed to generate organ care reminder:' }, (answer) => {
    const reminder = parseJsonAs(AnswerSchema)(answer)
    return reminder && (reminder.summary || reminder.actions.length > 0) ? reminder : null
  })

const buildOrganCarePrompt = ({ age, physiologicalAge, constitution, season, event, stage }: OrganCareInput) =>
  `你是器官健康管理顾问。请根据用户信息生成“当前阶段器官保养提醒”。

用户信息：
- 年龄：${age}
- 生理年龄：${physiologicalAge}${age >= SENIOR_AGE && physiologicalAge > age ? `（${SENIOR_NOTE}）` : ''}
- 体质：${constitution || '未设置'}
- 当前季节：${season}
- 当前节气/节日：${event ?? '无'}
- 人生阶段：${stage}

请严格输出JSON：
{
  "title": "20字以内标题",
  "summary": "80-130字，说明阶段重点器官与当季保养方向",
  "actions": ["可执行建议1", "可执行建议2", "可执行建议3"],
  "caution": "风险提醒一句"
}`
