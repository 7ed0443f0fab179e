/** Scales from 0 to 100 for the mood or development of a person, different for each group of stages. */

import type { AdultPsychologyStatus, ChildProfile, DevelopmentAssessment } from '../records/familyRecords'
import { getStageGroup, type StageGroup } from '../records/stages'
import { saveExtraConfig } from './extraConfig'

type Levels<Status> = Omit<Status, 'lastUpdated'>
type ChildLevels = Levels<DevelopmentAssessment>
type AdultLevels = Levels<AdultPsychologyStatus>
type Scale = { name: keyof ChildLevels | keyof AdultLevels; label: string; note: string }

type MindPage = {
  title: string
  subtitle: string
  saveLabel: string
  /** The message after saving. */
  saved: string
  scales: readonly Scale[]
}

export const MIND_PAGES: Record<StageGroup, MindPage> = {
  adult: {
    title: '成人心理与压力管理',
    subtitle: 'Track Stress, Mood & Work-Life Balance',
    saveLabel: '同步压力状态',
    saved: '心理/压力状态已更新',
    scales: [
      { name: 'stress', label: '职场/生活压力', note: '工作强度与生活压力的主观感受' },
      { name: 'mood', label: '情绪稳定度', note: '近期情绪波动与稳定情况' },
      { name: 'burnout', label: '倦怠指数', note: '疲惫感与精力消耗程度' },
      { name: 'workLifeBalance', label: '工作生活平衡', note: '工作与生活的协调程度' },
      { name: 'motivation', label: '动力/目标感', note: '前进动力与目标清晰度' },
    ],
  },
  student: {
    title: '孩子心理全景配置',
    subtitle: 'Configure Mental Health Awareness',
    saveLabel: '同步心理画像',
    saved: '心理健康状态已更新',
    scales: [
      { name: 'focus', label: '专注力深度', note: '课上听讲与写作业专注时长' },
      { name: 'activity', label: '活跃/多动度', note: '日常精力释放与活动频率' },
      { name: 'anxiety', label: '焦虑/压力感', note: '面对考试或新环境的表现' },
      { name: 'social', label: '社交主动性', note: '与同龄人交友与沟通意愿' },
    ],
  },
  early: {
    title: '宝宝发育评估配置',
    subtitle: 'Define Growth & Milestone Trends',
    saveLabel: '同步评估配置',
    saved: '发育状态配置已同步',
    scales: [
      { name: 'sleep', label: '睡眠质量', note: '夜晚深度睡眠与作息规律度' },
      { name: 'appetite', label: '进食胃口', note: '辅食/母乳摄入量与吞咽表现' },
      { name: 'focus', label: '互动/反应度', note: '对声音、色彩或眼神交流的响应' },
      { name: 'social', label: '情绪稳定度', note: '哭闹频率与自我安抚能力' },
    ],
  },
}

const ADULT_LEVELS: AdultLevels = { stress: 50, mood: 60, burnout: 40, workLifeBalance: 55, motivation: 65 }
/** All six are saved for each child, although no page shows all of them. */
const CHILD_LEVELS: ChildLevels = { focus: 60, activity: 50, anxiety: 20, social: 80, sleep: 80, appetite: 90 }

type MindLevels = Partial<AdultLevels & ChildLevels>

/** The saved levels, or the initial ones. */
export function getGrowthDevelopmentConfig({ currentStage, extraConfig }: ChildProfile): MindLevels {
  const levels: Record<StageGroup, MindLevels> = {
    adult: { ...ADULT_LEVELS, ...extraConfig?.adultPsychology },
    student: { ...CHILD_LEVELS, focus: 75, ...extraConfig?.psychology },
    early: { ...CHILD_LEVELS, ...extraConfig?.infant },
  }
  return levels[getStageGroup(currentStage)]
}

/** Saves the levels of a child or an adult. */
export function saveGrowthDevelopmentConfig({ id, currentStage }: ChildProfile, levels: MindLevels): Promise<boolean> {
  const lastUpdated = new Date().toISOString()
  const group = getStageGroup(currentStage)
  if (group === 'adult') return saveExtraConfig(id, { adultPsychology: { ...ADULT_LEVELS, ...levels, lastUpdated } })
  const assessment = { ...CHILD_LEVELS, ...levels, lastUpdated }
  return saveExtraConfig(id, group === 'student' ? { psychology: assessment } : { infant: assessment })
}
