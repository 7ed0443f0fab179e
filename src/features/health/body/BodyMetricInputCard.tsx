import { Info } from 'lucide-react'
import { ReadingAdvice } from '@/blocks/wellness/ReadingAdvice'
import { type BodyMetricDefinition, classifyBodyMetric, NOT_JUDGED } from '@/services/wellness/bodyMetricStatus'
import { adviseBodyMetric } from '@/services/wellness/criticalReadings'
import { IconButton } from '@/ui/buttons'
import { NumberField } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { alertDialog } from '@/ui/notices'
import { BloodTypeField } from './BloodTypeField'
import { LEVEL_TINTS } from './levelTints'

const WHY_BLOOD_TYPE = '血型是重要的生理特征，了解您的血型对医疗急救和健康管理有重要意义。'

type BodyMetricInputCardProps = {
  metric: BodyMetricDefinition
  value: string
  /** ISO time; empty if unknown. */
  typedAt: string
  gender: string
  onChange: (value: string) => void
}

/** The field of a metric, with its rating, an explanation, and advice if the value is critical. */
export function BodyMetricInputCard({ metric, value, typedAt, gender, onChange }: BodyMetricInputCardProps) {
  const { id, name, unit, icon, description } = metric
  const status = classifyBodyMetric(id, value, gender)
  const isBloodType = id === 'blood_type'
  const advice = [status.advice, adviseBodyMetric(id, value, typedAt)].filter(Boolean).join('\n\n')
  const explain = () => {
    const note = isBloodType ? WHY_BLOOD_TYPE : `当前健康评价：${advice}`
    return alertDialog(`【${name}配置说明】`, `${description}\n\n${note}`)
  }
  const label = (
    <span className={value ? '' : 'text-faint'}>
      <span className="emoji">{icon}</span> {name}
    </span>
  )
  return (
    <div>
      <div className="flex items-end gap-1">
        <div className="min-w-0 flex-1">
          {isBloodType ? (
            <BloodTypeField label={label} emptyLabel="请选择" value={value} onChange={onChange} />
          ) : (
            <NumberField
              label={
                <>
                  {label}
                  {status !== NOT_JUDGED && <Chip tint={LEVEL_TINTS[status.level]}>{status.label}</Chip>}
                </>
              }
              aria-label={name}
              // A phone's numeric keypad has no "/".
              inputMode={id === 'blood_pressure' ? 'text' : 'decimal'}
              placeholder="--"
              unit={unit}
              value={value}
              onChange={onChange}
            />
          )}
        </div>
        <IconButton icon={Info} label={`${name}说明`} size={18} className="at-edge" onClick={explain} />
      </div>
      <ReadingAdvice metric={id} text={value} typedAt={typedAt} className="mt-3" />
    </div>
  )
}
