import { ChevronDown, ChevronLeft, ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { PickerField } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Modal } from '@/ui/Modal'
import { daysBetween, moveDay, noonOf, parseDateKey, WEEKDAYS } from '@/utils/days'
import { discardUnsaved, unsavedReviews } from './reflections'
import { saveReviewWithToast } from './SaveReviewButton'

const RELATIVE_DAY_NAMES = new Map([
  [-1, '昨天'],
  [0, '今天'],
  [1, '明天'],
])

function describeDay(dateKey: string, today: string) {
  const day = parseDateKey(dateKey)!
  const year = dateKey.startsWith(today.slice(0, 4)) ? '' : `${day.year}年`
  const relativeName = RELATIVE_DAY_NAMES.get(daysBetween(parseDateKey(today)!, day))
  const weekday = `星期${WEEKDAYS[noonOf(day).getDay()]}`
  return { date: `${year}${day.month}月${day.day}日`, weekday: relativeName ? `${weekday} · ${relativeName}` : weekday }
}

/** What to do with unsaved changes before another day opens. */
type Decision = 'save' | 'discard' | 'cancel'

type ReviewDateProps = { dateKey: string; onChange: (dateKey: string) => void }

/** Shows the day of the review, and lets the user change it. Asks first if there are unsaved changes. */
export function ReviewDate({ dateKey, onChange }: ReviewDateProps) {
  const today = useToday()
  const unsaved = useStored(unsavedReviews)
  const isUnsaved = dateKey in unsaved
  // The schema of unsaved reviews doesn't validate their date keys.
  const otherUnsavedDay = Object.keys(unsaved)
    .filter((day) => day !== dateKey && parseDateKey(day))
    .sort()
    .at(-1)
  const [question, setQuestion] = useState<{ title: string; decide: (decision: Decision) => void }>()
  /** Set while the date picker is open. Unsaved changes are discarded only when another day is picked. */
  const [picker, setPicker] = useState<{ decision: Decision }>()
  const { date, weekday } = describeDay(dateKey, today)

  /** Asks about unsaved changes, and saves them if the user wants that. If saving fails, resolves to "cancel". */
  const settleUnsaved = async (title: string): Promise<Decision> => {
    if (!isUnsaved) return 'save'
    const decision = await new Promise<Decision>((decide) => setQuestion({ title, decide }))
    setQuestion(undefined)
    const hasFailed = decision === 'save' && !(await saveReviewWithToast(dateKey))
    return hasFailed ? 'cancel' : decision
  }
  const openDay = (next: string, decision: Decision) => {
    if (decision === 'discard') discardUnsaved(dateKey)
    onChange(next)
  }
  const changeDay = async (next: string) => {
    const decision = await settleUnsaved('有未保存的更改，切换日期前是否先保存当前内容？')
    if (decision !== 'cancel') openDay(next, decision)
  }
  const openPicker = async () => {
    const decision = await settleUnsaved('有未保存的更改，选择日期前是否先保存当前内容？')
    if (decision !== 'cancel') setPicker({ decision })
  }
  return (
    <>
      <div className="flex items-center border-line border-b py-3">
        <button
          type="button"
          className="flex min-h-touch flex-1 flex-wrap items-center gap-x-2 text-left"
          onClick={openPicker}
        >
          <span className="font-display font-semibold text-title">{date}</span>
          <span className="text-small text-soft">{weekday}</span>
          <ChevronDown size={16} className="text-faint" />
          {isUnsaved && (
            <i
              role="img"
              aria-label="有未保存的更改"
              title="有未保存的更改"
              className="size-2 animate-breathe rounded-full bg-ochre"
            />
          )}
        </button>
        <IconButton icon={ChevronLeft} label="前一天" onClick={() => changeDay(moveDay(dateKey, -1))} />
        <IconButton
          icon={ChevronRight}
          label="后一天"
          className="at-edge"
          onClick={() => changeDay(moveDay(dateKey, 1))}
        />
      </div>
      {otherUnsavedDay && (
        <Button kind="link" className="no-underline" onClick={() => changeDay(otherUnsavedDay)}>
          {describeDay(otherUnsavedDay, today).date}的复盘还没有保存
          <ChevronRight size={16} className="text-faint" />
        </Button>
      )}
      {question && (
        <UnsavedQuestion
          title={question.title}
          text={`不保存，${date}刚才填写的内容就不会保留。`}
          onDecide={question.decide}
        />
      )}
      {picker && (
        <DatePicker
          dateKey={dateKey}
          onClose={() => setPicker(undefined)}
          onPick={(picked) => {
            if (picked !== dateKey) openDay(picked, picker.decision)
          }}
        />
      )}
    </>
  )
}

type UnsavedQuestionProps = { title: string; text: string; onDecide: (decision: Decision) => void }

const UnsavedQuestion = ({ title, text, onDecide }: UnsavedQuestionProps) => (
  <Modal
    kind="dialog"
    title={title}
    onClose={() => onDecide('cancel')}
    footer={
      <>
        <Button onClick={() => onDecide('discard')}>不保存</Button>
        <Button kind="primary" onClick={() => onDecide('save')}>
          保存
        </Button>
      </>
    }
  >
    <p className="text-small text-soft">{text}</p>
  </Modal>
)

type DatePickerProps = { dateKey: string; onClose: () => void; onPick: (dateKey: string) => void }

function DatePicker({ dateKey, onClose, onPick }: DatePickerProps) {
  const [picked, setPicked] = useState(dateKey)
  const save = () => {
    if (!parseDateKey(picked)) return '请选择一个日期'
    onPick(picked)
    return true
  }
  return (
    <EditorSheet title="选择日期" saveLabel="确认" onClose={onClose} save={save}>
      <PickerField type="date" label="日期" required value={picked} onChange={setPicked} />
    </EditorSheet>
  )
}
