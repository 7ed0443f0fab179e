/*
 * Obtains a reading of the birth chart from the AI, or a stored one, and shows it as a wheel
 * followed by sections of text. `ChartStage` receives the request's state with the texts for an
 * empty, waiting or failed chart, and a function that renders a reading. When a reading is
 * requested again, the old one stays visible and `Renewal` reports the progress above it. Within
 * `Reading`, the wheel sets the selected branch and the detail panel shows it.
 */
import { RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { StopButton } from '@/blocks/ai/StopButton'
import type { AiAnswer } from '@/blocks/ai/useAiAnswer'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import {
  generateSevenGovernorsChart,
  type SevenGovernorsReading,
  SevenGovernorsSchema,
} from '@/services/prompts/sevenGovernors'
import { Bullets } from '@/ui/Bullets'
import { IconButton } from '@/ui/buttons'
import { Chip } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { WaitingLine } from '@/ui/states'
import { parseDateKey } from '@/utils/days'
import { ChartStage } from '../ChartStage'
import { stampBirth, useStoredAnswer } from '../useStoredAnswer'
import { WithBirth } from '../WithBirth'
import { normalizeBranches } from './branches'
import { PalaceDetailPanel } from './PalaceDetailPanel'
import { SevenGovernorsWheel } from './SevenGovernorsWheel'
import { ShenshaSection } from './ShenshaSection'

/**
 * Used for the first request and for a repeated one, like `FAILED`.
 */
const WAITING = '正在排盘与推演...'
const FAILED = '数据加载失败，请重试'

type SevenGovernorsScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

export function SevenGovernorsScreen({ profile, onUpdateProfile, onBack }: SevenGovernorsScreenProps) {
  // Without a valid birthday there is nothing to ask about, so the header has no button for a new
  // reading.
  const isBirthdayKnown = parseDateKey(profile.birthday) !== undefined
  // The key contains the date and time of birth, so a change of either leads to another stored
  // reading.
  const chart = useStoredAnswer({
    key: `zhenyu_data_${profile.birthday}_${profile.birthTime}`,
    stamp: stampBirth(profile),
    schema: SevenGovernorsSchema,
    profile,
    ask: () => generateSevenGovernorsChart(profile),
  })
  return (
    <PageFrame
      title="政余命理"
      onBack={onBack}
      actions={isBirthdayKnown && <IconButton icon={RefreshCw} label="重新生成" onClick={chart.ask} />}
      fill
    >
      <WithBirth profile={profile} onUpdateProfile={onUpdateProfile} subject="政余命盘">
        {() => (
          <ChartStage
            chart={chart}
            empty={{
              emblem: '曜',
              heading: '命盘还没有排出',
              text: '七政四余的位置与解读由 AI 按你的生辰推演。',
              ask: '排出命盘',
            }}
            waiting={{ heading: WAITING }}
            failed={{ heading: FAILED, retry: '重新生成' }}
            fills
          >
            {(reading) => (
              <>
                <Renewal chart={chart} />
                <Reading reading={reading} profile={profile} />
              </>
            )}
          </ChartStage>
        )}
      </WithBirth>
    </PageFrame>
  )
}

/** The state of a repeated request; meanwhile the previous reading stays below. */
function Renewal({ chart: { status, failure, stop } }: { chart: AiAnswer<SevenGovernorsReading> }) {
  // Offers to stop the repeated request, while the reading below remains usable.
  if (status === 'waiting') {
    return (
      <div className="flex items-center justify-between pt-3">
        <WaitingLine text={WAITING} />
        <StopButton onStop={stop} />
      </div>
    )
  }
  // In any other state this is `false`, for which React renders nothing.
  return status === 'failed' && <AiFailure failure={failure} fallback={FAILED} className="pt-3" />
}

/**
 * Pairs of a field of `analysis` and its heading, in the order of the page. `as const` lets the
 * compiler check that the fields exist.
 */
const ANALYSIS_PARTS = [
  ['personality', '性格特质'],
  ['career', '事业潜力'],
  ['relationship', '情感姻缘'],
  ['wealth', '财运分析'],
  ['health', '健康建议'],
] as const

/**
 * Holds the selection because the wheel and the panel share it. It is lost when this component
 * unmounts, but not when a new reading arrives as a prop.
 */
function Reading({ reading, profile }: { reading: SevenGovernorsReading; profile: UserProfile }) {
  const { analysis } = reading
  // The AI may write a branch as 酉宫 instead of 酉. The wheel and the panel compare branches
  // exactly, so both must get this chart and not `reading.chart`.
  const chart = normalizeBranches(reading.chart)
  // `undefined` while the panel is closed.
  const [selected, setSelected] = useState<string>()
  return (
    <>
      <div className="pt-5">
        <SevenGovernorsWheel chart={chart} profile={profile} selected={selected} onSelect={setSelected} />
      </div>
      <p className="mt-5 flex flex-wrap justify-center gap-2">
        <Chip tint="gold">命宫：{chart.mingGong}</Chip>
        {chart.bodyMaster && <Chip>身主：{chart.bodyMaster}</Chip>}
      </p>
      <Text title="命造总论" text={analysis.summary} />
      <ShenshaSection names={chart.shensha} />
      {ANALYSIS_PARTS.map(([field, title]) => (
        <Text key={field} title={title} text={analysis[field]} />
      ))}
      {analysis.advice.length > 0 && (
        <section className="mt-section">
          <SectionHead title="改运锦囊" />
          <Bullets lines={analysis.advice} />
        </section>
      )}
      {selected && <PalaceDetailPanel chart={chart} branch={selected} onClose={() => setSelected(undefined)} />}
    </>
  )
}

/** Renders nothing if the AI answer lacks the text. */
const Text = ({ title, text }: { title: string; text: string }) =>
  text && (
    <section className="mt-section">
      <SectionHead title={title} />
      <p className="whitespace-pre-line">{text}</p>
    </section>
  )
