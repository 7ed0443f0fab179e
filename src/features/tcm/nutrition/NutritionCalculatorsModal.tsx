import { useState } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { bodyMetrics } from '@/services/wellness/bodyMetrics'
import { Tabs } from '@/ui/fields'
import { Modal } from '@/ui/Modal'
import { BodyIndexCalculator } from './BodyIndexCalculator'
import { DiabeticDietCalculator } from './DiabeticDietCalculator'
import { NutritionIntakeCalculator } from './NutritionIntakeCalculator'

const TABS = [
  { id: 'nutrient', label: '营养摄入' },
  { id: 'diabetic', label: '控糖饮食' },
  { id: 'body', label: '身体指数' },
] as const
type Tab = (typeof TABS)[number]['id']

const CALCULATORS = {
  nutrient: NutritionIntakeCalculator,
  diabetic: DiabeticDietCalculator,
  body: BodyIndexCalculator,
}

type NutritionCalculatorsModalProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onClose: () => void }

export function NutritionCalculatorsModal({ profile, onUpdateProfile, onClose }: NutritionCalculatorsModalProps) {
  // As saved when the dialog opens; each calculator starts with these values.
  const [{ height = '', weight = '' }] = useState(bodyMetrics.read)
  const [tab, setTab] = useState<Tab>('nutrient')
  const Calculator = CALCULATORS[tab]
  return (
    <Modal title="健康计算器" onClose={onClose}>
      <p className="page-sub -mt-2">Health Calculator Hub</p>
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="计算结果" />
      <Tabs label="计算器" value={tab} tabs={TABS} onChange={setTab} />
      <div className="mt-6">
        <Calculator key={tab} profile={profile} initialHeight={height} initialWeight={weight} />
      </div>
    </Modal>
  )
}
