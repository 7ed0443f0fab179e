import { useState } from 'react'
import { type SleepRecord, sleepRecords } from '@/services/wellness/sleepRecords'
import { SleepTracker, sleepConfig } from '@/services/wellness/sleepTracker'
import { EditorSheet } from '@/ui/EditorSheet'
import { PickerField } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { Chip, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { formatClock } from '@/utils/days'

const SHOWN_RECORDS = 5
const GOOD_SLEEP_HOURS = 7

/** Edits the planned bedtime and wake-up time, and lists the last nights. */
export function SleepSettingsDialog({ onClose }: { onClose: () => void }) {
  const saved = useStored(sleepConfig)
  const [config, setConfig] = useState(saved)
  const records = useStored(sleepRecords)
  const newest = records.toSorted((a, b) => b.date.localeCompare(a.date)).slice(0, SHOWN_RECORDS)
  return (
    <EditorSheet
      title="睡眠设置与记录"
      onClose={onClose}
      save={() => SleepTracker.getInstance().setConfig(config)}
      saveLabel="保存设置"
      changed={config.bedtime !== saved.bedtime || config.wakeup !== saved.wakeup}
    >
      <section>
        <SectionHead title="目标作息" />
        <div className="grid gap-5">
          <PickerField
            type="time"
            label="入睡时间 (Bedtime)"
            value={config.bedtime}
            onChange={(bedtime) => setConfig({ ...config, bedtime })}
          />
          <PickerField
            type="time"
            label="起床时间 (Wakeup)"
            value={config.wakeup}
            onChange={(wakeup) => setConfig({ ...config, wakeup })}
          />
        </div>
        <p className="mt-4 text-faint text-label">
          * 系统会根据您的APP使用记录自动推算实际睡眠时长。若昨晚最后一次启动APP晚于21:00，将以该时间作为入睡点。
        </p>
      </section>
      <section>
        <SectionHead title="最近记录" />
        <Rows>
          {newest.map((record) => (
            <SleepRow key={record.date} record={record} />
          ))}
          {newest.length === 0 && <p className="py-5 text-small text-soft">暂无睡眠记录</p>}
        </Rows>
      </section>
    </EditorSheet>
  )
}

const SleepRow = ({ record }: { record: SleepRecord }) => (
  <Row>
    <RowText note={`${formatTime(record.bedtime)} - ${formatTime(record.wakeup)}`}>
      <span className="nums">{record.date}</span>
    </RowText>
    {record.isCalculated && <Chip>Auto</Chip>}
    <Figure size="heading" className={record.sleepDuration >= GOOD_SLEEP_HOURS ? 'text-jade' : 'text-ochre'}>
      {record.sleepDuration}h
    </Figure>
  </Row>
)

function formatTime(moment: string): string {
  const date = new Date(moment)
  return Number.isNaN(date.getTime()) ? '--' : formatClock(date.getHours(), date.getMinutes())
}
