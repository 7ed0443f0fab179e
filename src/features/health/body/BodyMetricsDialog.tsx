import { useState } from 'react'
import { saveFields } from '@/platform/storedValue'
import { getProfile } from '@/services/profile/profileStore'
import type { UserProfile } from '@/services/profile/userProfile'
import {
  type Bounds,
  bodyMetrics,
  getAgeByBirthday,
  getBloodType,
  getBodyAge,
  HEIGHT_CM,
  isWithin,
  WEIGHT_KG,
} from '@/services/wellness/bodyMetrics'
import { getConstitutionName } from '@/services/wellness/constitutions'
import { EditorSheet } from '@/ui/EditorSheet'
import { FieldPair, NumberField, TextField } from '@/ui/fields'
import { parseNumber } from '@/utils/numbers'
import { HEALTH_DATA_NOTE } from '../dataNote'
import { IMPOSSIBLE_HEIGHT, IMPOSSIBLE_WEIGHT } from '../weight/texts'
import { BloodTypeField } from './BloodTypeField'

type BodyMetricsDialogProps = { isOpen: boolean; onClose: () => void; onUpdate: () => void }

/** Edits height, weight, blood type and age. */
export const BodyMetricsDialog = ({ isOpen, ...props }: BodyMetricsDialogProps) => isOpen && <BodyForm {...props} />

type BodyFields = { height: string; weight: string; bloodType: string; age: string }

const AGE_YEARS: Bounds = [0, 120]
const LIMITS: readonly [name: keyof BodyFields, limits: Bounds, problem: string][] = [
  ['height', HEIGHT_CM, IMPOSSIBLE_HEIGHT],
  ['weight', WEIGHT_KG, IMPOSSIBLE_WEIGHT],
  ['age', AGE_YEARS, `请输入合理的年龄（${AGE_YEARS.join('-')} 岁）`],
]

/** Returns the error text for the first implausible number. Fields may stay empty. */
function findProblem(fields: BodyFields): string | undefined {
  for (const [name, limits, problem] of LIMITS) {
    const text = fields[name]
    if (text.trim() && !isWithin(parseNumber(text), limits)) return problem
  }
  return undefined
}

function readFields(profile: UserProfile): BodyFields {
  const record = bodyMetrics.read()
  const { height = '', weight = '' } = record
  return { height, weight, bloodType: getBloodType(record, profile), age: getBodyAge(record, profile) }
}

function BodyForm({ onClose, onUpdate }: Omit<BodyMetricsDialogProps, 'isOpen'>) {
  const [profile] = useState(getProfile)
  const [before] = useState(() => readFields(profile))
  // Computed once: if the birthday begins while the form is open, the prefilled age must not count as typed.
  const [ageByBirthday] = useState(() => getAgeByBirthday(profile))
  const [fields, setFields] = useState(before)
  const change = (name: keyof BodyFields) => (value: string) => setFields((current) => ({ ...current, [name]: value }))
  const constitution = profile.bodyType || bodyMetrics.read().constitution

  const save = async () => {
    const problem = findProblem(fields)
    if (problem) return problem
    const { height, weight, bloodType, age } = fields
    const isSaved = await saveFields(bodyMetrics, {
      height,
      // The age by the birthday is not saved, so that it changes with each birthday.
      age: parseNumber(age) === ageByBirthday ? undefined : age,
      // A copy of the test result for the AI health report, which reads the body metrics.
      constitution,
      ...(weight !== before.weight && { weight, weightUpdatedAt: new Date().toISOString() }),
      // Both fields: `getBloodType` would otherwise fall back to the earlier type in `blood_type`.
      ...(bloodType !== before.bloodType && { bloodType, blood_type: bloodType || undefined }),
    })
    if (!isSaved) return '保存失败，请重试'
    onUpdate()
    return true
  }
  return (
    <EditorSheet
      title="生理档案"
      saveLabel="保存档案"
      onClose={onClose}
      save={save}
      changed={JSON.stringify(fields) !== JSON.stringify(before)}
    >
      <FieldPair>
        <NumberField label="身高 (cm)" placeholder="175" value={fields.height} onChange={change('height')} />
        <NumberField label="体重 (kg)" placeholder="65" value={fields.weight} onChange={change('weight')} />
        <BloodTypeField label="血型" emptyLabel="未设置" value={fields.bloodType} onChange={change('bloodType')} />
        <NumberField label="年龄" placeholder="25" value={fields.age} onChange={change('age')} />
      </FieldPair>
      <TextField
        label="中医体质 (通过个人评测获取)"
        disabled
        value={getConstitutionName(constitution) || '未评测'}
        onChange={() => {}}
        note={HEALTH_DATA_NOTE}
      />
    </EditorSheet>
  )
}
