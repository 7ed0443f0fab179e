import { ChevronLeft, ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Chip } from '@/ui/measures'
import { moveDay, parseDateKey } from '@/utils/days'
import { CrystalDiaryForm, hasUnsavedDraft } from './CrystalDiaryForm'
import { CrystalDiaryPage } from './CrystalDiaryPage'
import { type CrystalLogEntry, crystalLogs, findCrystalLog } from './crystalDiary'

/** A diary with one entry a day: the crystal, and the mood before and after. */
export function CrystalDiaryView() {
  const today = useToday()
  const [date, setDate] = useState(today)
  const [lastToday, setLastToday] = useState(today)
  const log = findCrystalLog(useStored(crystalLogs), date)
  if (today !== lastToday) {
    setLastToday(today)
    // At midnight, moves on to the new day, unless the entry has unsaved changes, which `useChosenDay` doesn't know.
    if (date === lastToday && !hasUnsavedDraft(date, log)) setDate(today)
  }
  const { year, month, day } = parseDateKey(date)!
  return (
    <div className="pt-3">
      <div className="flex items-center justify-between">
        <IconButton icon={ChevronLeft} label="前一天" className="-ml-3" onClick={() => setDate(moveDay(date, -1))} />
        <h2 className="flex flex-wrap items-center justify-center gap-x-2 font-display font-semibold text-heading">
          <span aria-live="polite">
            {year}年{month}月{day}日
          </span>
          {date === today && <Chip tint="gold">今天</Chip>}
        </h2>
        <IconButton
          icon={ChevronRight}
          label="后一天"
          className="at-edge"
          disabled={date === today}
          onClick={() => setDate(moveDay(date, 1))}
        />
      </div>
      <DiaryDay key={date} date={date} log={log} />
    </div>
  )
}

function DiaryDay({ date, log }: { date: string; log: CrystalLogEntry | undefined }) {
  const [isEditing, setIsEditing] = useState(() => hasUnsavedDraft(date, log))
  return log && !isEditing ? (
    <CrystalDiaryPage log={log} onEdit={() => setIsEditing(true)} />
  ) : (
    <CrystalDiaryForm date={date} log={log} onDone={() => setIsEditing(false)} />
  )
}
