import { RefreshCw, Settings } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { string } from 'valibot'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { cachedAnswer } from '@/services/cachedValue'
import { isApiKeyError } from '@/services/failures'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { generateDashboardHealthSummary } from '@/services/prompts/health'
import { bodyMetrics, calcBodyMetricsBmi, getBloodType, getBodyAge, getBodySize } from '@/services/wellness/bodyMetrics'
import { getConstitutionName } from '@/services/wellness/constitutions'
import { type EnergyMetrics, energyMetricsService } from '@/services/wellness/energyMetrics'
import {
  PERMISSION_DENIED,
  PedometerService,
  strideLengthMeters,
  walkingCaloriesKcal,
} from '@/services/wellness/pedometer'
import { usePedometer } from '@/services/wellness/usePedometer'
import type { OpenOverlay } from '@/services/windowEvents'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button, IconButton } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Bar, Chip, Chips, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Spoken } from '@/ui/Spoken'
import { ErrorLine } from '@/ui/states'
import { type Tint, tintStyle } from '@/ui/tint'
import { MINUTE_MS, noonOf, parseDateKey } from '@/utils/days'
import { BodyMetricsDialog } from '../body/BodyMetricsDialog'
import { ENERGIES, EnergyRing } from './EnergyRing'
import { HeartRateSparkline } from './HeartRateSparkline'
import { InsightText } from './InsightText'
import { SleepSettingsDialog } from './SleepSettingsDialog'
import { type EnergyDay, useEnergyDay } from './useEnergyDay'
import { buildWidgetPayload, syncWidgetData } from './widget'

type EnergyDashboardProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  isBodyMetricsModalOpen: boolean
  onBodyMetricsModalOpenChange: (open: boolean) => void
  onOpenOverlay: OpenOverlay
}

/** Overview of the day. Also updates the widget on the phone's home screen. */
export function EnergyDashboard({
  profile,
  onUpdateProfile,
  isBodyMetricsModalOpen,
  onBodyMetricsModalOpenChange,
  onOpenOverlay,
}: EnergyDashboardProps) {
  const today = useToday()
  const day = useEnergyDay(profile)
  const { energy, urgentAdvice } = day
  const energyField = <EnergyField energy={energy} modes={day.modes} />
  useEffect(() => {
    const date = noonOf(parseDateKey(today)!)
    syncWidgetData(buildWidgetPayload(energy, date))
  }, [energy, today])

  /** Leaves the profile as it is if the blood type was cleared. */
  const copyBloodTypeToProfile = () => {
    // Only the type in the body metrics, without that of the profile as a fallback.
    const bloodType = getBloodType(bodyMetrics.read(), {})
    onUpdateProfile((current) => (bloodType && bloodType !== current.bloodType ? { ...current, bloodType } : current))
  }
  return (
    <>
      {/* Urgent advice is part of the insight, which then comes first. */}
      {!urgentAdvice && energyField}
      <Insight today={today} day={day} />
      {urgentAdvice && <div className="mt-6">{energyField}</div>}
      {!urgentAdvice && <Guidance />}
      <AfterFirstPaint>
        <Section
          title="灵性能量指数"
          action={
            <Button kind="link" onClick={() => onOpenOverlay('energy_boost', { energyIndex: energy.totalIndex })}>
              进入能量加油站
            </Button>
          }
        >
          <Energies energy={energy} />
        </Section>
        <Section
          title="生理档案"
          action={
            <Button kind="link" onClick={() => onBodyMetricsModalOpenChange(true)}>
              编辑
            </Button>
          }
        >
          <Body profile={profile} />
        </Section>
        <div className="mt-section grid grid-cols-2 gap-3 large-text:grid-cols-1">
          <Sleep day={day} />
          <Steps />
        </div>
        <HeartRate heartRates={day.heartRates} />
      </AfterFirstPaint>
      <BodyMetricsDialog
        isOpen={isBodyMetricsModalOpen}
        onClose={() => onBodyMetricsModalOpenChange(false)}
        onUpdate={copyBloodTypeToProfile}
      />
    </>
  )
}

type SectionProps = { title: string; action?: ReactNode; children: ReactNode }

const Section = ({ title, action, children }: SectionProps) => (
  <section className="mt-section">
    <SectionHead title={title}>{action}</SectionHead>
    {children}
  </section>
)

// --- the day --------------------------------------------------------------------------------------------------------

const LOW_ENERGY = 45
const HIGH_ENERGY = 75

function getEnergyField({ totalIndex }: EnergyMetrics): { name: string; tint: Tint } {
  if (totalIndex > HIGH_ENERGY) return { name: '澄澈金', tint: 'gold' }
  return totalIndex < LOW_ENERGY ? { name: '微雨灰', tint: 'soft' } : { name: '宁静蓝', tint: 'azure' }
}

function EnergyField({ energy, modes }: { energy: EnergyMetrics; modes: string[] }) {
  const { name, tint } = getEnergyField(energy)
  return (
    <Panel as="section" kind="tint" className="flex flex-wrap items-end justify-between gap-4" style={tintStyle(tint)}>
      <p>
        <span className="block text-label text-soft">今日能量场：</span>
        <Figure size="score" className="mt-2 block text-(--tint)">
          {name}
        </Figure>
      </p>
      <Chips words={modes} />
    </Panel>
  )
}

const ENOUGH_SLEEP_HOURS = 6
/** Beats per minute. */
const FAST_HEART_RATE = 100
const SLOW_HEART_RATE = 60
const STEADY = '你的身体正处于一个平稳的周期中。'
const ADVICE = '建议增加户外活动以提升精神能量，并保持良好的睡眠节奏。'
const AI_FAILED = '由于信号干扰，AI暂时无法生成洞察。但请记住，倾听身体的声音是最好的指引。'

const INSIGHT_KEY = 'solvane_dashboard_health_summary_cache_v1'
const INSIGHT_CACHE_MS = 6 * MINUTE_MS

function classifyHeartRate(rate: number) {
  if (rate > FAST_HEART_RATE) return '心率偏快'
  return rate >= SLOW_HEART_RATE ? '心率正常' : '心率偏慢'
}

function askForInsight(urgentAdvice: string) {
  const steps = PedometerService.getInstance().getKnownSteps()
  const { mood, period = '', stats, energy } = energyMetricsService.getDashboardSummaryData({ steps })
  return generateDashboardHealthSummary({
    ...stats,
    steps,
    moodType: mood?.moodType ?? '',
    period,
    energy,
    urgentAdvice,
  })
}

/** Whether energy, sleep and heart rate allow a reassuring text. Missing measurements count as good. */
const isSteady = ({ energy, sleep, heartRates }: EnergyDay) =>
  energy.totalIndex >= LOW_ENERGY &&
  (sleep?.sleepDuration ?? ENOUGH_SLEEP_HOURS) >= ENOUGH_SLEEP_HOURS &&
  (heartRates.at(-1) ?? 0) <= FAST_HEART_RATE

function Insight({ today, day }: { today: string; day: EnergyDay }) {
  const { urgentAdvice } = day
  // Only identifies the cached answer, so it doesn't matter that a missing heart rate counts as slow.
  const heartRateStatus = classifyHeartRate(day.heartRates.at(-1) ?? 0)
  const reading = useAiAnswer({
    id: `energy insight ${today} ${heartRateStatus} ${urgentAdvice}`,
    ask: () => askForInsight(urgentAdvice),
    auto: true,
    ...cachedAnswer(INSIGHT_KEY, string(), { dateKey: today, heartRateStatus, urgentAdvice }, INSIGHT_CACHE_MS),
  })
  const calm = isSteady(day) ? STEADY + ADVICE : ADVICE
  // `AI_FAILED` blames interference. A missing or rejected API key has a message of its own.
  const local = reading.failure && !isApiKeyError(reading.failure) ? AI_FAILED : calm
  return (
    <div className="mt-6">
      <AiPanel
        title="AI 汇总洞察"
        // Urgent advice shows at once, without waiting for the AI.
        reading={{ ...reading, showsText: reading.showsText || urgentAdvice !== '' }}
        local={urgentAdvice || local}
        copiesLocal
        waiting="正在深度扫描你的生命体征..."
        draw={(text, isLocal) => (
          <>
            {urgentAdvice.split('\n').map((advice) => (
              <ErrorLine key={advice} text={advice} className="mb-3" />
            ))}
            {/* The local text would repeat the urgent advice. */}
            {!(urgentAdvice && isLocal) && <InsightText text={text} />}
          </>
        )}
      />
    </div>
  )
}

function Guidance() {
  const { summary, dos, donts } = energyMetricsService.getCelestialGuidance()
  return (
    <Section title="当日星宿指引">
      <p className="text-small text-soft">{summary}</p>
      <div className="mt-4 grid grid-cols-2 gap-4 large-text:grid-cols-1">
        <Advice head="宜" className="text-jade" items={dos} />
        <Advice head="忌" className="text-cinnabar" items={donts} />
      </div>
    </Section>
  )
}

const Advice = ({ head, className, items }: { head: string; className: string; items: readonly string[] }) => (
  <div className="flex gap-3 text-small">
    <b className={`font-display font-semibold text-heading ${className}`}>{head}</b>
    <ul className="pt-0.5">
      {items.map((item) => (
        <li key={item}>{item}</li>
      ))}
    </ul>
  </div>
)

const Energies = ({ energy }: { energy: EnergyMetrics }) => (
  <div className="flex items-center gap-7 large-text:flex-col large-text:items-stretch">
    <div className="self-center">
      <EnergyRing energy={energy} />
    </div>
    <div className="grid flex-1 gap-3">
      {ENERGIES.map(({ id, label, tint }) => (
        <div key={id}>
          <p className="flex justify-between text-label">
            <Spoken text={`${label} ${energy[id]}%`}>
              <span className="text-soft">{label}</span>
              <span className="nums">{energy[id]}%</span>
            </Spoken>
          </p>
          <Bar percent={energy[id]} tint={tint} className="mt-1.5" />
        </div>
      ))}
    </div>
  </div>
)

// --- the body -------------------------------------------------------------------------------------------------------

function Body({ profile }: { profile: UserProfile }) {
  const metrics = useStored(bodyMetrics)
  const { heightCm, weightKg } = getBodySize(metrics)
  const bmi = calcBodyMetricsBmi(weightKg, heightCm)
  const constitution = getConstitutionName(profile.bodyType || metrics.constitution)
  return (
    <>
      <Facts
        facts={[
          { name: '身高', value: heightCm ?? '--', unit: '厘米' },
          { name: '体重', value: weightKg ?? '--', unit: '公斤' },
        ]}
      />
      <p className="mt-4 flex flex-wrap gap-2">
        <Chip>血型: {getBloodType(metrics, profile) || '未设置'}</Chip>
        <Chip>年龄: {getBodyAge(metrics, profile) || '--'} 岁</Chip>
        {bmi > 0 && <Chip>BMI: {bmi.toFixed(1)}</Chip>}
        {constitution && <Chip>体质: {constitution}</Chip>}
      </p>
    </>
  )
}

const Quantity = ({ value, unit }: { value: ReactNode; unit: string }) => (
  <>
    <Figure size="figure">{value}</Figure> <span className="whitespace-nowrap text-faint text-small">{unit}</span>
  </>
)

type TileProps = { title: string; action: ReactNode; children: ReactNode }

const Tile = ({ title, action, children }: TileProps) => (
  <Panel as="section" className="pt-2">
    <header className="flex items-center justify-between">
      <h2 className="text-small text-soft">{title}</h2>
      {action}
    </header>
    {children}
  </Panel>
)

const FULL_BAR_SLEEP_HOURS = 10

function Sleep({ day: { sleep, awakeHours } }: { day: EnergyDay }) {
  const [isSettingsOpen, setIsSettingsOpen] = useState(false)
  const hours = sleep?.sleepDuration
  return (
    <Tile
      title="睡眠质量"
      action={
        <IconButton
          icon={Settings}
          size={18}
          label="打开睡眠设置"
          className="at-edge"
          onClick={() => setIsSettingsOpen(true)}
        />
      }
    >
      <p>{hours ? <Quantity value={hours.toFixed(1)} unit="小时" /> : <Figure size="figure">未统计</Figure>}</p>
      <Bar percent={((hours ?? 0) / FULL_BAR_SLEEP_HOURS) * 100} tint="azure" className="mt-3" />
      <p className="mt-3 flex flex-wrap gap-1.5 empty:hidden">
        {sleep?.isCalculated && <Chip>自动</Chip>}
        {awakeHours !== undefined && <Chip>清醒 {awakeHours.toFixed(1)}小时</Chip>}
      </p>
      {isSettingsOpen && <SleepSettingsDialog onClose={() => setIsSettingsOpen(false)} />}
    </Tile>
  )
}

const FULL_BAR_STEPS = 10_000
const REFRESH_ANIMATION_MS = 1000

function Steps() {
  const { steps, error, isAvailable, ...pedometer } = usePedometer()
  const { heightCm, weightKg } = getBodySize(useStored(bodyMetrics))
  const [isRefreshing, setIsRefreshing] = useState(false)
  // The saved day may lack the distance, and has no calories for steps counted before the user entered a weight.
  const distanceKm = pedometer.distanceKm || ((steps ?? 0) * strideLengthMeters(heightCm)) / 1000
  const calories = pedometer.caloriesKcal || walkingCaloriesKcal(distanceKm * 1000, weightKg)
  const refresh = () => {
    setIsRefreshing(true)
    pedometer.refresh()
    setTimeout(() => setIsRefreshing(false), REFRESH_ANIMATION_MS)
  }
  return (
    <Tile
      title="今日步数"
      action={
        <IconButton
          icon={RefreshCw}
          size={18}
          label="刷新步数数据"
          className={`at-edge ${isRefreshing ? '*:animate-spin-slow' : ''}`}
          disabled={isRefreshing}
          onClick={refresh}
        />
      }
    >
      <Figure as="p" size="figure">
        {steps?.toLocaleString('zh-CN') ?? '--'}
      </Figure>
      <Bar percent={((steps ?? 0) / FULL_BAR_STEPS) * 100} tint="jade" className="mt-3" />
      <p className="mt-3 flex flex-wrap gap-1.5">
        {isAvailable && steps !== undefined && <Chip tint="jade">实测</Chip>}
        <Chip>{steps === undefined ? '--' : distanceKm.toFixed(2)} 公里</Chip>
        <Chip>{steps === undefined || !weightKg ? '--' : Math.round(calories)} 千卡</Chip>
        {isAvailable && steps !== undefined && <span className="text-faint text-label">只计应用运行时的步数</span>}
      </p>
      {error && <p className="mt-3 text-label text-soft">{error === PERMISSION_DENIED ? error : '没有可用的计步器'}</p>}
    </Tile>
  )
}

const HeartRate = ({ heartRates }: Pick<EnergyDay, 'heartRates'>) => (
  <Section title="静息心率趋势">
    <p className="mb-4">
      <Quantity value={heartRates.at(-1) ?? '--'} unit="次/分" />
    </p>
    {heartRates.filter((rate) => rate !== null).length > 1 ? (
      <HeartRateSparkline heartRates={heartRates} />
    ) : (
      <p className="text-small text-soft">有了两天的心率，这里会连成一条曲线。</p>
    )}
  </Section>
)
