import { type ReactNode, useState } from 'react'
import { readMeasure } from '@/services/wellness/bodyMetrics'
import { EditorSheet } from '@/ui/EditorSheet'
import { NumberField } from '@/ui/fields'
import { useNow } from '@/ui/hooks/useClock'
import { Chip } from '@/ui/measures'
import { formatClock, getDateKey, MINUTE_MS } from '@/utils/days'

export type Moment = { dateKey: string; time: string }

type ReadingSheetProps = {
  title: string
  onClose: () => void
  /**
   * Resolves to whether the reading was saved. Returns a message that says what to correct, or `undefined` if a number
   * is invalid, which its field reports.
   */
  save: (moment: Moment) => Promise<boolean> | string | undefined
  children: ReactNode
}

/**
 * A new reading gets the time at which the sheet was opened, which is closest to the measurement. If the sheet was left
 * open on another day, it gets the current time.
 */
export function ReadingSheet({ title, onClose, save, children }: ReadingSheetProps) {
  const now = useNow(MINUTE_MS)
  const [openedAt] = useState(now)
  const measuredAt = getDateKey(openedAt) === getDateKey(now) ? openedAt : now
  const moment: Moment = {
    dateKey: getDateKey(measuredAt),
    time: formatClock(measuredAt.getHours(), measuredAt.getMinutes()),
  }
  return (
    <EditorSheet
      title={title}
      onClose={onClose}
      save={() => save(moment) ?? '请先改正标出的数字'}
      saveLabel="保存记录"
      cancelButton={null}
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
