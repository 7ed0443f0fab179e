import type { ReactNode } from 'react'
import { BLOOD_TYPES } from '@/services/wellness/bodyMetrics'
import { SelectField } from '@/ui/fields'

const OPTIONS = BLOOD_TYPES.map((bloodType) => ({ value: bloodType, label: bloodType }))

type BloodTypeFieldProps = {
  label: ReactNode
  /** The label of the first option, which stands for no blood type. */
  emptyLabel: string
  value: string
  onChange: (bloodType: string) => void
}

export const BloodTypeField = ({ emptyLabel, ...props }: BloodTypeFieldProps) => (
  <SelectField options={[{ value: '', label: emptyLabel }, ...OPTIONS]} {...props} />
)
