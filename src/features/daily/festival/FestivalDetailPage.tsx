import { useMemo } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { getMbti } from '@/services/profile/mbti'
import { type KnownPerson, withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { ask } from '@/services/prompts/answers'
import { describeNickname } from '@/services/prompts/wording'
import { getConstitutionName } from '@/services/wellness/constitutions'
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
        {event.lunarDate && <p className="mt-1 text-faint text-small">农历：{event.lunarDate}</p>}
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

type HealthTipProps = Pick<FestivalDetailPageProps, 'profile' | 'useAIInterpretation' | 'selectedAIModelId'> & {
  guide: FestivalGuide
}

/** A short AI tip for the user. It isn't cached: the page asks again each time it opens. */
function HealthTip({ guide, profile, useAIInterpretation, selectedAIModelId }: HealthTipProps) {
  const prompt = buildTipPrompt(guide, withoutSamplePerson(profile))
  const { answer, arriving, status, showsText } = useAiAnswer({
    id: `event_detail ${selectedAIModelId} ${prompt}`,
    ask: () => ask({ prompt, label: 'AI Festival Tip Error:' }),
    auto: true,
  })
  const busy = status === 'waiting'
  const aiTip = answer || arriving
  const isWaitingForText = busy && !aiTip && !showsText
  // Once AI interpretation is switched off, a tip that has already arrived is hidden, too.
  const shownTip = (useAIInterpretation && aiTip) || DEFAULT_TIP
  return (
    <section className="ai mt-8" aria-busy={busy}>
      <div className="ai-head">
        <h3>过节健康提示</h3>
        {useAIInterpretation && answer && !busy && <CopyButton text={answer} />}
        {useAIInterpretation && (busy || answer) && <Chip tint="gold">{busy ? '生成中' : '专属'}</Chip>}
      </div>
      {isWaitingForText ? (
        <WaitingLine text="正在生成更贴合你的建议…" className="min-h-14" />
      ) : (
        <p className="ai-text min-h-14">{shownTip}</p>
      )}
    </section>
  )
}

const MAX_POINTS = 6
const MAX_POINTS_PER_SECTION = 2

function buildTipPrompt(guide: FestivalGuide, person: KnownPerson): string {
  const points = guide.sections.flatMap(({ title, items }) =>
    items.slice(0, MAX_POINTS_PER_SECTION).map((item) => `${title}：${item}`),
  )
  const mbti = getMbti(person) || '未知'
  return `你是一位专业而温和的中文健康顾问。
节日/节气：${guide.isSolarTerm ? '节气' : '节日'}「${guide.name}」
主题：${guide.subtitle}
背景要点：
${points.slice(0, MAX_POINTS).join('\n')}
用户画像：昵称${describeNickname(person.nickname)}，体质${getConstitutionName(person.bodyType) || '未知'}，MBTI${mbti}。

请写一条“过节健康提示”：
1. 朴实、马上能做到，不用“胆经当令”一类术语。
2. 一到两句话，不超过 50 个汉字。
3. 只输出纯文本，不换行，不列点，不用表情符号。`
}
