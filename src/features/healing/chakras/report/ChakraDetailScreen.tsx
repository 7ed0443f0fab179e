import { ClipboardList } from 'lucide-react'
import { useMemo, useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { getChakraOverallLabel, resolveChakraScores } from '@/services/wellness/chakras'
import { energyMetricsService } from '@/services/wellness/energyMetrics'
import { getMorningMeasurements } from '@/services/wellness/measurements'
import type { MoodType } from '@/services/wellness/moodDiary'
import { IconButton } from '@/ui/buttons'
import { Tabs } from '@/ui/fields'
import { useToday } from '@/ui/hooks/useToday'
import { PageFrame } from '@/ui/PageFrame'
import { noonOf, parseDateKey } from '@/utils/days'
import { getShownOverallScore } from '../chakraOverview'
import { ChakraBalanceGuideTab } from './ChakraBalanceGuideTab'
import { ChakraStatusTab } from './ChakraStatusTab'
import { computeFrequencyBands, type DayFacts, findEnergyLeaks } from './dayEnergy'

type ChakraDetailScreenProps = { profile: UserProfile; onBack: () => void; onOpenTest: () => void }

const TABS = [
  { id: 'status', label: '我的状态' },
  { id: 'guide', label: '能量指南' },
] as const

function readDay(dateKey: string): DayFacts & { totalIndex: number } {
  const date = noonOf(parseDateKey(dateKey)!)
  const { mood, stats, energy } = energyMetricsService.getDashboardSummaryData({ date })
  return {
    // Saved as any text; an unknown type changes nothing.
    moodType: mood?.moodType as MoodType | undefined,
    sleepHours: stats.sleepHours,
    // In the morning, the last complete step count is that of the day before.
    stepsYesterday: getMorningMeasurements(date).steps,
    stepsToday: stats.steps,
    energy,
    totalIndex: energy.totalIndex,
  }
}

/** The chakra scores with today's energy, and a guide to each chakra. */
export function ChakraDetailScreen({ profile, onBack, onOpenTest }: ChakraDetailScreenProps) {
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('status')
  const today = useToday()
  // Memoised, so that the values don't change between the tabs.
  // biome-ignore lint/correctness/useExhaustiveDependencies: needs `profile`, as `readDay` reads it from its store.
  const day = useMemo(() => readDay(today), [today, profile])
  const overall = getShownOverallScore(profile)
  return (
    <PageFrame
      title="脉轮详情"
      onBack={onBack}
      fill
      actions={<IconButton icon={ClipboardList} label="详细测评" title="详细测评" onClick={onOpenTest} />}
    >
      <div className="mt-3">
        <Tabs label="脉轮详情" value={tab} tabs={TABS} onChange={setTab} />
      </div>
      {tab === 'guide' ? (
        <ChakraBalanceGuideTab />
      ) : (
        <ChakraStatusTab
          profile={profile}
          chakraScores={resolveChakraScores(profile)}
          overall={overall}
          overallLabel={getChakraOverallLabel(overall)}
          totalIndex={day.totalIndex}
          frequencyBands={computeFrequencyBands(day)}
          energyLeaks={findEnergyLeaks(day)}
        />
      )}
    </PageFrame>
  )
}
