import { useEffect, useMemo, useState } from 'react'
import { UnlessUrgent } from '@/blocks/wellness/UnlessUrgent'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { reportBadgeAction } from '@/services/windowEvents'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button } from '@/ui/buttons'
import { Ganzhi } from '@/ui/Ganzhi'
import { useChosenDay } from '@/ui/hooks/useChosenDay'
import { Chip, Figure, Ring } from '@/ui/measures'
import { PageFrame } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Rows } from '@/ui/rows'
import type { Tint } from '@/ui/tint'
import { FIVE_ELEMENT_DAY_INFO } from '@/utils/calendar/dayElementInfo'
import { getDateKey, noonOf, parseDateKey, WEEKDAYS } from '@/utils/days'
import { AuspiciousGuideCard } from './AuspiciousGuideCard'
import { type AlmanacDay, type AlmanacLevel, getAlmanacDay } from './almanac'
import { MonthCalendar } from './MonthCalendar'

const LEVEL_TINTS: Record<AlmanacLevel, Tint> = { 大吉: 'jade', 吉: 'azure', 平: 'ochre', 凶: 'cinnabar' }

type AlmanacPageProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

export function AlmanacPage({ profile, onUpdateProfile, onBack }: AlmanacPageProps) {
  const { today, selected: dateKey, select } = useChosenDay()
  const selected = useMemo(() => noonOf(parseDateKey(dateKey)!), [dateKey])
  const day = useMemo(() => getAlmanacDay(selected), [selected])
  // The month that the user has browsed to, and the day on which that happened: if today is selected, the calendar
  // follows it into a new month at midnight.
  const [browsed, setBrowsed] = useState({ month: selected, on: today })
  const followsToday = dateKey === today && browsed.on !== today
  const shownMonth = followsToday ? selected : browsed.month
  const showMonth = (month: Date) => setBrowsed({ month, on: today })
  // Opening the page and choosing a day both count as using the almanac. The badge for it is granted only once.
  // biome-ignore lint/correctness/useExhaustiveDependencies: reports each selected day, but without its date.
  useEffect(() => void reportBadgeAction('almanac_pick'), [dateKey])

  const jumpTo = (date: Date) => {
    select(getDateKey(date))
    showMonth(date)
  }
  return (
    <PageFrame
      title="黄历择吉"
      subtitle="Lunar Almanac & Wu Xing"
      onBack={onBack}
      actions={
        <Button kind="link" title="回到今天" aria-label="回到今天" onClick={() => jumpTo(new Date())}>
          今
        </Button>
      }
    >
      <DayCard date={selected} day={day} />
      <MonthCalendar
        shownMonth={shownMonth}
        selected={selected}
        onSelect={(date) => {
          select(getDateKey(date))
          // The calendar may have followed today into this month, and stays there.
          showMonth(shownMonth)
        }}
        onShowMonth={showMonth}
        onJump={jumpTo}
      />
      <AfterFirstPaint>
        <Rows as="dl" className="mt-6 border-line border-y">
          <Activities name="宜" items={day.yi} className="text-jade" />
          <Activities name="忌" items={day.ji} className="text-cinnabar" />
        </Rows>
        <Panel as="section" kind="line" className="mt-6">
          <h2 className="text-small text-soft">💡 择吉与五行建议</h2>
          <UnlessUrgent>
            <p className="mt-2 text-small">
              今日由{day.dominantElement}能量主导。{FIVE_ELEMENT_DAY_INFO[day.dominantElement].description}
              建议在吉时优先尝试“{day.yi[0]}”，以此顺应天时。
            </p>
          </UnlessUrgent>
        </Panel>
        <AuspiciousGuideCard selected={selected} day={day} profile={profile} onUpdateProfile={onUpdateProfile} />
      </AfterFirstPaint>
    </PageFrame>
  )
}

type DayCardProps = { date: Date; day: AlmanacDay }

const DayCard = ({ date, day }: DayCardProps) => (
  <section className="flex flex-wrap items-start justify-between gap-4 py-8">
    <div className="flex-[1_0_min(100%,12rem)]">
      <Figure as="p" size="display" className="text-balance">
        {date.getMonth() + 1}月{date.getDate()}日
      </Figure>
      <p className="nums mt-3 text-small text-soft">
        {date.getFullYear()}年 · 星期{WEEKDAYS[date.getDay()]}
      </p>
      <p className="text-small text-soft">{day.lunarDate}</p>
      <p className="mt-4 flex flex-wrap items-baseline gap-x-3 font-display text-title">
        {[
          { pillar: day.ganzhiYear, unit: '年' },
          { pillar: day.ganzhiMonth, unit: '月' },
          { pillar: day.ganzhiDay, unit: '日' },
        ].map(({ pillar, unit }) => (
          <span key={unit}>
            <Ganzhi text={pillar} />
            <small className="ml-0.5 font-sans text-faint text-micro">{unit}</small>
          </span>
        ))}
      </p>
    </div>
    <div className="grid justify-items-center gap-3">
      <AlmanacScoreRing score={day.score} level={day.level} />
      <Chip>五行属{day.dominantElement}</Chip>
    </div>
  </section>
)

const AlmanacScoreRing = ({ score, level }: { score: number; level: AlmanacLevel }) => (
  <Ring percent={score} tint={LEVEL_TINTS[level]}>
    <Figure size="score">{score}</Figure>
    <span className="mt-1 text-label text-soft">今日{level}</span>
  </Ring>
)

const Activities = ({ name, items, className }: { name: string; items: string[]; className: string }) => (
  <div className="flex items-baseline gap-4 py-4">
    <dt className={`font-display font-semibold text-title ${className}`}>{name}</dt>
    <dd className="text-small text-soft">{items.join(' · ')}</dd>
  </div>
)
