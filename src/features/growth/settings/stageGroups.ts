import { isAdultStage, type LifeStage } from '../records/stages'

/** The stages that have the same settings. */
export type StageGroup = 'adult' | 'student' | 'early'

export function getStageGroup(stage: LifeStage): StageGroup {
  if (isAdultStage(stage)) return 'adult'
  return stage === 'STUDENT' ? 'student' : 'early'
}
