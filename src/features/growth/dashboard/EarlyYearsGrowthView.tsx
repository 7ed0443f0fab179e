import { Check } from 'lucide-react'
import { useMemo, useState } from 'react'
import { LineChart } from '@/ui/charts/LineChart'
import { Tabs } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import type { ChildProfile, InfantMilestone } from '../records/familyRecords'
import { compareWithStandard } from './infantGrowth'
import { SAMPLE_MILESTONES } from './samples'

const METRICS = {
  height: { label: '身高', field: 'height_cm', name: 'Height (cm)', unit: 'cm', tint: 'azure' },
  weight: { label: '体重', field: 'weight_kg', name: 'Weight (kg)', unit: 'kg', tint: 'jade' },
} as const
type Metric = keyof typeof METRICS

const METRIC_TABS = (['height', 'weight'] as const).map((id) => ({ id, label: METRICS[id].label }))

export const EarlyYearsGrowthView = ({ child }: { child: ChildProfile }) => (
  <>
    <GrowthCurve child={child} />
    <Milestones milestones={child.extraConfig?.milestones} />
  </>
)

/** Space above and below the lines, in cm or kg. */
const CHART_MARGIN = 2

function GrowthCurve({ child }: { child: ChildProfile }) {
  const [metric, setMetric] = useState<Metric>('height')
  const { label, field, name, unit, tint } = METRICS[metric]
  const months = useMemo(() => compareWithStandard(child), [child])
  const standardPoints = months.map(({ standard }) => ({ label: `${standard.month} 个月`, value: standard[field] }))
  // 0 is the default of an invalid value.
  const measuredPoints = months.map(({ standard, measured }) => ({
    label: `${standard.month} 个月`,
    value: measured?.[field] || undefined,
  }))
  const values = [...standardPoints, ...measuredPoints].flatMap(({ value }) => value ?? [])
  return (
    <section className="mt-section">
      <SectionHead title="生长速度" subtitle="WHO 标准追踪" />
      <Tabs label="生长速度" value={metric} tabs={METRIC_TABS} onChange={setMetric} />
      <div className="mt-5">
        <LineChart
          label={`出生到 12 个月的${label}`}
          series={[
            { name: 'WHO Standard', points: standardPoints, tint: 'faint', secondary: true },
            { name, points: measuredPoints, tint, bridges: true },
          ]}
          domain={[Math.min(...values) - CHART_MARGIN, Math.max(...values) + CHART_MARGIN]}
          height={180}
          describe={(standard, index) => {
            const value = measuredPoints[index]?.value
            return `· 标准 ${standard} ${unit}${value ? ` · 实测 ${value} ${unit}` : ''}`
          }}
        />
      </div>
      {measuredPoints.every(({ value }) => value === undefined) && (
        <p className="mt-3 text-small text-soft">还没有出生到 12 个月的{label}记录，记下后会画在标准曲线旁边。</p>
      )}
    </section>
  )
}

const Milestones = ({ milestones }: { milestones: readonly InfantMilestone[] | undefined }) => (
  <section className="mt-section">
    <SectionHead title="发育图谱" subtitle="关键阶段里程碑">
      {!milestones && <Chip>示例</Chip>}
    </SectionHead>
    <Rows as="ul">
      {(milestones ?? SAMPLE_MILESTONES).map(({ id, name, status, category, description, date }) => (
        <Row key={id} as="li">
          <span className="grid size-5 flex-none place-items-center">
            {status === 'completed' ? (
              <Check size={20} className="text-jade" />
            ) : (
              <i className="size-2 animate-breathe rounded-full bg-faint" />
            )}
          </span>
          <RowText note={description}>
            <span className="mr-2">{name}</span>
            <Chip>{category}</Chip>
          </RowText>
          <span className="nums flex flex-none flex-col items-end text-label text-soft">
            {status === 'completed' ? date : '待完成'}
            {status === 'in_progress' && <span className="animate-breathe text-azure">追踪中</span>}
          </span>
        </Row>
      ))}
    </Rows>
  </section>
)
