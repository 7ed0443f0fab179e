import { Calendar } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button } from '@/ui/buttons'
import { isYearShort, PickerField } from '@/ui/fields'
import { Modal } from '@/ui/Modal'
import { parseDateKey } from '@/utils/days'

type DayBarProps = {
  dateKey: string
  onSelect: (dateKey: string) => void
  /** Shortcuts to other days. */
  children?: ReactNode
}

/** Shows the selected day of a diary, and lets the user pick another. */
export function DayBar({ dateKey, onSelect, children }: DayBarProps) {
  const [isPicking, setIsPicking] = useState(false)
  return (
    <div className="flex flex-wrap items-center gap-x-4 border-line border-b py-2">
      <p className="flex flex-1 items-center gap-2 whitespace-nowrap font-display font-semibold text-heading">
        <Calendar size={18} className="text-faint" />
        <span className="nums" aria-live="polite">
          {dateKey}
        </span>
      </p>
      <Button kind="link" className="justify-end" onClick={() => setIsPicking(true)}>
        选择
      </Button>
      {children}
      {isPicking && <DayDialog dateKey={dateKey} onSelect={onSelect} onClose={() => setIsPicking(false)} />}
    </div>
  )
}

type DayDialogProps = { dateKey: string; onSelect: (dateKey: string) => void; onClose: () => void }

function DayDialog({ dateKey, onSelect, onClose }: DayDialogProps) {
  const [picked, setPicked] = useState(dateKey)
  const selectPicked = () => {
    onSelect(picked)
    onClose()
  }
  return (
    <Modal
      kind="dialog"
      title="选择日期"
      onClose={onClose}
      footer={
        <>
          <Button onClick={onClose}>取消</Button>
          <Button kind="primary" disabled={!parseDateKey(picked) || isYearShort(picked)} onClick={selectPicked}>
            确认
          </Button>
        </>
      }
    >
      <PickerField type="date" label="日期" value={picked} onChange={setPicked} note="添加记录将默认记在该日期。" />
    </Modal>
  )
}
