import { MBTI_TYPES, type MbtiType } from '@/services/catalogue/mbtiTypes'

export type MbtiTypeProfile = MbtiType & { idealEnvironments: readonly string[] }

/** What each letter of a code says of the place where somebody works well, and what its opposite says. */
const ENVIRONMENTS = [
  ['I', '安静独立的工作空间', '协作互动的团队环境'],
  ['N', '鼓励创新和创意', '注重实际和细节'],
  ['T', '逻辑导向的决策流程', '重视人际关系和谐'],
  ['J', '结构化和有序的工作流', '灵活自由的工作方式'],
] as const

/** The type with exactly this code, and where it works well. */
export function buildMbtiProfile(code: string): MbtiTypeProfile | undefined {
  const record = MBTI_TYPES.find(({ type }) => type === code)
  const idealEnvironments = ENVIRONMENTS.map(([letter, own, other], place) => (code[place] === letter ? own : other))
  return record && { ...record, idealEnvironments }
}
