import { Compass } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import type { LuckyDirectionReading } from '@/services/prompts/luckyDirection'
import { IconButton } from '@/ui/buttons'
import { DayCell } from '@/ui/DayCell'
import { useToday } from '@/ui/hooks/useToday'
import { Chip, Chips, Figure } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Rows } from '@/ui/rows'
import { parseDateKey, WEEKDAYS } from '@/utils/days'
import { ChartStage } from '../ChartStage'
import { DirectionDial } from '../DirectionDial'
import { WithBirth } from '../WithBirth'
import { listWeek, useLuckyDirection } from './directionReading'
import { hasPlaces } from './luckyPlaces'

type LuckyDirectionScreenProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  onOpenFengShui: () => void
}

export const LuckyDirectionScreen = ({
  profile,
  onUpdateProfile,
  onBack,
  onOpenFengShui,
}: LuckyDirectionScreenProps) => (
  <PageFrame
    title="幸运方位"
    subtitle="Lucky Direction"
    onBack={onBack}
    actions={<IconButton icon={Compass} label="风水罗盘" onClick={onOpenFengShui} />}
  >
    <WithBirth profile={profile} onUpdateProfile={onUpdateProfile} subject="幸运方位">
      {({ pillars }) => <LuckyDirectionContent profile={profile} pillars={pillars} />}
    </WithBirth>
  </PageFrame>
)

const DIRECTION_BEARINGS: Readonly<Record<string, number>> = {
  正北: 0,
  东北: 45,
  正东: 90,
  东南: 135,
  正南: 180,
  西南: 225,
  正西: 270,
  西北: 315,
}

/** Shows today again once the week of the chosen day is over. */
function LuckyDirectionContent({ profile, pillars }: { profile: UserProfile; pillars: readonly string[] }) {
  const today = useToday()
  const week = listWeek(today)
  const [chosen, setChosen] = useState<string>()
  const dateKey = chosen && week.includes(chosen) ? chosen : today
  const reading = useLuckyDirection({ profile, pillars, dateKey })
  const direction = reading.answer?.direction
  return (
    <>
      <p className="nums flex flex-wrap items-center justify-between gap-3 pt-4 text-small text-soft">
        {dateKey.slice(0, 4)} Year
        <Chip>
          {profile.birthday} {profile.birthTime || '12:00'}
        </Chip>
      </p>
      <div className="mt-4 grid grid-cols-7 gap-y-3 large-text:grid-cols-4">
        {week.map((date, index) => {
          const { month, day } = parseDateKey(date)!
          return (
            <DayCell
              key={date}
              name={WEEKDAYS[index]}
              day={day}
              mark={<span className="text-faint text-micro">{month}月</span>}
              isToday={date === today}
              isChosen={date === dateKey}
              onClick={() => setChosen(date)}
            />
          )
        })}
      </div>
      <div className="mt-8">
        <DirectionDial
          label={direction ? `指向${direction}` : '方位盘'}
          bearing={DIRECTION_BEARINGS[direction ?? ''] ?? 0}
          names={['N', 'E', 'S', 'W']}
        />
      </div>
      <ChartStage
        chart={reading}
        empty={{
          emblem: '方',
          heading: '暂无方位数据',
          text: '这一天的幸运方位由 AI 按你的四柱与当日干支推演。',
          ask: '推演方位',
        }}
        waiting={{ heading: '正在推演方位天机...' }}
        failed={{ heading: '暂无方位数据', retry: '重新推演' }}
      >
        {(answer) => <Direction reading={answer} />}
      </ChartStage>
    </>
  )
}

function Direction({ reading }: { reading: LuckyDirectionReading }) {
  const { direction, reason, city, elements, quote, bestPlace, luckyPlaces = [] } = reading
  return (
    <>
      <section className="mt-6 text-center">
        <p className="text-small text-soft">建议往：</p>
        <Figure as="p" size="display" className="mt-2 text-gold">
          {direction}
        </Figure>
        <p className="mx-auto mt-4 max-w-[22em] text-balance">“{reason}”</p>
      </section>
      <section className="mt-section">
        <SectionHead title="方位参考" />
        <Rows as="dl">
          <Tagged tag="小范围">以家门、小区大门为中心</Tagged>
          <Tagged tag="大范围">以城市中心为参考</Tagged>
        </Rows>
      </section>
      <section className="mt-section">
        <SectionHead title="当日推荐城市" />
        <Rows as="dl">
          <Tagged tag="锦鲤之城">
            <b className="font-semibold">{city}</b>
          </Tagged>
          {elements.length > 0 && (
            <Tagged tag="推荐要素">
              <Chips words={[...new Set(elements)]} wraps />
            </Tagged>
          )}
        </Rows>
        {quote && <p className="mt-3 text-balance text-soft">“{quote}”</p>}
      </section>
      {hasPlaces(reading) && (
        <section className="mt-section">
          <SectionHead title="幸运地点" />
          {bestPlace && (
            <dl>
              <Tagged tag="首选">
                <b className="font-semibold">{bestPlace}</b>
              </Tagged>
            </dl>
          )}
          <Chips words={[...new Set(luckyPlaces)]} wraps />
          <p className="mt-4 text-faint text-label">建议选“场景”，不要追求精确地址。</p>
        </section>
      )}
    </>
  )
}

const Tagged = ({ tag, children }: { tag: string; children: ReactNode }) => (
  <div className="flex flex-wrap items-baseline gap-x-4 gap-y-1 py-3">
    <dt className="min-w-[4.5em] text-label text-soft">{tag}</dt>
    <dd className="flex-[1_1_8em]">{children}</dd>
  </div>
)
