import { asOptions } from '@/ui/fields'
import { BLOOD_TYPES, type ChildProfile } from '../records/familyRecords'
import type { LifeStage } from '../records/stages'

export const GENDER_OPTIONS: readonly { value: ChildProfile['gender']; label: string }[] = [
  { value: 'male', label: '男孩' },
  { value: 'female', label: '女孩' },
]

export const BLOOD_TYPE_OPTIONS = asOptions(BLOOD_TYPES)

export const STAGE_OPTIONS: readonly { value: LifeStage; label: string }[] = [
  { value: 'INFANT', label: '婴儿 (0-3岁)' },
  { value: 'PRE_SCHOOL', label: '学前 (3-6岁)' },
  { value: 'STUDENT', label: '学生 (7岁+)' },
  { value: 'HIGHER_ED', label: '高等教育' },
  { value: 'CAREER', label: '职场' },
]
