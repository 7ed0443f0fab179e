/*
 * Switches between two views of a profile: the numbers derived from the birthday, and a human
 * design looked up by MBTI type. Only the first is wrapped in `WithBirth`, because the second
 * doesn't depend on the birthday. Both are computed from the props on render, so the selected tab
 * is the only state.
 */
import { useState } from 'react'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Tabs } from '@/ui/fields'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { WithBirth } from '../WithBirth'
import { computeNumerology } from './birthNumbers'
import { getHumanDesignProfile } from './designTypes'
import { HumanDesign } from './HumanDesign'
import { NumberSpirit } from './NumberSpirit'

/**
 * `as const` keeps the ids as literal types, from which the type of the tab state is derived.
 */
const TABS = [
  { id: 'numerology', label: '数字之灵' },
  { id: 'humanDesign', label: '人类图' },
] as const

type NumerologyScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

export function NumerologyScreen({ profile, onUpdateProfile, onBack }: NumerologyScreenProps) {
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('numerology')
  const person = withoutSamplePerson(profile)
  // `undefined` for a birthday that can't be parsed, hence the check before `NumberSpirit`.
  const numbers = computeNumerology(profile.birthday)
  return (
    <PageFrame title="人类灵数" subtitle="Quantum Human Potential" onBack={onBack}>
      <Tabs label="人类灵数" value={tab} tabs={TABS} onChange={setTab} />
      {tab === 'numerology' ? (
        <WithBirth profile={profile} onUpdateProfile={onUpdateProfile} subject="生命数字" dateOnly>
          {() => numbers && <NumberSpirit numbers={numbers} nickname={profile.nickname} />}
        </WithBirth>
      ) : (
        <HumanDesign design={getHumanDesignProfile(person.mbti)} person={person} />
      )}
      <PageFooter lines={['内容仅供娱乐与自我探索，不构成专业测评或心理建议。']} />
    </PageFrame>
  )
}
