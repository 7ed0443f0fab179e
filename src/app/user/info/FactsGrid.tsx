import { Pencil } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { withMbti } from '@/services/profile/testResults'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { bodyMetrics } from '@/services/wellness/bodyMetrics'
import type { OpenOverlay } from '@/services/windowEvents'
import { useStored } from '@/ui/hooks/useStored'
import { Chip, Chips } from '@/ui/measures'
import { Spoken } from '@/ui/Spoken'
import { describeBody, describeChakras, getConstitutionSummary, getSolarBirthTime } from './facts'
import { MbtiPickerModal } from './MbtiPickerModal'

type FactsGridProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onOpenOverlay: OpenOverlay
  onOpenBodyMetricsEditor?: () => void
}

export function FactsGrid({ profile, onUpdateProfile, onOpenOverlay, onOpenBodyMetricsEditor }: FactsGridProps) {
  const metrics = useStored(bodyMetrics)
  const [pickingMbti, setPickingMbti] = useState(false)
  const { bigFive } = profile
  const solarTime = getSolarBirthTime(profile)
  return (
    <>
      <div className="facts-grid">
        <FixedFact label="出生日期" icon="📅" value={profile.birthday} notes={[profile.lunarDate]} />
        <FixedFact
          label="出生时间"
          icon="⏰"
          value={profile.birthTime || '未设置'}
          notes={[profile.shichen, solarTime && `太阳时 ${solarTime}`]}
        />
        <FixedFact label="星座" icon="✨" value={profile.zodiac} />
        <Fact label="MBTI类型" icon="🧠" onOpen={() => setPickingMbti(true)}>
          <Value>{profile.mbti || '未测试'}</Value>
        </Fact>
        <Fact
          label="体质类型"
          icon="🧘"
          onOpen={() => onOpenOverlay(profile.bodyType ? 'body_constitution' : 'body_test')}
        >
          <Constitution profile={profile} />
        </Fact>
        <Fact label="脉轮能量" icon="💎" onOpen={() => onOpenOverlay('chakra_energy')}>
          <Chakras profile={profile} />
        </Fact>
        <Fact
          label="生理特性"
          icon="🧬"
          leavesPage
          onOpen={onOpenBodyMetricsEditor ?? (() => onOpenOverlay('physiology'))}
        >
          <Chips words={describeBody(profile, metrics)} className="mt-2" />
        </Fact>
        <Fact label="大五人格" icon="🌊" onOpen={() => onOpenOverlay(bigFive ? 'bigfive_result' : 'bigfive_test')}>
          {bigFive ? (
            <Chips
              words={(['O', 'C', 'E', 'A', 'N'] as const).map((trait) => `${trait}:${bigFive.scores[trait]}`)}
              className="mt-2"
            />
          ) : (
            <Value>未测试</Value>
          )}
        </Fact>
        {profile.temperament && <FixedFact label="气质类型" icon="🎭" value={profile.temperament} />}
        {profile.enneagram && <FixedFact label="九型人格" icon="💠" value={profile.enneagram} />}
      </div>
      <MbtiPickerModal
        isOpen={pickingMbti}
        currentMBTI={profile.mbti}
        onClose={() => setPickingMbti(false)}
        onSelect={(mbti) => onUpdateProfile(withMbti(mbti))}
      />
    </>
  )
}

type FactLabelProps = { label: string; icon: string; children?: ReactNode }

const FactLabel = ({ label, icon, children }: FactLabelProps) => (
  <span className="flex items-center gap-1.5 text-label text-faint">
    <span className="emoji" aria-hidden>
      {icon}
    </span>
    {label}
    {children}
  </span>
)

type FixedFactProps = FactLabelProps & { value: string; notes?: readonly (string | undefined)[] }

/** A fact that can't be changed here. */
const FixedFact = ({ label, icon, value, notes = [] }: FixedFactProps) => (
  <div>
    <Spoken text={[label, value, ...notes].filter(Boolean).join(' ')}>
      <FactLabel label={label} icon={icon} />
      <Value>{value}</Value>
      {notes.map((note) => note && <Line key={note}>{note}</Line>)}
    </Spoken>
  </div>
)

type FactProps = FactLabelProps & {
  onOpen: () => void
  /** Whether `onOpen` leads to another page of the tab. */
  leavesPage?: boolean
}

const Fact = ({ label, icon, onOpen, leavesPage, children }: FactProps) => (
  <button type="button" onClick={onOpen}>
    <FactLabel label={label} icon={icon}>
      {!leavesPage && <Pencil size={12} />}
    </FactLabel>
    {children}
  </button>
)

const Value = ({ children }: { children: ReactNode }) => (
  <span className="nums mt-1 block text-heading">{children}</span>
)
const Line = ({ children }: { children: ReactNode }) => (
  <span className="nums block text-label text-soft">{children}</span>
)

function Constitution({ profile }: { profile: UserProfile }) {
  const constitution = getConstitutionSummary(profile)
  if (!constitution) return <Value>未测试</Value>
  const { overall, main, second } = constitution
  return (
    <>
      <Line>体质评分 {overall}/100</Line>
      <span className="mt-1 flex items-center gap-2 text-heading">
        {main.name} <Chip tint="jade">{main.score}分</Chip>
      </span>
      {second && (
        <span className="mt-1 flex items-center gap-2 text-small text-soft">
          + {second.name} <Chip>{second.score}分</Chip>
        </span>
      )}
    </>
  )
}

function Chakras({ profile }: { profile: UserProfile }) {
  const { overall, state, updated } = describeChakras(profile)
  return (
    <>
      <Value>总体 {overall}/100</Value>
      <Line>{state}</Line>
      <Line>{updated}</Line>
    </>
  )
}
