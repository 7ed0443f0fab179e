import { useId, useState } from 'react'
import { Button, Buttons } from '@/ui/buttons'
import { ChoiceGroup, Form, NumberField } from '@/ui/fields'
import { ModalLayer } from '@/ui/Modal'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { parseNumber } from '@/utils/numbers'
import { formatMoney } from './amounts'
import { saveMonthlyIncome } from './finance'

const PRESETS = [10_000, 15_000, 20_000].map((income) => ({ value: String(income), label: formatMoney(income) }))

type IncomeDialogProps = {
  /** The income to correct; `null` on first use. */
  income: number | null
  onLeave: () => void
  onSaved: () => void
}

/** Asks for the monthly income on first use, and later corrects it. */
export function IncomeDialog({ income: savedIncome, onLeave, onSaved }: IncomeDialogProps) {
  const headingId = useId()
  const [text, setText] = useState(savedIncome === null ? '' : String(savedIncome))
  const income = parseNumber(text)
  const isValid = income !== undefined && income > 0
  const save = async () => {
    if (!isValid) return
    if (await alertIfNotSaved(saveMonthlyIncome(income), INPUT_STAYS)) onSaved()
  }
  return (
    <ModalLayer labelledBy={headingId} onDismiss={onLeave} ignoresBackdropTap>
      <Form onSubmit={save} className="dialog my-auto max-h-[86dvh] w-[calc(100%-2.5rem)] overflow-y-auto modal-appear">
        <h2 id={headingId} className="page-title">
          欢迎使用财务斩杀线
        </h2>
        <p className="text-small text-soft">请设置您的月收入，我们将为您智能计算财务健康度和斩杀预警线</p>
        <NumberField label="月收入" autoFocus placeholder="请输入月收入" unit="元" value={text} onChange={setText} />
        <ChoiceGroup
          label="常见月收入"
          className="grid-cols-3 *:px-1 large-text:grid-cols-1"
          value={text}
          options={PRESETS}
          onChange={setText}
        />
        <Buttons>
          <Button onClick={onLeave}>返回</Button>
          <Button kind="primary" type="submit" disabled={!isValid}>
            确认设置
          </Button>
        </Buttons>
      </Form>
    </ModalLayer>
  )
}
