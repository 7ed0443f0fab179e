import { useState } from 'react'
import { isWithin, WEIGHT_KG } from '@/services/wellness/bodyMetrics'
import { weightTrendStore } from '@/services/wellness/weightTrend'
import { Button } from '@/ui/buttons'
import { FieldPair, Form, NumberField, PickerField } from '@/ui/fields'
import { useToday } from '@/ui/hooks/useToday'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { ignoreSecondTap } from '@/ui/secondTap'
import { parseNumber } from '@/utils/numbers'
import { IMPOSSIBLE_WEIGHT } from './texts'

/** A weight is saved under the day on which typing began, unless the user chooses another one. */
type Draft = { weight: string; typedOn?: string; chosenDay?: string }

/** The draft, restored when the screen opens again. `useDraft` would also restore a chosen day without a weight. */
let lastDraft: Draft = { weight: '' }

export function AddWeight({ heightCm }: { heightCm: number | undefined }) {
  const today = useToday()
  const [draft, setDraft] = useState(lastDraft)
  const [problem, setProblem] = useState('')
  const dateKey = draft.chosenDay ?? draft.typedOn ?? today
  const isInFuture = dateKey > today

  const edit = (next: Draft) => {
    // A day without a weight is not kept: it would be wrong when the user returns on another day.
    lastDraft = next.weight ? next : { weight: '' }
    setDraft(next)
    setProblem('')
  }
  const add = async () => {
    if (isInFuture) return
    const weightKg = parseNumber(draft.weight)
    if (!isWithin(weightKg, WEIGHT_KG)) return setProblem(IMPOSSIBLE_WEIGHT)
    // Emptied before saving: a double tap must neither add the weight twice nor report the empty field.
    edit({ weight: '' })
    ignoreSecondTap()
    const saving = weightTrendStore.add({ weightKg, heightCm, dateKey })
    if (await alertIfNotSaved(saving, INPUT_STAYS)) toast('已新增体重记录')
    else edit(draft)
  }
  return (
    <section className="mt-section">
      <SectionHead title="新增体重数据" />
      <Form onSubmit={add}>
        <FieldPair>
          <PickerField
            type="date"
            label="日期"
            value={dateKey}
            error={isInFuture ? '这一天还没到，请选今天或更早的日子' : undefined}
            onChange={(chosen) => edit({ ...draft, chosenDay: chosen || undefined })}
          />
          <NumberField
            label="体重"
            required
            placeholder="体重 kg"
            unit="kg"
            value={draft.weight}
            error={problem}
            onChange={(weight) => edit({ ...draft, weight, typedOn: weight ? (draft.typedOn ?? today) : undefined })}
          />
        </FieldPair>
        <Button kind="primary" type="submit">
          保存记录
        </Button>
      </Form>
    </section>
  )
}
