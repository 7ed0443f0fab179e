import { ChevronRight, Ellipsis, Table2 } from 'lucide-react'
import { useState } from 'react'
import { computeFortuneOf } from '@/services/day/fortune'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { type OpenOverlay, openOverlay } from '@/services/windowEvents'
import { IconButton } from '@/ui/buttons'
import { Tabs } from '@/ui/fields'
import { useToday } from '@/ui/hooks/useToday'
import { Modal } from '@/ui/Modal'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import type { BaziChart } from '@/utils/calendar/baziChart'
import { SimpleBaziCalculator } from '@/utils/calendar/simpleBaziCalculator'
import { noonOf, parseDateKey } from '@/utils/days'
import { WithBirth } from '../WithBirth'
import { BirthPillars } from './BirthPillars'
import { DailyTab } from './DailyTab'
import { getMonthlyLuck } from './monthlyLuck'
import { MonthlyTab, YearlyTab } from './PeriodTabs'

const TABS = [
  { id: 'daily', label: '今日气场', Tab: DailyTab },
  { id: 'monthly', label: '月度格局', Tab: MonthlyTab },
  { id: 'yearly', label: '年度天机', Tab: YearlyTab },
] as const
type ViewMode = (typeof TABS)[number]['id']

type BaziFortuneScreenProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  initialViewMode: 'daily' | 'monthly'
}

export function BaziFortuneScreen({ profile, onUpdateProfile, onBack, initialViewMode }: BaziFortuneScreenProps) {
  const [viewMode, setViewMode] = useState<ViewMode>(initialViewMode)
  const [showsOptions, setShowsOptions] = useState(false)
  return (
    <PageFrame
      title="八字命盘"
      subtitle="Character & Destiny"
      onBack={onBack}
      actions={
        <>
          <IconButton icon={Table2} label="排盘详情" onClick={() => openOverlay('bazi_chart')} />
          <IconButton icon={Ellipsis} label="更多选项" aria-haspopup="dialog" onClick={() => setShowsOptions(true)} />
        </>
      }
    >
      <WithBirth profile={profile} onUpdateProfile={onUpdateProfile} subject="八字运势">
        {(chart) => (
          <Fortune
            key={chart.pillars.join()}
            profile={profile}
            chart={chart}
            viewMode={viewMode}
            onChange={setViewMode}
          />
        )}
      </WithBirth>
      <PageFooter lines={['八字运势基于传统子平命理算法分析，仅供参考。生活中请保持积极心态，顺势而为。']} />
      {showsOptions && <MoreOptions onClose={() => setShowsOptions(false)} />}
    </PageFrame>
  )
}

type FortuneProps = {
  profile: UserProfile
  chart: BaziChart
  viewMode: ViewMode
  onChange: (viewMode: ViewMode) => void
}

function Fortune({ profile, chart, viewMode, onChange }: FortuneProps) {
  const dateKey = useToday()
  // The score is random, and drawn once for each chart, which is the key of this component.
  const [luck] = useState(() => getMonthlyLuck(chart.pillars))
  const { year, month, day } = parseDateKey(dateKey)!
  const { Tab } = TABS.find(({ id }) => id === viewMode)!
  return (
    <>
      <BirthPillars chart={chart} dayMaster={luck.dayMaster} />
      <Tabs label="八字运势" value={viewMode} tabs={TABS} onChange={onChange} />
      <Tab
        profile={profile}
        pillars={chart.pillars}
        luck={luck}
        fortune={computeFortuneOf(profile, noonOf({ year, month, day }))}
        dateKey={dateKey}
        day={SimpleBaziCalculator.calculateBazi(year, month, day)}
      />
    </>
  )
}

const OPTIONS: readonly { title: string; note: string; id: Parameters<OpenOverlay>[0] }[] = [
  { title: '命格深度分析', note: '十神占比 · 喜用神 · 十年大运 · AI建议', id: 'mingge_analysis' },
  { title: '幸运方位查询', note: '周视图 · 出行方位参考 · 锦鲤之城', id: 'lucky_direction_page' },
]

const MoreOptions = ({ onClose }: { onClose: () => void }) => (
  <Modal title="更多选项" onClose={onClose}>
    <Rows>
      {OPTIONS.map(({ title, note, id }) => (
        <Row
          as="button"
          key={id}
          onClick={() => {
            onClose()
            openOverlay(id)
          }}
        >
          <RowText note={note}>{title}</RowText>
          <span className="flex items-center gap-1 text-small text-soft">
            进入
            <ChevronRight size={16} />
          </span>
        </Row>
      ))}
    </Rows>
  </Modal>
)
