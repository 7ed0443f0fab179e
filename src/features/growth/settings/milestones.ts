/** The milestones of a small child, with the dates on which they were reached. */

import { getDateKey } from '@/utils/days'
import type { ChildProfile, InfantMilestone } from '../records/familyRecords'
import { getProfile } from '../records/parentsCorner'
import { saveExtraConfig } from './extraConfig'

const MILESTONE_ROWS = [
  ['m1', '抬头', '大运动', '俯卧时能稳定抬头 90 度'],
  ['m2', '翻身', '大运动', '能熟练从仰卧翻到俯卧'],
  ['m3', '独坐', '大运动', '不用支撑可独立坐稳 5 分钟'],
  ['m4', '爬行', '大运动', '腹部离地，手膝交替前进'],
  ['m5', '发声', '语言', '发出简单的双音节词'],
  ['m6', '精细抓握', '精细动作', '能用拇指和食指捡起小物体'],
  ['m7', '扶站', '大运动', '扶着物体能站立片刻'],
  ['m8', '独走', '大运动', '不扶物体独立行走几步'],
] as const

export const DEFAULT_MILESTONES: InfantMilestone[] = MILESTONE_ROWS.map(([id, name, category, description]) => ({
  id,
  name,
  category,
  description,
  status: 'pending',
}))

export const getMilestones = (child: ChildProfile | undefined) => child?.extraConfig?.milestones ?? DEFAULT_MILESTONES

const NEXT_STATUS = { pending: 'in_progress', in_progress: 'completed', completed: 'pending' } as const

/** Returns the milestone with its next status. It gets today's date when completed, and loses it on the next step. */
export function advanceMilestone({ date: _, ...milestone }: InfantMilestone): InfantMilestone {
  const status = NEXT_STATUS[milestone.status]
  return { ...milestone, status, ...(status === 'completed' && { date: getDateKey() }) }
}

/** Replaces the milestone with the same id. */
export const saveMilestone = (childId: string, milestone: InfantMilestone): Promise<boolean> =>
  saveExtraConfig(childId, {
    milestones: getMilestones(getProfile(childId)?.read()).map((other) =>
      other.id === milestone.id ? milestone : other,
    ),
  })
