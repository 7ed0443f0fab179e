import { Plus } from 'lucide-react'
import { useState } from 'react'
import { SavedReadingAdvice } from '@/blocks/wellness/ReadingAdvice'
import { adviseGlucose } from '@/services/wellness/criticalReadings'
import { type BloodGlucoseRecord, findNewest, sortByMoment, vitalsStore } from '@/services/wellness/vitals'
import { Button } from '@/ui/buttons'
import { LineChart } from '@/ui/charts/LineChart'
import { deleteRecord } from '@/ui/deletion'
import { useStored } from '@/ui/hooks/useStored'
import { Bar, Chip, Figure } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { LongRows } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { tintStyle } from '@/ui/tint'
import { BloodGlucoseEntry } from './BloodGlucoseEntry'
import { GLUCOSE_READING_TYPES, GLUCOSE_TYPES, gradeGlucose } from './grades'
import { ReadingRow } from './ReadingRow'

type RecordsProps = { records: readonly BloodGlucoseRecord[] }

export function BloodGlucoseScreen({ onBack }: { onBack: () => void }) {
  const records = sortByMoment(useStored(vitalsStore.bloodGlucoses))
  const [isEntering, setIsEntering] = useState(false)
  const addButton = (
    <Button small icon={Plus} onClick={() => setIsEntering(true)}>
      记录血糖
    </Button>
  )
  return (
    <PageFrame title="血糖记录" subtitle="Blood Glucose" onBack={onBack} actions={addButton}>
      <p className="border-line border-b py-3 text-small text-soft">控糖要点：均衡膳食，规律运动</p>
      <Latest record={findNewest(records)} />
      <Trend records={records.slice(-CHART_RECORDS)} />
      <TypeShares records={records} />
      <section className="mt-section">
        <SectionHead title="历史记录" />
        <LongRows items={records.toReversed()} draw={(record) => <BloodGlucoseRow key={record.id} record={record} />} />
        {records.length === 0 && (
          <EmptyState fills emblem="糖" heading="还没有血糖记录" text="点右上角的「记录血糖」，记下第一次测量。">
            {addButton}
          </EmptyState>
        )}
      </section>
      <BloodGlucoseEntry isOpen={isEntering} onClose={() => setIsEntering(false)} />
    </PageFrame>
  )
}

function Latest({ record }: { record: BloodGlucoseRecord | undefined }) {
  const grade = record && gradeGlucose(record.value, record.type)
  return (
    <section className="mt-6">
      <h2 className="text-faint text-label">最近记录 ({record ? GLUCOSE_READING_TYPES[record.type].label : '--'})</h2>
      <p className="mt-4 flex flex-wrap items-baseline gap-x-2 gap-y-3">
        <Figure size="display">{record?.value ?? '--'}</Figure>
        <span className="text-faint text-small">mmol/L</span>
        {grade && (
          <span className="ml-auto text-small text-soft">
            状态：
            <span className="text-(--tint)" style={tintStyle(grade.tint)}>
              {grade.label}
            </span>
          </span>
        )}
      </p>
      <SavedReadingAdvice reading={record} advice={record && adviseGlucose(record.value)} />
    </section>
  )
}

const CHART_RECORDS = 15
/** In mmol/L. The axis covers at least these values. */
const DEFAULT_DOMAIN = [0, 15]

function Trend({ records }: RecordsProps) {
  if (records.length === 0) return null
  const values = records.map(({ value }) => value)
  const { fasting, after_meal } = GLUCOSE_READING_TYPES
  return (
    <section className="mt-section">
      <SectionHead title="血糖趋势 (近期)" />
      <LineChart
        label={`近 ${CHART_RECORDS} 条血糖`}
        series={[
          {
            name: '血糖',
            tint: 'accent-health',
            points: records.map(({ dateKey, time, value }) => ({ label: `${dateKey.slice(5)} ${time}`, value })),
          },
        ]}
        limits={[
          { value: fasting.highest, label: `空腹上限${fasting.highest}` },
          { value: after_meal.highest, label: `餐后上限${after_meal.highest}` },
        ]}
        domain={[Math.min(...DEFAULT_DOMAIN, ...values), Math.max(...DEFAULT_DOMAIN, ...values)]}
        height={206}
        describe={(value) => `${value} mmol/L`}
      />
    </section>
  )
}

const TypeShares = ({ records }: RecordsProps) => (
  <ul className="mt-8 grid grid-cols-5 gap-3 border-line border-y py-5 large-text:grid-cols-2">
    {GLUCOSE_TYPES.map((type) => {
      const { label, tint } = GLUCOSE_READING_TYPES[type]
      const count = records.filter((record) => record.type === type).length
      return (
        <li key={type} className="flex flex-col gap-1">
          <span className="text-label text-soft">{label}</span>
          <span className="nums text-faint text-micro">{count} 记录</span>
          <Bar percent={records.length && (count / records.length) * 100} tint={tint} className="mt-1" />
        </li>
      )
    })}
  </ul>
)

function BloodGlucoseRow({ record }: { record: BloodGlucoseRecord }) {
  const { dateKey, time, value, type } = record
  const { label, tint } = GLUCOSE_READING_TYPES[type]
  const grade = gradeGlucose(value, type)
  const name = `${dateKey} ${time} 的血糖`
  return (
    <ReadingRow
      dateKey={dateKey}
      time={time}
      value={`${value} mmol/L`}
      details={`${grade.label}，${label}`}
      onDelete={() => deleteRecord(vitalsStore.bloodGlucoses, record, name)}
    >
      <span className="flex-1 whitespace-nowrap">
        <Figure size="heading">{value}</Figure> <span className="text-faint text-micro">mmol/L</span>
        <span className="block text-(--tint) text-label" style={tintStyle(grade.tint)}>
          {grade.label}
        </span>
      </span>
      <Chip tint={tint}>{label}</Chip>
    </ReadingRow>
  )
}
