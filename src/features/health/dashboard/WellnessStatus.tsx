import type { ReactNode } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { isPhysiologicalAgeKnown } from '@/services/wellness/bodyMetrics'
import { getSecondaryType } from '@/services/wellness/constitutionScores'
import { getConstitutionName } from '@/services/wellness/constitutions'
import type { OpenOverlay } from '@/services/windowEvents'
import { Chips, Figure } from '@/ui/measures'
import { buildSeasonalRegimenWords, type readHealthDay } from './healthDay'

type WellnessStatusProps = {
  profile: UserProfile
  day: ReturnType<typeof readHealthDay>
  isYinxu: boolean
  onOpen: OpenOverlay
}

/** The season, the physiological age and the constitution. */
export function WellnessStatus({ profile, day, isYinxu, onOpen }: WellnessStatusProps) {
  const { bodyType } = profile
  const secondaryBodyType = getSecondaryType(profile)
  const words = buildSeasonalRegimenWords(day.season, day.solarTerm, bodyType)
  return (
    <section>
      <p className="flex flex-wrap items-center justify-between gap-x-3 text-faint text-label">
        <span>Global Wellness Status</span>
        <span className="font-display text-heading text-paper">{day.season}季</span>
      </p>
      <Chips words={words} className="mt-2" />
      <div className="facts-grid mt-5 border-line border-b">
        <Tile
          label="Physiological Age"
          note="由生理年龄自测得出，未测时同实际年龄。"
          onOpen={() => onOpen('physiological_age_test')}
        >
          <Figure size="figure">{isPhysiologicalAgeKnown(profile) ? profile.physiologicalAge.toFixed(1) : '--'}</Figure>
          <span className="text-faint text-small">岁</span>
        </Tile>
        <Tile
          label="TCM Constitution"
          note="常与自律神经调节功能及代谢相关。"
          onOpen={() => onOpen('body_constitution')}
        >
          <Figure size="figure">{getConstitutionName(bodyType) || '未评测'}</Figure>
          {secondaryBodyType && (
            <span className="text-small text-soft">· {getConstitutionName(secondaryBodyType)}</span>
          )}
        </Tile>
      </div>
      <p className="verse mt-5 mb-2">
        「{day.fullText}。
        {isYinxu
          ? '阴虚质需注意防燥、避免熬夜耗阴，子午觉对您今日的能量回升至关重要。'
          : `${bodyType ? '根据您的体质特点，' : ''}建议顺应时节变化调整作息与饮食。`}
        」
      </p>
    </section>
  )
}

type TileProps = { label: string; note: string; onOpen: () => void; children: ReactNode }

const Tile = ({ label, note, onOpen, children }: TileProps) => (
  <button type="button" onClick={onOpen}>
    <span className="text-faint text-micro">{label}</span>
    <span className="my-2 flex flex-1 flex-wrap items-baseline gap-x-2">{children}</span>
    <span className="text-faint text-micro">{note}</span>
  </button>
)
