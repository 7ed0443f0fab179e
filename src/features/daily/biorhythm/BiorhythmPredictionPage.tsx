import { useMemo, useState } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { UnlessUrgent } from '@/blocks/wellness/UnlessUrgent'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { ADVICE_TEXTS, generateBiorhythmAdvice } from '@/services/prompts/biorhythm'
import { useToday } from '@/ui/hooks/useToday'
import { Figure } from '@/ui/measures'
import { PageFooter, PageFrame, SectionHead } from '@/ui/PageFrame'
import { Rows } from '@/ui/rows'
import { BIORHYTHM_CYCLES } from '@/utils/calendar/biorhythm'
import { getDateKey, noonOf, parseDateKey } from '@/utils/days'
import { formatSigned } from '@/utils/numbers'
import { resolveBirthDate } from './birthDate'
import { CycleChart } from './CycleChart'
import { CycleLegend } from './CycleLegend'
import { RhythmRadar } from './RhythmRadar'
import { cachedAdvice } from './readings'
import { describeKeyWindow, describeLowMood, listRhythmDays, listValues, type RhythmDay } from './rhythms'

const DAYS = 30
/** Indices of the days whose dates stand below the chart: weekly, and the last one. */
const TICKS = [0, 7, 14, 21, 29]

type BiorhythmPredictionPageProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

/** The next 30 days. Tapping or dragging on the line chart selects the day of the radar chart. */
export function BiorhythmPredictionPage({ profile, onUpdateProfile, onBack }: BiorhythmPredictionPageProps) {
  const dateKey = useToday()
  const [chosen, setChosen] = useState('')
  const birth = resolveBirthDate(profile.birthday)
  const days = useMemo(() => listRhythmDays(birth, noonOf(parseDateKey(dateKey)!), DAYS), [birth, dateKey])
  // Falls back to today if no day is chosen, or the chosen one has passed.
  const selected = Math.max(
    0,
    days.findIndex(({ date }) => getDateKey(date) === chosen),
  )
  const day = days[selected]!
  const values = listValues(day)
  const entries = BIORHYTHM_CYCLES.map(({ label, color }, cycle) => ({
    label,
    color,
    value: Math.round(values[cycle]!),
  }))
  const { date } = day
  return (
    <PageFrame title="30日节律预判" subtitle="30-Day Cycles Prediction" onBack={onBack}>
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="节律预判" />
      <section className="pt-8">
        <SectionHead title="三十日宏观趋势">
          <CycleLegend />
        </SectionHead>
        <CycleChart
          label="三个周期在未来三十天的走势"
          curves={[days.map(({ p }) => p), days.map(({ e }) => e), days.map(({ i }) => i)]}
          marked={selected}
          ticks={TICKS.map((index) => ({ index, label: days[index]!.dateStr }))}
          onPick={(index) => setChosen(getDateKey(days[index]!.date))}
        />
        <p className="text-right text-label text-faint">滑动查看详情</p>
      </section>
      <section className="mt-section">
        <SectionHead
          title={selected === 0 ? '今日' : `预测：${date.getFullYear()}年${date.getMonth() + 1}月${date.getDate()}日`}
        />
        <RhythmRadar entries={entries} />
        <div className="grid grid-cols-3 text-center">
          {entries.map(({ label, value, color }) => (
            <p key={label}>
              <Figure size="title" className="block" style={{ color }}>
                {formatSigned(value)}
              </Figure>
              <span className="text-label text-soft">{label}</span>
            </p>
          ))}
        </div>
      </section>
      <div className="mt-section">
        <UnlessUrgent>
          <Advice birth={birth} isOwnBirth={!hasSampleBirth(profile)} dateKey={dateKey} days={days} />
        </UnlessUrgent>
      </div>
      <PageFooter lines={['AI Biorhythm Prediction Engine v2.0', 'Precision synchronized with biological rhythms']} />
    </PageFrame>
  )
}

type AdviceProps = { birth: string; isOwnBirth: boolean; dateKey: string; days: readonly RhythmDay[] }

function Advice({ birth, isOwnBirth, dateKey, days }: AdviceProps) {
  const reading = useAiAnswer({
    id: `biorhythm_prediction ${dateKey} ${birth}`,
    ask: () => generateBiorhythmAdvice(days.map(listValues)),
    ...cachedAdvice({ dateKey, birthDate: birth }),
    auto: isOwnBirth,
  })
  return (
    <>
      <AiPanel
        title="AI 周期智慧导航"
        subtitle="Personalized Lifecycle Suggestions"
        reading={reading}
        local={ADVICE_TEXTS.empty}
        copiesLocal
        waiting="正在解析未来三十日的星命能量场..."
      />
      <Rows as="dl" className="mt-6 border-line border-y text-small">
        <div className="py-4">
          <dt className="text-jade">关键窗口</dt>
          <dd className="mt-1 text-soft">{describeKeyWindow(days)}</dd>
        </div>
        <div className="py-4">
          <dt className="text-ochre">健康提醒</dt>
          <dd className="mt-1 text-soft">{describeLowMood(days)}</dd>
        </div>
      </Rows>
    </>
  )
}
