import { asOptions } from '@/ui/fields'
import { BLOOD_TYPES, type ChildProfile } from '../records/familyRecords'

export const GENDER_OPTIONS: readonly { value: ChildProfile['gender']; label: string }[] = [
  { value: 'male', label: '男孩' },
  { value: 'female', label: '女孩' },
]

export const BLOOD_TYPE_OPTIONS = asOptions(BLOOD_TYPES)
