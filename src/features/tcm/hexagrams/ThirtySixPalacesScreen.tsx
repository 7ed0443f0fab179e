import { useEffect, useState } from 'react'
import { reportBadgeAction } from '@/services/windowEvents'
import { Tabs } from '@/ui/fields'
import { HexagramFigure } from '@/ui/HexagramFigure'
import { useToday } from '@/ui/hooks/useToday'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { noonOf, parseDateKey } from '@/utils/days'
import { HexagramCalendar } from './HexagramCalendar'
import { PalaceDayTab } from './PalaceDayTab'
import { PalaceSequence } from './PalaceSequence'
import { PracticeGuide } from './PracticeGuide'
import { getCurrentSovereignHexagram, getSovereignLines, type SovereignHexagram } from './sovereignHexagrams'

const TABS = [
  { id: 'today', label: '今日' },
  { id: 'calendar', label: '周历' },
  { id: 'palaces', label: '36宫' },
  { id: 'guide', label: '指南' },
] as const

/** Health advice by the hexagram of the lunar month, with a daily practice to tick off. */
export function ThirtySixPalacesScreen({ onBack }: { onBack: () => void }) {
  const day = noonOf(parseDateKey(useToday())!)
  const current = getCurrentSovereignHexagram(day)
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('today')
  const [isScheduleOpen, setIsScheduleOpen] = useState(true)
  const [selected, setSelected] = useState<SovereignHexagram>()
  useEffect(() => void reportBadgeAction('visit_thirty_six_palaces'), [])
  return (
    <PageFrame
      title="36宫养生"
      subtitle="三十六宫都是春"
      onBack={onBack}
      actions={
        <span className="mr-3 text-faint">
          <HexagramFigure lines={getSovereignLines(current)} size={20} />
        </span>
      }
    >
      <Tabs label="36宫养生" value={tab} tabs={TABS} onChange={setTab} />
      {tab === 'today' && (
        <PalaceDayTab
          day={day}
          current={current}
          isScheduleOpen={isScheduleOpen}
          onToggleSchedule={setIsScheduleOpen}
        />
      )}
      {tab === 'calendar' && <HexagramCalendar current={current} selected={selected} onSelect={setSelected} />}
      {tab === 'palaces' && <PalaceSequence />}
      {tab === 'guide' && <PracticeGuide />}
      <PageFooter lines={['36 Gong Wellness · TCM Rhythm']} />
    </PageFrame>
  )
}
