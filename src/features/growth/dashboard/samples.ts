/** Sample data for the insights, marked as such. The user can only replace the milestones and the capabilities. */

import type { CapabilityLevels, InfantMilestone } from '../records/familyRecords'

/** The first six of `DEFAULT_MILESTONES` in the settings, with the same texts, and a sample status and date. */
export const SAMPLE_MILESTONES: readonly InfantMilestone[] = [
  {
    id: '1',
    name: '抬头',
    status: 'completed',
    date: '2025-05',
    category: '大运动',
    description: '俯卧时能稳定抬头 90 度',
  },
  {
    id: '2',
    name: '翻身',
    status: 'completed',
    date: '2025-07',
    category: '大运动',
    description: '能熟练从仰卧翻到俯卧',
  },
  {
    id: '3',
    name: '独坐',
    status: 'completed',
    date: '2025-10',
    category: '大运动',
    description: '不用支撑可独立坐稳 5 分钟',
  },
  { id: '4', name: '爬行', status: 'in_progress', category: '大运动', description: '腹部离地，手膝交替前进' },
  { id: '5', name: '发声', status: 'completed', date: '2025-08', category: '语言', description: '发出简单的双音节词' },
  { id: '6', name: '精细抓握', status: 'in_progress', category: '精细动作', description: '能用拇指和食指捡起小物体' },
]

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

/** As in `DEFAULT_ADULT_CAPABILITIES` of the settings, but some names are shorter. */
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
