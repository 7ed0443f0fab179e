/** Sample data for the insights, marked as such. The user can only replace the milestones and the capabilities. */

import type { CapabilityLevels, InfantMilestone } from '../records/familyRecords'
import { DEFAULT_MILESTONES } from '../settings/milestones'

/** The months in which the first milestones were reached; `undefined` while one is in progress. */
const MILESTONE_MONTHS = ['2025-05', '2025-07', '2025-10', undefined, '2025-08', undefined]

export const SAMPLE_MILESTONES: readonly InfantMilestone[] = DEFAULT_MILESTONES.slice(0, MILESTONE_MONTHS.length).map(
  (milestone, index) => {
    const date = MILESTONE_MONTHS[index]
    return { ...milestone, status: date ? 'completed' : 'in_progress', date }
  },
)

export const SAMPLE_SUBJECT_SCORES = [
  { subject: '语文', score: 88, lastScore: 82 },
  { subject: '数学', score: 95, lastScore: 90 },
  { subject: '英语', score: 92, lastScore: 94 },
  { subject: '物理', score: 85, lastScore: 80 },
  { subject: '化学', score: 80, lastScore: 82 },
] as const

export const SAMPLE_AWARDS = [
  { title: '数学竞赛一等奖', organization: '市教育局', date: '2024-11' },
  { title: '三好学生', organization: '校务处', date: '2024-07' },
] as const

export const SAMPLE_CAPABILITY_RADAR: CapabilityLevels = {
  专业技能: 85,
  沟通: 90,
  领导力: 70,
  逻辑: 95,
  创新: 80,
  韧性: 88,
}

export const SAMPLE_CAREER_TIMELINE = [
  { title: '获得学士学位', date: '2023-06', type: '教育' },
  { title: '入职科技巨头', date: '2023-08', type: '职业' },
  { title: '领导大型项目', date: '2024-03', type: '里程碑' },
  { title: '晋升高级工程师', date: '2025-01', type: '晋升' },
] as const
