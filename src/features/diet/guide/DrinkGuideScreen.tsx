import { Activity, useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { getConstitutionName } from '@/services/wellness/constitutions'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Bullets } from '@/ui/Bullets'
import { Tabs } from '@/ui/fields'
import { useToday } from '@/ui/hooks/useToday'
import { Chip } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { noonOf, parseDateKey } from '@/utils/days'
import { getCaffeineLimitMg } from '../drinks/drinkLimits'
import { type ConstitutionDrinkAdvice, findDrinkAdvice } from './constitutionDrinks'
import { DayDrink } from './DayDrink'
import { DrinkCatalogue } from './DrinkCatalogue'
import { DRINK_HEALTH_TIPS } from './drinkKnowledge'
import { RecipeLab } from './RecipeLab'

const TABS = [
  { id: 'guide', label: '饮品指南' },
  { id: 'diy', label: '自制指南' },
] as const

/** Recommends teas and coffees for the user, and creates recipes for drinks. */
export function DrinkGuideScreen({ profile, onBack }: { profile: UserProfile; onBack: () => void }) {
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('guide')
  const date = noonOf(parseDateKey(useToday())!)
  const bodyType = profile.bodyType?.trim() ?? ''
  const constitution = getConstitutionName(bodyType) || '未设置'
  const advice = findDrinkAdvice(bodyType)
  return (
    <PageFrame title="饮品指南" subtitle="Tea & Coffee Guide" onBack={onBack}>
      <Tabs label="指南" value={tab} tabs={TABS} onChange={setTab} />
      {/* Hidden tabs keep their input and results. */}
      <Activity mode={tab === 'guide' ? 'visible' : 'hidden'}>
        <div className="mt-6">
          <DayDrink profile={profile} date={date} bodyType={bodyType} constitution={constitution} />
        </div>
        <AfterFirstPaint>
          {advice && <ConstitutionBanner advice={advice} constitution={constitution} />}
          <section className="mt-section">
            <DrinkCatalogue advice={advice} constitution={constitution} caffeineLimitMg={getCaffeineLimitMg(profile)} />
          </section>
          <section className="mt-section">
            <SectionHead title="通用健康指南" />
            <Bullets lines={DRINK_HEALTH_TIPS} className="text-small text-soft" />
          </section>
        </AfterFirstPaint>
      </Activity>
      <Activity mode={tab === 'diy' ? 'visible' : 'hidden'}>
        <RecipeLab constitution={constitution} date={date} />
      </Activity>
    </PageFrame>
  )
}

type ConstitutionBannerProps = { advice: ConstitutionDrinkAdvice; constitution: string }

const ConstitutionBanner = ({ advice: { tips, recommended }, constitution }: ConstitutionBannerProps) => (
  <Panel as="section" className="mt-section">
    <h2 className="font-display font-semibold text-heading">{constitution}专属建议</h2>
    <p className="mt-1 text-small text-soft">{tips}</p>
    <p className="mt-3 flex flex-wrap gap-2">
      {recommended.slice(0, 3).map((term) => (
        <Chip key={term} tint="jade">
          ✓ {term}
        </Chip>
      ))}
    </p>
  </Panel>
)
