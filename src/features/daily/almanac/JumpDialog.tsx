import { Minus, Plus } from 'lucide-react'
import { useId, useState } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { Form, NumberField } from '@/ui/fields'
import { Modal } from '@/ui/Modal'
import { ErrorLine } from '@/ui/states'
import { clamp } from '@/utils/numbers'
import { FIRST_YEAR, LAST_YEAR, parseJumpDate } from './almanac'

type JumpDialogProps = {
  selected: Date
  year: number
  month: number
  onClose: () => void
  onJump: (date: Date) => void
}

export function JumpDialog({ selected, year, month, onClose, onJump }: JumpDialogProps) {
  const [yearText, setYearText] = useState(String(year))
  const [monthText, setMonthText] = useState(String(month))
  const [error, setError] = useState('')
  const form = useId()
  /** Returns an `onChange` that also clears the error. */
  const change = (set: (text: string) => void) => (text: string) => {
    set(text)
    setError('')
  }
  const applyAlmanacJump = () => {
    const dateOrError = parseJumpDate(selected, yearText, monthText)
    if (typeof dateOrError === 'string') {
      setError(dateOrError)
      return
    }
    onJump(dateOrError)
    onClose()
  }
  return (
    <Modal
      kind="dialog"
      title="跳转日期"
      onClose={onClose}
      footer={
        <>
          <Button onClick={onClose}>取消</Button>
          <Button kind="primary" type="submit" form={form}>
            跳转
          </Button>
        </>
      }
    >
      <Form id={form} onSubmit={applyAlmanacJump}>
        <Stepper
          label={`年份 (${FIRST_YEAR}-${LAST_YEAR})`}
          text={yearText}
          shown={year}
          range={[FIRST_YEAR, LAST_YEAR]}
          digits={4}
          onChange={change(setYearText)}
        />
        <Stepper
          label="月份 (1-12)"
          text={monthText}
          shown={month}
          range={[1, 12]}
          digits={2}
          onChange={change(setMonthText)}
        />
        <ErrorLine text={error} />
      </Form>
    </Modal>
  )
}

type StepperProps = {
  label: string
  text: string
  /** The buttons start from this number if the field is empty. */
  shown: number
  range: [low: number, high: number]
  digits: number
  onChange: (text: string) => void
}

function Stepper({ label, text, shown, range, digits, onChange }: StepperProps) {
  const step = (by: number) => onChange(String(clamp((text ? Number(text) : shown) + by, ...range)))
  return (
    <div className="flex items-end">
      <IconButton icon={Minus} label={`${label} 减一`} onClick={() => step(-1)} />
      <div className="flex-1">
        <NumberField
          label={label}
          inputMode="numeric"
          value={text}
          onChange={(typed) => onChange(typed.replace(/\D/g, '').slice(0, digits))}
        />
      </div>
      <IconButton icon={Plus} label={`${label} 加一`} onClick={() => step(1)} />
    </div>
  )
}
