import { useState } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Tabs } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { useToday } from '@/ui/hooks/useToday'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { computeMayaBirth, EXAMPLE_BIRTHDAY } from './birthReading'
import { MAYA_TABS, MayaHeader, type MayaTab } from './MayaHeader'
import { computeMayaDay } from './mayaDay'
import { describeForReading, type MayaFocus } from './mayaInformation'
import { BirthTab } from './tabs/BirthTab'
import { ReadingTab } from './tabs/ReadingTab'
import { TodayTab } from './tabs/TodayTab'
import { TotemTab } from './tabs/TotemTab'
import { useMayaReading } from './useMayaReading'

type MayaEnergyScreenProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  useAIInterpretation: boolean
  onBack: () => void
}

const concernDraft = createDraft({ concern: '' }, 'maya_concern')

export function MayaEnergyScreen({ profile, onUpdateProfile, useAIInterpretation, onBack }: MayaEnergyScreenProps) {
  const [tab, setTab] = useState<MayaTab>('today')
  const [chosenFocus, setFocus] = useState<MayaFocus>('all')
  const { draft, edit } = useDraft(concernDraft)
  const name = profile.nickname.trim() || '你'
  const { birthday } = profile
  const today = useToday()
  const day = computeMayaDay(today)
  const birth = computeMayaBirth(birthday)
  // The birthday may have become invalid since the user chose the focus.
  const focus = birth.isExample && chosenFocus !== 'today' ? 'all' : chosenFocus
  const reading = useMayaReading(name, `${today}|${birthday}`, useAIInterpretation)
  const ask = (about: MayaFocus) =>
    reading.request(describeForReading(about, { day, birth, birthday, concern: draft.concern }))
  return (
    <PageFrame title="玛雅能量" onBack={onBack}>
      <SampleDataNotice
        profile={profile}
        onUpdateProfile={onUpdateProfile}
        subject="玛雅能量"
        assumption={birth.isExample ? `未设置有效生日，以 ${EXAMPLE_BIRTHDAY} 为例` : undefined}
      />
      <MayaHeader tab={tab} name={name} birthday={birthday} focus={focus} day={day} birth={birth} />
      <div className="mt-4">
        <Tabs label="玛雅能量" value={tab} tabs={MAYA_TABS} onChange={setTab} />
      </div>
      {tab === 'today' && <TodayTab day={day} reading={reading} onAsk={() => ask('today')} />}
      {tab === 'birth' && <BirthTab birth={birth} reading={reading} onAsk={() => ask('birth')} />}
      {tab === 'totem' && <TotemTab birth={birth} reading={reading} onAsk={() => ask('totem')} />}
      {tab === 'ai' && (
        <ReadingTab
          focus={focus}
          onFocus={setFocus}
          isBirthKnown={!birth.isExample}
          concern={draft.concern}
          onConcern={(concern) => edit({ concern })}
          reading={reading}
          onAsk={() => ask(focus)}
        />
      )}
      <footer className="mt-section">
        <SectionHead title="关于玛雅能量" />
        <p className="text-small text-soft">
          玛雅历法以太阳印记与银河音阶为线索，帮助你理解“今日节奏”和“个人能量结构”。出生图与图腾网络来自同一套260循环逻辑，适合做自我觉察与行动规划。
        </p>
      </footer>
    </PageFrame>
  )
}
