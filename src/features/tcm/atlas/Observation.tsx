import type { ReactNode } from 'react'
import { bodyMetrics, calcBodyMetricsBmi, getBodySize } from '@/services/wellness/bodyMetrics'
import { usePedometer } from '@/services/wellness/usePedometer'
import { findNewest, sortByMoment, vitalsStore } from '@/services/wellness/vitals'
import { useStored } from '@/ui/hooks/useStored'
import { Figure } from '@/ui/measures'
import { Rows } from '@/ui/rows'
import { formatSigned, roundTo } from '@/utils/numbers'
import { AtlasCard, type AtlasListProps } from './AtlasCard'

/** Measured health data. */
export const Observation = ({ profile: { age, physiologicalAge }, onOpen }: AtlasListProps) => (
  <>
    <Rows>
      <AtlasCard
        caption="Health Archive"
        title="健康档案管理"
        note="病史、习惯及体质健康归档"
        english="Personal Health Archive"
        onOpen={() => onOpen('health_record')}
      />
      <AtlasCard
        caption="Longevity Tracker"
        title={`生理年龄估值：${physiologicalAge ? physiologicalAge.toFixed(1) : '--'}岁`}
        note={`较实际年龄：${age ? formatSigned(roundTo(physiologicalAge - age, 1)) : '--'} 岁`}
        english="Biological Age Tracker"
        onOpen={() => onOpen('physiological_age_test_page')}
      />
      <BodyCard onOpen={() => onOpen('weight_trend_detail')} />
    </Rows>
    <Vitals onOpen={onOpen} />
    <StepsCard />
  </>
)

function BodyCard({ onOpen }: { onOpen: () => void }) {
  const size = getBodySize(useStored(bodyMetrics))
  // Rounded before the BMI is computed, so that it matches the height and weight shown.
  const heightCm = size.heightCm && Math.round(size.heightCm)
  const weightKg = size.weightKg && roundTo(size.weightKg, 1)
  return (
    <AtlasCard
      caption="Body Metrics"
      title={`${heightCm ?? '--'} cm · ${weightKg ?? '--'} kg`}
      note={`BMI: ${calcBodyMetricsBmi(weightKg, heightCm) || '--'} · 体重/BMI变化曲线`}
      english="Weight & Composition"
      onOpen={onOpen}
    />
  )
}

function Vitals({ onOpen }: Pick<AtlasListProps, 'onOpen'>) {
  const pressure = findNewest(sortByMoment(useStored(vitalsStore.bloodPressures)))
  const glucose = findNewest(sortByMoment(useStored(vitalsStore.bloodGlucoses)))
  return (
    <div className="facts-grid border-line border-b">
      <Tile name="血压控制 (BP)" english="Blood Pressure Monitor" onOpen={() => onOpen('blood_pressure')}>
        {pressure && `${pressure.systolic}/${pressure.diastolic}`}
      </Tile>
      <Tile name="血糖监测 (BG)" english="Blood Glucose Monitor" unit="mmol/L" onOpen={() => onOpen('blood_glucose')}>
        {glucose?.value}
      </Tile>
      {/* The app has no source for these two measurements. */}
      <Tile name="心率变异性 (HRV)" english="Heart Rate Variability" empty="--" />
      <Tile name="最大摄氧量" english="Cardio Fitness (VO2 Max)" empty="--" />
    </div>
  )
}

type TileProps = {
  name: string
  english: string
  unit?: string
  empty?: string
  onOpen?: () => void
  children?: ReactNode
}

function Tile({ name, english, unit, empty = '待记录', onOpen, children }: TileProps) {
  const Box = onOpen ? 'button' : 'div'
  return (
    <Box type={onOpen && 'button'} onClick={onOpen}>
      <span className="text-label text-soft">{name}</span>
      <span className="my-2 flex-1">
        {children ? (
          <>
            <Figure size="figure">{children}</Figure>
            {unit && <span className="ml-1 text-faint text-small">{unit}</span>}
          </>
        ) : (
          <span className="text-faint">{empty}</span>
        )}
      </span>
      <span className="text-faint text-micro">{english}</span>
    </Box>
  )
}

const DAILY_STEP_GOAL = 10_000

function StepsCard() {
  const { steps } = usePedometer()
  const percent = steps === undefined ? undefined : (steps / DAILY_STEP_GOAL) * 100
  return (
    <AtlasCard
      caption="Real-time Steps"
      title={`${steps?.toLocaleString('en') ?? '--'} 步`}
      note={`目标完成率：${percent === undefined ? '--' : `${percent.toFixed(1)}%`}`}
      end={
        <span className="text-right text-faint text-micro">
          <Figure size="figure" className="block text-paper">
            {percent === undefined ? '--' : `${Math.round(percent)}%`}
          </Figure>
          Daily Step Goal (10k)
        </span>
      }
    />
  )
}
