import { Grid3x3, SlidersHorizontal } from 'lucide-react'
import { useEffect, useState } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { readText, writeCachedText } from '@/platform/keyValueStore'
import { readBirthInput } from '@/services/profile/birthInput'
import { hasSampleBirth, withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { generateZiweiPalaceReading } from '@/services/prompts/ziweiPalaces'
import { openOverlay, reportBadgeAction } from '@/services/windowEvents'
import { IconButton } from '@/ui/buttons'
import { useDebounced } from '@/ui/hooks/useDebounced'
import { PageFrame } from '@/ui/PageFrame'
import type { ZiWeiPalace, ZiWeiResult } from '@/utils/calendar/ziweiCalculator'
import { WithBirth } from '../WithBirth'
import { BirthSettings } from './BirthSettings'
import { computePalaces } from './computePalaces'
import { LifePalace, Palaces } from './PalaceStrengths'

type ZiweiPalaceScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

export function ZiweiPalaceScreen({ profile, onUpdateProfile, onBack }: ZiweiPalaceScreenProps) {
  const [showsSettings, setShowsSettings] = useState(false)
  useEffect(() => void reportBadgeAction('visit_ziwei_palace'), [])
  const { birthday, birthTime, birthPlace, residencePlace } = profile
  return (
    <PageFrame
      title="紫微命宫"
      subtitle="Zi Wei Dou Shu · Fate Mapping"
      onBack={onBack}
      actions={
        <>
          <IconButton icon={Grid3x3} label="紫微命盘" onClick={() => openOverlay('ziwei_chart')} />
          <IconButton
            icon={SlidersHorizontal}
            label="生辰与经度配置"
            aria-pressed={showsSettings}
            onClick={() => setShowsSettings(!showsSettings)}
          />
        </>
      }
    >
      <WithBirth profile={profile} onUpdateProfile={onUpdateProfile} subject="紫微命宫">
        {() => (
          <LifeMap
            // Discards the entered birth if the one in the profile changes.
            key={JSON.stringify([birthday, birthTime, birthPlace.longitude, residencePlace?.longitude])}
            profile={profile}
            showsSettings={showsSettings}
          />
        )}
      </WithBirth>
    </PageFrame>
  )
}

function LifeMap({ profile, showsSettings }: { profile: UserProfile; showsSettings: boolean }) {
  // Never `undefined`: `WithBirth` renders this only if the birthday is valid.
  const [input, setInput] = useState(() => readBirthInput(profile)!)
  const { solar, chart, adviceKey } = computePalaces(input)
  return (
    <>
      {showsSettings && (
        <BirthSettings
          input={input}
          solar={solar}
          onChange={(change) => setInput((current) => ({ ...current, ...change }))}
        />
      )}
      <LifePalace chart={chart} />
      <Palaces palaces={chart.palaces} />
      <Advice profile={profile} chart={chart} storageKey={adviceKey} />
    </>
  )
}

/** Debounce before the AI is asked about a changed birth. */
const ADVICE_DEBOUNCE_MS = 1000

type AdviceProps = { profile: UserProfile; chart: ZiWeiResult; storageKey: string }

function Advice({ profile, chart, storageKey }: AdviceProps) {
  const isSettled = useDebounced(storageKey, ADVICE_DEBOUNCE_MS) === storageKey
  const reading = useAiAnswer({
    id: storageKey,
    ask: () => generateZiweiPalaceReading({ ...withoutSamplePerson(profile), ...describeChart(chart) }),
    read: () => readText(storageKey) || undefined,
    keep: (text) => writeCachedText(storageKey, text),
    auto: isSettled && !hasSampleBirth(profile),
  })
  return (
    <div className="mt-section">
      <AiPanel
        title="命理建议"
        reading={reading}
        local={chart.summary.advice.map(({ title, content }) => `【${title}】${content}`).join('\n')}
        waiting="正在结合宫位强弱推演建议..."
      />
    </div>
  )
}

const describePalace = ({ name, ganzhi, strength, description }: ZiWeiPalace) => ({
  name,
  ganzhi,
  ...strength,
  description,
})

const describeChart = ({ mingGong, palaces, summary }: ZiWeiResult) => ({
  mingGongGanzhi: mingGong.ganzhi,
  overallStrength: summary.overallStrength,
  strongestPalace: describePalace(summary.strongestPalace),
  weakestPalace: describePalace(summary.weakestPalace),
  palaces: palaces.map(describePalace),
})
