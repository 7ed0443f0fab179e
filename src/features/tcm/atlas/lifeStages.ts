/** Both ages are included. */
export type LifeAtlasStage = {
  minAge: number
  maxAge: number
  title: string
  description: string
  keyPoints: readonly string[]
}

export const LIFE_STAGES: readonly LifeAtlasStage[] = [
  {
    minAge: 0,
    maxAge: 17,
    title: '成长与学习阶段',
    description: '此阶段处于人生筑基期，身体与智力快速发育，是性格与价值观形成的关键。',
    keyPoints: ['大脑发育高峰期', '学习记忆力巅峰', '自我意识觉醒'],
  },
  {
    minAge: 18,
    maxAge: 29,
    title: '探索与建立阶段',
    description: '此阶段从校园走向社会，选定职业方向，逐步建立独立的生活与经济基础。',
    keyPoints: ['职业发展黄金起步期', '生理机能巅峰', '社交圈层拓展期'],
  },
  {
    minAge: 30,
    maxAge: 44,
    title: '稳定与发展阶段',
    description: '此阶段事业与家庭的担子同时最重，要在向前发展与安稳生活之间找到平衡。',
    keyPoints: ['专业积累爆发期', '家庭支柱角色', '代谢机能开始转变'],
  },
  {
    minAge: 45,
    maxAge: 59,
    title: '成熟与智慧阶段',
    description: '此阶段阅历最为丰厚，重心由向外拓展转为向内探索，更看重生活的品质。',
    keyPoints: ['行业权威与管理力', '生命意义再探索', '骨骼与心肺养护期'],
  },
  {
    minAge: 60,
    maxAge: 120,
    title: '智慧与传承阶段',
    description: '此阶段是人生的金秋，返璞归真，精神丰盈，把一家人的经验与智慧传给后辈。',
    keyPoints: ['精神世界极度充盈', '生理机能代偿期', '情感纽带核心节点'],
  },
]

/** Fractions of a year are ignored: someone aged 44.5 is still 44. */
export const getLifeStage = (age: number): LifeAtlasStage =>
  LIFE_STAGES.findLast(({ minAge }) => minAge <= age) ?? LIFE_STAGES[0]!

const MILESTONES = [18, 22, 30, 40, 50, 60, 70, 80]

export type LifeMilestone = { age: number; isPast: boolean; isCurrent: boolean; isFuture: boolean }

/** A milestone is current if it is less than two years away, before or after. It can be past or future as well. */
export const getLifeMilestones = (age: number): LifeMilestone[] =>
  MILESTONES.map((milestone) => ({
    age: milestone,
    isPast: age > milestone,
    isCurrent: Math.abs(age - milestone) < 2,
    isFuture: age < milestone,
  }))
