import { useEffect, useMemo, useState, useSyncExternalStore } from 'react'
import { onStoreChange } from '@/platform/keyValueStore'
import { computeFortuneOf } from '@/services/day/fortune'
import { getYiJiHeadline } from '@/services/day/yiJi'
import { energyMetricsService } from '@/services/wellness/energyMetrics'
import { useToday } from '@/ui/hooks/useToday'
import { Bar, Figure, Ring } from '@/ui/measures'
import { Spoken } from '@/ui/Spoken'
import { SimpleBaziCalculator } from '@/utils/calendar/simpleBaziCalculator'
import { noonOf, parseDateKey } from '@/utils/days'
import type { HomeCardProps } from '../homeCard'
import { FiveElementCanvas } from './FiveElementCanvas'
import { SleepingMoon } from './SleepingMoon'
import { useDailyYiJi } from './useDailyYiJi'

const RATINGS = [
  [80, '大吉'],
  [70, '吉'],
  [60, '小吉'],
] as const
const SCORE_DELAY_MS = 300

const rateFortune = (score: number) => RATINGS.find(([from]) => score >= from)?.[1] ?? '平'

type TodayFortuneCardProps = HomeCardProps & { onClick: () => void }

/** The day's pillars, one thing to do and one to avoid, and the user's fortune scores. */
export function TodayFortuneCard({ profile, onClick }: TodayFortuneCardProps) {
  const today = useToday()
  const pillars = useMemo(() => computeTodaysPillars(today), [today])
  const headline = getYiJiHeadline(useDailyYiJi(today, pillars))
  const date = useMemo(() => noonOf(parseDateKey(today)!), [today])
  const fortune = useMemo(() => computeFortuneOf(profile, date), [profile, date])
  const spiritual = useSpiritualEnergy(date)
  const bars = [
    { label: '爱情', value: fortune.loveScore, tint: 'faint' },
    { label: '工作', value: fortune.workScore, tint: 'faint' },
    { label: '事业', value: fortune.careerScore, tint: 'faint' },
    { label: '健康', value: fortune.healthScore, tint: 'jade' },
    { label: '灵性', value: spiritual, tint: 'faint' },
  ] as const
  const shownScore = useDelayedScore(fortune.overallScore)
  // Shorter than the content, whose bars also have values.
  const summary = [
    `今日运势 ${fortune.overallScore}，${rateFortune(fortune.overallScore)}`,
    `宜${headline.yi}，忌${headline.ji}`,
    bars.map(({ label, value }) => `${label} ${value}`).join('，'),
  ].join('。')
  return (
    <button type="button" className="relative block w-full pt-5 pb-7 text-left" onClick={onClick}>
      <Spoken text={summary}>
        <span className="flex items-center justify-between">
          <span className="flex gap-4 text-small text-soft">
            <span>
              <b className="mr-2 font-display font-semibold text-heading text-jade">宜</b>
              {headline.yi}
            </span>
            <span>
              <b className="mr-2 font-display font-semibold text-cinnabar text-heading">忌</b>
              {headline.ji}
            </span>
          </span>
          <SleepingMoon label="今日运势" />
        </span>
        <FiveElementCanvas pillars={pillars.slice(0, 3)} className="mt-2" />
        <span className="mt-7 flex items-center gap-8 large-text:flex-col large-text:gap-5">
          <Ring percent={shownScore}>
            <Figure size="score">{shownScore}</Figure>
            <span className="mt-1 font-display text-gold text-small">{rateFortune(shownScore)}</span>
          </Ring>
          <span className="flex flex-1 flex-col gap-1.5 large-text:w-full">
            {bars.map(({ label, value, tint }) => (
              <span key={label} className="flex items-center gap-3 text-label">
                <span className="text-soft">{label}</span>
                <Bar percent={value} tint={tint} label={label} className="flex-1" />
                <span className="nums min-w-5 text-right">{value}</span>
              </span>
            ))}
          </span>
        </span>
      </Spoken>
    </button>
  )
}

/** The pillars of year, month, day and noon. */
function computeTodaysPillars(today: string) {
  const { year, month, day } = parseDateKey(today)!
  return SimpleBaziCalculator.calculateBazi(year, month, day).pillars
}

/** Depends on stored data, such as last night's sleep, and updates with it. */
const useSpiritualEnergy = (date: Date): number =>
  useSyncExternalStore(onStoreChange, () => energyMetricsService.getEnergyMetrics({ date }).spiritual)

/** Returns 0 at first, so that the ring animates up to the score. */
function useDelayedScore(score: number): number {
  const [shown, setShown] = useState(0)
  useEffect(() => {
    const timer = setTimeout(() => setShown(score), SCORE_DELAY_MS)
    return () => clearTimeout(timer)
  }, [score])
  return shown
}
