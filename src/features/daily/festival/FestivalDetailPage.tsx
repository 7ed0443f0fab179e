import { type ReactNode, useMemo } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { ask } from '@/services/prompts/answers'
import { buildFestivalTipPrompt } from '@/services/prompts/festivalTip'
import { CopyButton } from '@/ui/CopyButton'
import { Chip } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { WaitingLine } from '@/ui/states'
import type { DayEvent } from '@/utils/calendar/dayEvents'
import { buildFestivalGuide, type FestivalGuide } from './festivalGuide'

const DEFAULT_TIP = '今晚早点睡，清淡热食七分饱，饭后走动10分钟。'

type FestivalDetailPageProps = {
  event: DayEvent
  profile: UserProfile
  useAIInterpretation: boolean
  selectedAIModelId: string
  onBack: () => void
}

export function FestivalDetailPage({ event, onBack, ...tipProps }: FestivalDetailPageProps) {
  const guide = useMemo(() => buildFestivalGuide(event), [event])
  const tint = guide.isSolarTerm ? 'jade' : 'cinnabar'
  return (
    <PageFrame title="节日/节气" onBack={onBack}>
      <header className="border-line border-b py-8">
        <Chip tint={tint}>{guide.isSolarTerm ? '节气主题' : '节日主题'}</Chip>
        <h2 className="mt-4 font-display text-display">{guide.name}</h2>
        <p className="mt-3 text-soft">{guide.subtitle}</p>
        {guide.lunarDate && <p className="mt-1 text-faint text-small">农历：{guide.lunarDate}</p>}
        <p className="mt-5">{guide.description}</p>
      </header>
      <HealthTip guide={guide} {...tipProps} />
      <List title="今日宜" items={guide.yi} marker="text-jade" />
      <List title="今日忌" items={guide.ji} marker="text-cinnabar" />
      <List title="养生常识" items={guide.wellnessFacts} />
      <List title="当日调理" items={guide.dailyCare} />
      {guide.sections.map(({ title, items }) => (
        <List key={title} title={title} items={items} />
      ))}
    </PageFrame>
  )
}

type ListProps = { title: string; items: readonly string[]; marker?: string }

const List = ({ title, items, marker = 'text-faint' }: ListProps) => (
  <section className="mt-section">
    <SectionHead title={title}>
      <span className="nums text-faint text-label">{items.length}条</span>
    </SectionHead>
    <ul className="grid gap-2">
      {items.map((item) => (
        <li key={item} className="flex gap-3">
          <span className={marker} aria-hidden>
            ·
          </span>
          {item}
        </li>
      ))}
    </ul>
  </section>
)

type PersonalTipProps = Pick<FestivalDetailPageProps, 'profile' | 'selectedAIModelId'> & { guide: FestivalGuide }

/** Without AI interpretation, the fixed tip also replaces a personal one that has already arrived. */
const HealthTip = ({ useAIInterpretation, ...props }: PersonalTipProps & { useAIInterpretation: boolean }) =>
  useAIInterpretation ? <PersonalTip {...props} /> : <TipBox text={DEFAULT_TIP} />

/** A short AI tip for the user. Not cached: each opening requests a new one. */
function PersonalTip({ guide, profile, selectedAIModelId }: PersonalTipProps) {
  const prompt = buildFestivalTipPrompt(guide, withoutSamplePerson(profile))
  const { answer, arriving, status, showsText } = useAiAnswer({
    id: `event_detail ${selectedAIModelId} ${prompt}`,
    ask: () => ask({ prompt, label: 'AI Festival Tip Error:' }),
    auto: true,
  })
  const isWaiting = status === 'waiting'
  return (
    <TipBox text={answer || arriving || (showsText ? DEFAULT_TIP : '')} busy={isWaiting}>
      {isWaiting && <Chip tint="gold">生成中</Chip>}
      {answer && (
        <>
          <CopyButton text={answer} />
          <Chip tint="gold">专属</Chip>
        </>
      )}
    </TipBox>
  )
}

type TipBoxProps = {
  /** Empty until the first piece of the tip arrives. */
  text: string
  busy?: boolean
  children?: ReactNode
}

const TipBox = ({ text, busy = false, children }: TipBoxProps) => (
  <section className="ai mt-8" aria-busy={busy}>
    <div className="ai-head">
      <h3>过节健康提示</h3>
      {children}
    </div>
    {text ? (
      <p className="ai-text min-h-14">{text}</p>
    ) : (
      <WaitingLine text="正在生成更贴合你的建议…" className="min-h-14" />
    )}
  </section>
)
