import { type ReactNode, useState } from 'react'
import { readMeasure } from '@/services/wellness/bodyMetrics'
import { EditorSheet } from '@/ui/EditorSheet'
import { NumberField } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { formatClock, getDateKey } from '@/utils/days'

export type Moment = { dateKey: string; time: string }

function readMoment(): Moment {
  const now = new Date()
  return { dateKey: getDateKey(now), time: formatClock(now.getHours(), now.getMinutes()) }
}

type ReadingSheetProps = {
  title: string
  onClose: () => void
  /** Answers whether the reading was kept; nothing when a number can't be read, which its field says. */
  save: (moment: Moment) => Promise<boolean> | undefined
  children: ReactNode
}

/** The sheet for what was just measured: a reading belongs to the moment at which the sheet was opened. */
export function ReadingSheet({ title, onClose, save, children }: ReadingSheetProps) {
  const [moment] = useState(readMoment)
  return (
    <EditorSheet
      title={title}
      onClose={onClose}
      save={() => save(moment) ?? '请先改正标出的数字'}
      saveLabel="保存记录"
      beside={null}
    >
      <p className="nums">
        <Chip>
          {moment.dateKey} {moment.time}
        </Chip>
      </p>
      {children}
    </EditorSheet>
  )
}

type ReadingFieldProps = {
  label: string
  unit: string
  placeholder: string
  value: string
  onChange: (value: string) => void
}

export const ReadingField = ({ value, ...field }: ReadingFieldProps) => (
  <NumberField
    {...field}
    required
    className="figure large-text:text-heading"
    value={value}
    error={value.trim() && readMeasure(value) === undefined ? '请填写数字' : undefined}
  />
)
