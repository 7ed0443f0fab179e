import { Activity, useMemo, useState } from 'react'
import type { Crystal } from '@/services/catalogue/crystals'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Tabs } from '@/ui/fields'
import { useToday } from '@/ui/hooks/useToday'
import { PageFrame } from '@/ui/PageFrame'
import { AffinityTab } from './AffinityTab'
import { CrystalDiaryView } from './CrystalDiaryView'
import { CrystalSwatch } from './CrystalSwatch'
import { computeDailyEnergy, recommendDailyCrystals } from './dailyCrystal'
import { EnergyGuideTab } from './EnergyGuideTab'

const TABS = [
  { id: 'healing', label: '能量指南' },
  { id: 'affinity', label: '水晶之缘' },
  { id: 'journal', label: '水晶日记' },
] as const

type CrystalHealingScreenProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  onOpenCrystal: (crystalId: string) => void
}

/** The crystal of the day, a test for the user's own crystal, and a crystal diary. */
export function CrystalHealingScreen({ profile, onUpdateProfile, onBack, onOpenCrystal }: CrystalHealingScreenProps) {
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('healing')
  // The crystal selected in the affinity tab. It is kept here so that a change of tab can clear it: the tab then shows
  // the user's own crystal again.
  const [browsed, setBrowsed] = useState<Crystal>()
  const today = useToday()
  // Memoised: `reading` has texts that are picked at random, and would change on each render.
  const { energy, reading } = useMemo(() => {
    const energy = computeDailyEnergy(profile, today)
    return { energy, reading: recommendDailyCrystals(profile, energy, today) }
  }, [profile, today])
  return (
    <PageFrame
      title="水晶疗愈室"
      onBack={onBack}
      actions={<CrystalSwatch crystal={reading.luckyCrystal.crystal} className="mr-3 size-6" />}
    >
      <Tabs
        label="内容"
        value={tab}
        tabs={TABS}
        onChange={(id) => {
          setTab(id)
          setBrowsed(undefined)
        }}
      />
      <Activity mode={tab === 'healing' ? 'visible' : 'hidden'}>
        <EnergyGuideTab
          profile={profile}
          today={today}
          energy={energy}
          reading={reading}
          onOpenCrystal={onOpenCrystal}
        />
      </Activity>
      <Activity mode={tab === 'affinity' ? 'visible' : 'hidden'}>
        <AffinityTab
          profile={profile}
          onUpdateProfile={onUpdateProfile}
          today={today}
          browsed={browsed}
          onBrowse={setBrowsed}
          onOpenCrystal={onOpenCrystal}
        />
      </Activity>
      {/* Not only hidden, so that it opens again on today's entry. Its drafts are saved. */}
      {tab === 'journal' && <CrystalDiaryView />}
    </PageFrame>
  )
}
