import { ChevronRight } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { generateBodyMetricsReading } from '@/services/prompts/bodyMetrics'
import { BODY_METRIC_DEFINITIONS, type BodyMetricCategory, classifyBmi } from '@/services/wellness/bodyMetricStatus'
import {
  type BodyMetrics,
  bodyMetrics,
  calcBodyMetricsBmi,
  enterBodyMetric,
  getBloodType,
  getBodyAge,
  getBodySize,
  readMeasure,
  withoutTimes,
} from '@/services/wellness/bodyMetrics'
import { Button } from '@/ui/buttons'
import { NumberField, Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { Chip, Figure } from '@/ui/measures'
import { alertDialog } from '@/ui/notices'
import { PageFrame } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { HEALTH_DATA_NOTE } from '../dataNote'
import { IMPOSSIBLE_HEIGHT, IMPOSSIBLE_WEIGHT } from '../weight/texts'
import { BodyMetricInputCard } from './BodyMetricInputCard'
import { LEVEL_TINTS } from './levelTints'

const BODY_METRIC_CATEGORIES: readonly { id: BodyMetricCategory; label: string }[] = [
  { id: 'metabolism', label: '体格' },
  { id: 'vital', label: '生命体征' },
  { id: 'blood', label: '血液指标' },
]

type BodyMetricsScreenProps = {
  profile: UserProfile
  onBack: () => void
  onOpenWeightTrend: () => void
  /** Only passed if the screen was opened from the profile, whose blood type it then updates. */
  onUpdateProfile?: (fields: Pick<UserProfile, 'bloodType'>) => void
}

export function BodyMetricsScreen({ profile, onBack, onOpenWeightTrend, onUpdateProfile }: BodyMetricsScreenProps) {
  const record = useStored(bodyMetrics)
  const [category, setCategory] = useState<BodyMetricCategory>('metabolism')

  const bloodType = getBloodType(record, profile)
  const copyToProfile = useEffectEvent((selected: string) => {
    if (selected !== profile.bloodType) onUpdateProfile?.({ bloodType: selected })
  })
  // Also runs when the screen opens, as another one may have saved a different blood type.
  useEffect(() => copyToProfile(bloodType), [bloodType])

  return (
    <PageFrame title="身体指标" subtitle="Body Insight · Health Intelligence" onBack={onBack}>
      <BmiCard record={record} onOpenWeightTrend={onOpenWeightTrend} />
      <Report record={record} profile={profile} />
      <div className="mt-section">
        <Tabs label="指标分类" value={category} tabs={BODY_METRIC_CATEGORIES} onChange={setCategory} />
      </div>
      <div className="form mt-4">
        {BODY_METRIC_DEFINITIONS.filter((metric) => metric.category === category).map((metric) => (
          <BodyMetricInputCard
            key={metric.id}
            metric={metric}
            value={metric.id === 'blood_type' ? bloodType : (record[metric.id] ?? '')}
            typedAt={record[`${metric.id}UpdatedAt`] ?? ''}
            gender={profile.gender}
            onChange={(value) => enterBodyMetric(metric.id, value)}
          />
        ))}
      </div>
      <p className="mt-section text-faint text-label">
        提示：点击顶部按钮可让 AI 深度分析你的健康曲线。{HEALTH_DATA_NOTE}建议每月进行一次录入，通过 AI
        报告对比阶段性变化，实现精准数字健康管理。
      </p>
    </PageFrame>
  )
}

const getBmi = (record: BodyMetrics) => {
  const { weightKg, heightCm } = getBodySize(record)
  return calcBodyMetricsBmi(weightKg, heightCm)
}

/** The error text for an implausible size, such as a height in metres. There is then no BMI. */
function findImpossibleSize(record: BodyMetrics): string | undefined {
  const { weightKg, heightCm } = getBodySize(record)
  if (record.height?.trim() && !heightCm) return IMPOSSIBLE_HEIGHT
  return record.weight?.trim() && !weightKg ? IMPOSSIBLE_WEIGHT : undefined
}

function BmiCard({ record, onOpenWeightTrend }: { record: BodyMetrics; onOpenWeightTrend: () => void }) {
  const bmi = getBmi(record)
  const { level, label, advice } = classifyBmi(bmi)
  const problem = findImpossibleSize(record)
  return (
    <>
      <Panel as="button" className="mt-6" onClick={onOpenWeightTrend}>
        <span className="block text-faint text-label">Body Mass Index</span>
        <span className="mt-3 flex flex-wrap items-center gap-3">
          <Figure size="display">{bmi || '--'}</Figure>
          {bmi > 0 && <Chip tint={LEVEL_TINTS[level]}>{label}</Chip>}
        </span>
        <span className="mt-3 block text-small">「{problem ?? advice}」</span>
        <span className="mt-3 flex items-center gap-1 text-label text-soft">
          点击查看详细体重曲线
          <ChevronRight size={16} />
        </span>
      </Panel>
      <div className="mt-5 grid grid-cols-2 gap-5 large-text:grid-cols-1">
        <NumberField
          label="Weight (kg)"
          placeholder="--"
          value={record.weight ?? ''}
          onChange={(weight) => enterBodyMetric('weight', weight)}
        />
        <NumberField
          label="Height (cm)"
          placeholder="--"
          value={record.height ?? ''}
          onChange={(height) => enterBodyMetric('height', height)}
        />
      </div>
    </>
  )
}

const WAITING_TEXT = 'AI 正在深度解码指标...'

/** Requested only by a tap, so it also works if AI interpretation is switched off. */
function Report({ record, profile }: { record: BodyMetrics; profile: UserProfile }) {
  const person = { ...withoutSamplePerson(profile), age: readMeasure(getBodyAge(record, profile)) }
  const report = useAiAnswer({
    // The same for all values, so that the report stays on the page while the user corrects them.
    id: 'body metrics',
    ask: () => generateBodyMetricsReading({ ...withoutTimes(record), BMI: getBmi(record) || undefined }, person),
  })
  const hasMeasures = BODY_METRIC_DEFINITIONS.some(({ id }) => id !== 'blood_type' && record[id]?.trim())
  const ask = () => {
    if (hasMeasures) report.ask()
    else void alertDialog('未能生成分析，请确保指标录入完整。')
  }

  const isWaiting = report.status === 'waiting'
  return (
    <section className="mt-8">
      {report.status === 'idle' && !report.answer ? (
        <Button kind="primary" className="w-full" onClick={ask}>
          获取 AI 科学健康报告
        </Button>
      ) : (
        <AiPanel
          title="AI 健康报告"
          reading={{ ...report, ask }}
          // Also shown while waiting, as the request began with a tap.
          local={isWaiting ? WAITING_TEXT : '分析失败，请稍后重试'}
          waiting={WAITING_TEXT}
        />
      )}
    </section>
  )
}
