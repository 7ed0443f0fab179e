import { TrendingUp } from 'lucide-react'
import { useEffect, useMemo, useState } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import type { DailyFortune } from '@/services/day/fortune'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { NO_READING } from '@/services/prompts/lifeEnergy'
import { type BodyMetrics, bodyMetrics, calcBodyMetricsBmi, getBodySize } from '@/services/wellness/bodyMetrics'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Bullets } from '@/ui/Bullets'
import { Button } from '@/ui/buttons'
import { RadarChart } from '@/ui/charts/RadarChart'
import { Facts } from '@/ui/Facts'
import { ChoiceGroup, Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Bar, Chip, Figure } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { FailedState } from '@/ui/states'
import { PILLAR_NAMES } from '@/utils/calendar/pillars'
import { formatDay, noonOf, parseDateKey } from '@/utils/days'
import { roundTo } from '@/utils/numbers'
import { LifeCurve } from './LifeCurve'
import {
  type AnnualLuck,
  cacheDailyEnergy,
  computeAnnualLuck,
  computeLifeEnergyData,
  type LifeCurvePoint,
} from './lifeEnergy'
import { dailyEnergyTipFor, trendReadingFor } from './readings'

const TABS = [
  { id: 'curve', label: '生命K线' },
  { id: 'radar', label: '趋势雷达' },
] as const

const YEARS_AHEAD = 5
/** With a higher fortune score, the energy counts as rising. */
const RISING_ABOVE = 80

const NOTES = [
  '事业方面需保持定力，不宜盲目跳槽或转型。',
  '人际交往中谨言慎行，避免不必要的口舌之争。',
  '财务管理以稳健为主，注意节省开支。',
  '适合通过学习提升自我，增加未来的竞争力。',
]

type LifeEnergyTrajectoryScreenProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  onOpenWeightTrend: () => void
}

/** Energy by birth chart and luck pillars: a curve of the whole life, the next years one by one, and today. */
export function LifeEnergyTrajectoryScreen({
  profile,
  onUpdateProfile,
  onBack,
  onOpenWeightTrend,
}: LifeEnergyTrajectoryScreenProps) {
  const today = useToday()
  const energy = useMemo(() => readLifeEnergy(profile, today), [profile, today])
  return (
    <PageFrame title="人生能量轨迹" subtitle="能量趋势分析 · 人生节奏感知" onBack={onBack}>
      <SampleDataNotice
        profile={profile}
        onUpdateProfile={onUpdateProfile}
        subject="人生轨迹"
        // The calculation needs a valid birthday, which the user can enter here.
        assumption={'failure' in energy ? '填写你的生日后再看人生轨迹' : undefined}
      />
      {'failure' in energy ? (
        <FailedState heading={energy.failure}>
          <Button small onClick={() => location.reload()}>
            刷新页面重试
          </Button>
        </FailedState>
      ) : (
        <Trajectory profile={profile} today={today} energy={energy} onOpenWeightTrend={onOpenWeightTrend} />
      )}
    </PageFrame>
  )
}

type LifeEnergy = ReturnType<typeof computeLifeEnergyData>

function readLifeEnergy(profile: UserProfile, today: string): LifeEnergy | { failure: string } {
  try {
    return computeLifeEnergyData(profile, noonOf(parseDateKey(today)!))
  } catch (error) {
    console.error('Failed to calculate trends data:', error)
    return { failure: (error as Error).message || '计算能量数据时发生错误' }
  }
}

type TrajectoryProps = { profile: UserProfile; today: string; energy: LifeEnergy; onOpenWeightTrend: () => void }

function Trajectory({ profile, today, energy, onOpenWeightTrend }: TrajectoryProps) {
  const { birth, bazi, curve, dailyEnergy } = energy
  useEffect(() => cacheDailyEnergy(dailyEnergy), [dailyEnergy])
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('curve')
  /** 0 until a year is chosen. At New Year, the new one replaces a chosen year that has passed. */
  const [chosenYear, setChosenYear] = useState(0)
  const hasOwnBirth = !hasSampleBirth(profile)
  const thisYear = Number(today.slice(0, 4))
  const year = Math.max(thisYear, chosenYear)
  const luck = useMemo(
    () => computeAnnualLuck(bazi, profile.gender, birth.year, year),
    [bazi, profile.gender, birth, year],
  )
  return (
    <>
      <Tabs label="人生能量轨迹" value={tab} tabs={TABS} onChange={setTab} />
      <BodyData onOpen={onOpenWeightTrend} />
      {tab === 'curve' ? (
        <>
          <BirthCard profile={profile} birthday={formatDay(birth)} pillars={bazi.pillars} />
          <LifeSection curve={curve} />
        </>
      ) : (
        <YearRadar
          hasOwnBirth={hasOwnBirth}
          thisYear={thisYear}
          luck={luck}
          pillars={bazi.pillars}
          onChoose={setChosenYear}
        />
      )}
      <AfterFirstPaint>
        <DailyEnergy hasOwnBirth={hasOwnBirth} today={today} pillars={bazi.pillars} fortune={dailyEnergy.data} />
        <YearOverview profile={profile} luck={luck} isThisYear={year === thisYear} dayMaster={bazi.details.day.stem} />
        <section className="mt-section">
          <SectionHead title="注意事项" />
          <Bullets lines={NOTES} className="text-small text-soft" />
        </section>
        <Panel as="footer" kind="line" className="mt-section">
          <h2 className="text-small text-soft">命理使用说明</h2>
          <p className="mt-1 text-faint text-label">
            本工具基于传统命理学说推演，展示了人生不同维度的潜力与节奏。命理学云：“命由己造，相由心生”。轨迹仅供参考，行动决定未来。
          </p>
        </Panel>
      </AfterFirstPaint>
    </>
  )
}

function BodyData({ onOpen }: { onOpen: () => void }) {
  const { height, weight, bmi } = readBody(useStored(bodyMetrics))
  return (
    <Panel as="button" className="mt-6" onClick={onOpen}>
      <span className="flex items-center gap-2 text-label text-faint">
        <TrendingUp size={16} className="text-jade" />
        科学观测 · 身体数据
      </span>
      <span className="nums mt-2 block">
        <span className="whitespace-nowrap">身高 {height ?? '--'} cm</span> ·{' '}
        <span className="whitespace-nowrap">体重 {weight ?? '--'} kg</span>
      </span>
      <span className="nums mt-1 block text-label text-soft">BMI {bmi || '--'}，点击查看体重/BMI变化曲线详情</span>
    </Panel>
  )
}

function readBody(metrics: BodyMetrics) {
  const { heightCm, weightKg } = getBodySize(metrics)
  const height = heightCm && Math.round(heightCm)
  const weight = weightKg && roundTo(weightKg, 1)
  return { height, weight, bmi: calcBodyMetricsBmi(weight, height) }
}

type BirthCardProps = { profile: UserProfile; birthday: string; pillars: readonly string[] }

function BirthCard({ profile: { lunarDate, shichen, birthTime }, birthday, pillars }: BirthCardProps) {
  const [year, month, day] = birthday.split('-')
  return (
    <section className="mt-8">
      <SectionHead title="生辰八字" />
      <p className="nums">
        {year}年 {month}月 {day}日
      </p>
      <p className="mt-1 text-small text-soft">{lunarDate}</p>
      <p className="nums text-small text-soft">
        时辰：{birthTime ? `${shichen} (${birthTime})` : '还没有填写，暂按中午 12 点推算'}
      </p>
      <Facts
        className="mt-5 border-line border-y py-5"
        size="title"
        facts={PILLAR_NAMES.map((name, index) => ({ name, value: pillars[index], tint: 'gold' }))}
      />
    </section>
  )
}

const LifeSection = ({ curve }: { curve: readonly LifeCurvePoint[] }) => (
  <section className="mt-section">
    <SectionHead title="10-100岁综合能量指数" />
    <LifeCurve points={curve} />
  </section>
)

type YearRadarProps = {
  hasOwnBirth: boolean
  thisYear: number
  luck: AnnualLuck
  pillars: readonly string[]
  onChoose: (year: number) => void
}

function YearRadar({ hasOwnBirth, thisYear, luck, pillars, onChoose }: YearRadarProps) {
  const reading = useAiAnswer({ ...trendReadingFor(pillars, luck), auto: hasOwnBirth })
  const years = Array.from({ length: YEARS_AHEAD + 1 }, (_, index) => String(thisYear + index))
  return (
    <section className="mt-8">
      <ChoiceGroup
        label="年份"
        value={String(luck.year)}
        options={years.map((year) => ({ value: year, label: year }))}
        onChange={(year) => onChoose(Number(year))}
        className="nums grid-cols-3"
      />
      <div className="mx-auto mt-6 max-w-60">
        <RadarChart label={`${luck.year}年的五个方面`} axes={luck.radarData} />
      </div>
      <Score name="综合能量" score={luck.overallScore} />
      <dl className="mt-6 grid gap-3">
        {luck.radarData.map(({ label, value }) => (
          <div key={label} className="flex items-center gap-3 text-small">
            <dt className="text-soft">{label}</dt>
            <dd className="nums flex flex-1 items-center gap-3">
              <Bar percent={value} tint="faint" label={label} className="flex-1" />
              {Math.round(value)}
            </dd>
          </div>
        ))}
      </dl>
      <div className="mt-8">
        <AiPanel title="AI 运势解析" reading={reading} local={NO_READING} waiting="正在分析流年运势..." />
      </div>
    </section>
  )
}

const Score = ({ name, score, unit }: { name: string; score: number; unit?: string }) => (
  <>
    <p className="mt-6 flex items-baseline justify-between">
      <span className="text-small text-soft">{name}</span>
      <span>
        <Figure size="figure">{score}</Figure>
        {unit && <span className="ml-1 text-faint text-label">{unit}</span>}
      </span>
    </p>
    <Bar percent={score} tint="gold" label={name} className="mt-2" />
  </>
)

type DailyEnergyProps = { hasOwnBirth: boolean; today: string; pillars: readonly string[]; fortune: DailyFortune }

function DailyEnergy({ hasOwnBirth, today, pillars, fortune }: DailyEnergyProps) {
  const { answer, ...progress } = useAiAnswer({ ...dailyEnergyTipFor(today, pillars, fortune), auto: hasOwnBirth })
  const date = noonOf(parseDateKey(today)!).toLocaleDateString()
  const isRising = fortune.overallScore > RISING_ABOVE
  const advice = (name: 'suggestions' | 'attentions') => (answer?.[name]?.length ? answer[name] : fortune[name])
  return (
    <section className="mt-section">
      <AiPanel
        title="今日能量提示"
        subtitle={date}
        reading={{ ...progress, answer: answer?.tip }}
        local={fortune.description}
        waiting="正在获取 AI 能量提示..."
      >
        <div className="mt-5 grid grid-cols-2 gap-5 large-text:grid-cols-1">
          <AdviceList title="建议" className="text-jade" items={advice('suggestions')} />
          <AdviceList title="注意" className="text-cinnabar" items={advice('attentions')} />
        </div>
      </AiPanel>
      <h3 className="mt-8 text-small text-soft">能量趋势解读</h3>
      <p className="mt-2">
        当前处于能量{isRising ? '上升' : '平稳'}期，总体能量指数为 {fortune.overallScore}
        。根据八字能量轨迹分析，建议您在今日保持稳健节奏，避免急躁。
      </p>
      <p className="mt-3 flex items-center justify-between text-small text-soft">
        当前趋势
        <Chip tint={isRising ? 'jade' : undefined}>{isRising ? '上升中' : '平稳中'}</Chip>
      </p>
    </section>
  )
}

type AdviceListProps = { title: string; className: string; items: readonly { label: string }[] }

const AdviceList = ({ title, className, items }: AdviceListProps) => (
  <div>
    <h4 className={`text-label ${className}`}>{title}</h4>
    <ul className="text-small text-soft">
      {items.slice(0, 2).map(({ label }) => (
        <li key={label} className="mt-1">
          {label.split('，')[0]}
        </li>
      ))}
    </ul>
  </div>
)

type YearOverviewProps = { profile: UserProfile; luck: AnnualLuck; isThisYear: boolean; dayMaster: string }

/** The zodiac animal is that of the user, not of the year. */
function YearOverview({ profile: { chineseZodiac }, luck, isThisYear, dayMaster }: YearOverviewProps) {
  const { year, pillar, daYunPillar, overallScore } = luck
  return (
    <section className="mt-section">
      <SectionHead title={`${year}年流年大运`}>
        <Chip tint="gold">
          {pillar} · 属{chineseZodiac}
        </Chip>
      </SectionHead>
      <Score name="整体运势" score={overallScore} unit="分" />
      <p className="mt-5 text-small text-soft">
        {isThisYear ? `今年是${pillar}年，当前大运在` : `${year}年是${pillar}年，大运在`}
        {daYunPillar}。运势总体评分{overallScore}，建议把握核心机遇，在自己擅长的领域发力。
      </p>
      <Facts
        className="mt-5 border-line border-y py-5"
        size="title"
        facts={[
          { name: '日主', value: dayMaster },
          { name: isThisYear ? '当前大运' : '大运', value: daYunPillar },
          { name: '流年干支', value: pillar },
          { name: '生肖', value: chineseZodiac },
        ]}
      />
    </section>
  )
}
