import { periodTrackerService } from '@/services/wellness/periodTracker'
import { offerUndo } from '@/ui/deletion'
import { EditorSheet } from '@/ui/EditorSheet'
import { PickerField, SliderField } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { useToday } from '@/ui/hooks/useToday'
import { Figure } from '@/ui/measures'

const MAX_DURATION_DAYS = 14
/** Suggested until the user sets another duration, which the form keeps until a restart. */
const DEFAULT_DURATION_DAYS = 5

/** Without a chosen day, the period starts today. */
const periodDraft = createDraft<{ chosenDay: string | undefined; duration: number }>({
  chosenDay: undefined,
  duration: DEFAULT_DURATION_DAYS,
})

export function AddPeriod({ onClose }: { onClose: () => void }) {
  const today = useToday()
  const { draft, edit } = useDraft(periodDraft)
  const { chosenDay = today, duration } = draft
  const save = async () => {
    const existing = periodTrackerService.getAllRecords().find(({ startDate }) => startDate === chosenDay)
    const saved = await periodTrackerService.saveRecord({
      startDate: chosenDay,
      duration,
      symptoms: [],
      mood: '',
      notes: '',
    })
    if (!saved) return false
    // Keeps the duration, as the next period usually lasts as long.
    edit({ chosenDay: undefined })
    // Restores the record that was replaced, or deletes the new one.
    offerUndo(`已保存 ${chosenDay} 的记录`, () => void periodTrackerService.setRecord(saved.id, existing))
    return true
  }
  return (
    <EditorSheet title="添加经期记录" onClose={onClose} save={save} saveLabel="保存记录">
      <PickerField
        type="date"
        label="开始日期"
        required
        max={today}
        value={chosenDay}
        error={chosenDay > today ? '开始日期不能晚于今天' : undefined}
        onChange={(day) => edit({ chosenDay: day })}
      />
      <SliderField
        label="持续天数"
        value={duration}
        range={[1, MAX_DURATION_DAYS]}
        words={
          <>
            <Figure size="figure" className="text-paper">
              {duration}
            </Figure>{' '}
            天
          </>
        }
        onChange={(days) => edit({ duration: days })}
      />
    </EditorSheet>
  )
}
