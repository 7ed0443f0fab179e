import { MBTI_TYPES, type MbtiType } from '@/services/catalogue/mbtiTypes'

export type MbtiTypeProfile = MbtiType & { idealEnvironments: readonly string[] }

/** For each position of the code: a letter, the ideal work environment for it, and that for the opposite letter. */
const ENVIRONMENTS = [
  ['I', '安静独立的工作空间', '协作互动的团队环境'],
  ['N', '鼓励创新和创意', '注重实际和细节'],
  ['T', '逻辑导向的决策流程', '重视人际关系和谐'],
  ['J', '结构化和有序的工作流', '灵活自由的工作方式'],
] as const

/** The type with its ideal work environments; `undefined` if the code is unknown (case-sensitive). */
export function buildMbtiProfile(code: string): MbtiTypeProfile | undefined {
  const record = MBTI_TYPES.find(({ type }) => type === code)
  const idealEnvironments = ENVIRONMENTS.map(([letter, environment, oppositeEnvironment], index) =>
    code[index] === letter ? environment : oppositeEnvironment,
  )
  return record && { ...record, idealEnvironments }
}
