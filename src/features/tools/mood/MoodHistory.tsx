import { X } from 'lucide-react'
import { type CSSProperties, useRef, useState } from 'react'
import { OnDemandAiPanel } from '@/blocks/ai/OnDemandAiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { generateMonthlyMoodSummary } from '@/services/prompts/mood'
import {
  countMonthlyMoods,
  MOOD_TYPES,
  type MoodEntry,
  type MoodMonthlyStats,
  type MoodType,
  moodDiaryService,
} from '@/services/wellness/moodDiary'
import { scrollSmoothlyTo } from '@/ui/bringIntoView'
import { Button, IconButton } from '@/ui/buttons'
import { DayCell } from '@/ui/DayCell'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Bar } from '@/ui/measures'
import { announce } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { WEEKDAYS } from '@/utils/days'
import { MonthBar, useShownMonth } from '../MonthBar'
import { getMonthKey, parseMonthKey } from '../months'
import { isMood } from './moodForm'
import { buildMoodCalendar } from './moodMonth'

/** Gives the page time to render before it scrolls. */
const SCROLL_DELAY_MS = 80

const NO_DESCRIPTION = '这一天没有留下文字记录...'

/** AI summaries by month key, in memory until the screen closes. */
type Summaries = Map<string, string>

type MoodHistoryProps = { scrollsToStats: boolean; onRecord: () => void }

export function MoodHistory({ scrollsToStats, onRecord }: MoodHistoryProps) {
  const entries = useStored(moodDiaryService.entries)
  const today = useToday()
  const { shown, step } = useShownMonth()
  const [selected, setSelected] = useState<string>()
  const [summaries] = useState<Summaries>(() => new Map())
  const stats = countMonthlyMoods(entries, shown)
  const entry = entries.find(({ date }) => date === selected && getMonthKey(date) === shown)
  const select = (dateKey: string) => {
    setSelected(dateKey)
    announce(entries.find(({ date }) => date === dateKey)?.description || NO_DESCRIPTION)
  }
  const statsSection = useRef<HTMLElement>(null)
  useOnChange(scrollsToStats, () => {
    if (scrollsToStats) setTimeout(() => scrollSmoothlyTo(statsSection.current), SCROLL_DELAY_MS)
  })
  return (
    <>
      <section className="pt-4">
        <MonthBar monthKey={shown} onStep={step} />
        <MoodCalendar monthKey={shown} entries={entries} selected={selected} onSelect={select} />
        {entry && isMood(entry.moodType) && (
          <EntryCard
            entry={entry}
            mood={entry.moodType}
            isPast={entry.date < today}
            onClose={() => setSelected(undefined)}
          />
        )}
      </section>
      <section ref={statsSection} className="mt-section scroll-mt-20">
        <SectionHead title="月度心情统计" />
        {stats.totalDays === 0 ? (
          <>
            <p className="text-small text-soft">本月还没有心情记录</p>
            <Button kind="link" onClick={onRecord}>
              去记录今天的心情 →
            </Button>
          </>
        ) : (
          <>
            <MoodCounts stats={stats} />
            <MonthSummary key={shown} monthKey={shown} stats={stats} summaries={summaries} />
          </>
        )}
      </section>
    </>
  )
}

type MoodCalendarProps = {
  monthKey: string
  entries: readonly MoodEntry[]
  selected: string | undefined
  onSelect: (dateKey: string) => void
}

function MoodCalendar({ monthKey, entries, selected, onSelect }: MoodCalendarProps) {
  const today = useToday()
  return (
    <div className="mt-2 grid grid-cols-7 gap-y-2.5 text-center">
      {[...WEEKDAYS].map((weekday) => (
        <span key={weekday} className="py-2 text-faint text-label" aria-hidden>
          {weekday}
        </span>
      ))}
      {buildMoodCalendar(monthKey, entries).map(({ dateKey, day, mood }, index) => {
        if (!dateKey) return <span key={index} />
        return (
          <DayCell
            key={dateKey}
            day={day}
            isToday={dateKey === today}
            isChosen={dateKey === selected}
            // Without a mood, a space keeps the height.
            mark={<span>{mood ? MOOD_TYPES[mood].icon : '\u00a0'}</span>}
            aria-label={mood && `${day}日，${MOOD_TYPES[mood].label}`}
            className={mood ? '' : 'text-faint'}
            disabled={!mood}
            aria-hidden={!mood}
            onClick={() => onSelect(dateKey)}
          />
        )
      })}
    </div>
  )
}

type EntryCardProps = { entry: MoodEntry; mood: MoodType; isPast: boolean; onClose: () => void }

const EntryCard = ({ entry, mood, isPast, onClose }: EntryCardProps) => (
  <Panel className="mt-4">
    <div className="flex items-center gap-3">
      <span className="text-2xl leading-tight">{MOOD_TYPES[mood].icon}</span>
      <p className="min-w-0 flex-1">
        <span className="block" style={{ color: MOOD_TYPES[mood].color }}>
          {MOOD_TYPES[mood].label}
        </span>
        <span className="nums block text-faint text-label">{entry.date}</span>
      </p>
      <IconButton icon={X} label="关闭" className="at-edge" onClick={onClose} />
    </div>
    <p className="mt-3 whitespace-pre-line break-words">{entry.description || NO_DESCRIPTION}</p>
    {isPast && <p className="mt-3 text-faint text-label">历史记录不可修改，以保持真实的自我轨迹</p>}
  </Panel>
)

const MoodCounts = ({ stats: { moodCounts, totalDays } }: { stats: MoodMonthlyStats }) => (
  <ul className="grid gap-4">
    {(Object.keys(MOOD_TYPES) as MoodType[])
      .filter((mood) => moodCounts[mood] > 0)
      .sort((a, b) => moodCounts[b] - moodCounts[a])
      .map((mood) => {
        const { icon, label, color } = MOOD_TYPES[mood]
        return (
          <li key={mood} style={{ '--tint': color } as CSSProperties}>
            <p className="flex justify-between gap-3">
              <span>
                {icon} {label}
              </span>
              <span className="nums text-small text-soft">{moodCounts[mood]}天</span>
            </p>
            <Bar percent={(moodCounts[mood] / totalDays) * 100} className="mt-2" />
          </li>
        )
      })}
  </ul>
)

type MonthSummaryProps = { monthKey: string; stats: MoodMonthlyStats; summaries: Summaries }

function MonthSummary({ monthKey, stats, summaries }: MonthSummaryProps) {
  const { year, month } = parseMonthKey(monthKey)
  /** Part of the question's id, or a cleared summary would stay visible. */
  const [clearCount, setClearCount] = useState(0)
  const reading = useAiAnswer({
    id: `mood_summary_${monthKey}_${clearCount}`,
    ask: () => generateMonthlyMoodSummary(year, month, stats),
    read: () => summaries.get(monthKey),
    keep: (summary) => summaries.set(monthKey, summary),
  })
  const clear = () => {
    summaries.delete(monthKey)
    setClearCount(clearCount + 1)
  }
  return (
    <div className="mt-8">
      <OnDemandAiPanel
        reading={reading}
        title="AI 心灵指引"
        askLabel="生成 AI 月度心情总结"
        waiting="AI 正在深度分析中..."
      >
        <Button kind="link" onClick={clear}>
          清除总结
        </Button>
      </OnDemandAiPanel>
    </div>
  )
}
