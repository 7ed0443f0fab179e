import { Plus } from 'lucide-react'
import { useState } from 'react'
import { SavedReadingAdvice } from '@/blocks/wellness/ReadingAdvice'
import { adviseBloodPressure, advisePulse } from '@/services/wellness/criticalReadings'
import { type BloodPressureRecord, findNewest, sortByMoment, vitalsStore } from '@/services/wellness/vitals'
import { Button } from '@/ui/buttons'
import { LineChart } from '@/ui/charts/LineChart'
import { deleteRecord } from '@/ui/deletion'
import { Facts } from '@/ui/Facts'
import { Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Chip, Figure } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { LongRows } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { BloodPressureEntry } from './BloodPressureEntry'
import { countBloodPressures, gradeBloodPressure, HIGH_DIASTOLIC, HIGH_SYSTOLIC, PERIODS, type Period } from './grades'
import { ReadingRow } from './ReadingRow'

type RecordsProps = { records: readonly BloodPressureRecord[] }

export function BloodPressureScreen({ onBack }: { onBack: () => void }) {
  const records = sortByMoment(useStored(vitalsStore.bloodPressures))
  const [isEntering, setIsEntering] = useState(false)
  const addButton = (
    <Button small icon={Plus} onClick={() => setIsEntering(true)}>
      记录血压
    </Button>
  )
  return (
    <PageFrame title="血压记录" subtitle="Blood Pressure" onBack={onBack} actions={addButton}>
      <p className="border-line border-b py-3 text-small text-soft">测量频次：3-5天/周</p>
      <Latest record={findNewest(records)} />
      <PeriodView records={records} />
      <section className="mt-section">
        <SectionHead title="历史明细" subtitle={`COUNT: ${records.length}`} />
        <LongRows
          items={records.toReversed()}
          draw={(record) => <BloodPressureRow key={record.id} record={record} />}
        />
        {records.length === 0 && (
          <EmptyState fills emblem="脉" heading="还没有血压记录" text="点右上角的「记录血压」，记下第一次测量。">
            {addButton}
          </EmptyState>
        )}
      </section>
      <BloodPressureEntry isOpen={isEntering} onClose={() => setIsEntering(false)} />
    </PageFrame>
  )
}

const Latest = ({ record }: { record: BloodPressureRecord | undefined }) => (
  <section className="mt-6">
    <h2 className="nums text-faint text-label">最近记录：{record ? `${record.dateKey} ${record.time}` : '--'}</h2>
    <dl className="mt-4 flex flex-wrap items-end gap-x-7 gap-y-4 *:flex *:flex-col-reverse *:gap-3">
      <div>
        <dt className="text-label text-soft">高压</dt>
        <Figure as="dd" size="display">
          {record?.systolic ?? '--'}
        </Figure>
      </div>
      <div>
        <dt className="text-label text-soft">低压</dt>
        <Figure as="dd" size="display">
          {record?.diastolic ?? '--'}
        </Figure>
      </div>
      <div className="ml-auto text-right">
        <dt className="text-label text-soft">心率</dt>
        <Figure as="dd" size="figure" className="text-soft">
          {record?.pulse ?? '--'}
        </Figure>
      </div>
    </dl>
    <SavedReadingAdvice reading={record} advice={record && adviseBloodPressure(record.systolic, record.diastolic)} />
    <SavedReadingAdvice reading={record} advice={advisePulse(record?.pulse)} />
  </section>
)

const CHART_RECORDS = 10
/** In mmHg, and beats per minute. The axis covers at least these values. */
const DEFAULT_DOMAIN = [40, 160]

/** The period only applies to the counts, not to the chart of the newest readings. */
function PeriodView({ records }: RecordsProps) {
  const today = useToday()
  const [period, setPeriod] = useState<Period>('week')
  const counts = countBloodPressures(records, period, today)
  return (
    <section className="mt-7">
      <Tabs label="统计周期" value={period} tabs={PERIODS} onChange={setPeriod} />
      <p className="nums mt-4 flex items-center justify-between text-faint text-label">
        <Chip>{today}</Chip>全部记录
      </p>
      <Trend records={records.slice(-CHART_RECORDS)} />
      <Facts
        className="mt-8 border-line border-y py-5"
        facts={[
          { name: '血压正常', value: counts.normal, tint: 'jade' },
          { name: '正常高值', value: counts.highNormal, tint: 'azure' },
          { name: '血压偏高', value: counts.raised, tint: 'ochre' },
          { name: '低压偏高', value: counts.onlyDiastolic, tint: 'ochre' },
        ]}
      />
    </section>
  )
}

function Trend({ records }: RecordsProps) {
  if (records.length === 0) return null
  const toPoints = (name: 'systolic' | 'diastolic' | 'pulse') =>
    records.map((record) => ({ label: `${record.dateKey.slice(5)} ${record.time}`, value: record[name] }))
  const values = records.flatMap(({ systolic, diastolic, pulse }) => [systolic, diastolic, pulse])
  return (
    <div className="mt-4">
      <LineChart
        label={`近 ${CHART_RECORDS} 条血压和心率`}
        series={[
          { name: '高压', tint: 'azure', points: toPoints('systolic') },
          { name: '低压', tint: 'jade', points: toPoints('diastolic') },
          { name: '心率', tint: 'accent-health', secondary: true, points: toPoints('pulse') },
        ]}
        limits={[
          { value: HIGH_SYSTOLIC, label: `高压${HIGH_SYSTOLIC}` },
          { value: HIGH_DIASTOLIC, label: `低压${HIGH_DIASTOLIC}` },
        ]}
        domain={[Math.min(...DEFAULT_DOMAIN, ...values), Math.max(...DEFAULT_DOMAIN, ...values)]}
        height={206}
        describe={(systolic, index) => `${systolic}/${records[index]!.diastolic} · ${records[index]!.pulse} BPM`}
      />
      <p className="mt-2 text-faint text-label">{`本次展示近 ${CHART_RECORDS} 条数据趋势`}</p>
    </div>
  )
}

function BloodPressureRow({ record }: { record: BloodPressureRecord }) {
  const { dateKey, time, systolic, diastolic, pulse } = record
  const grade = gradeBloodPressure(systolic, diastolic)
  const name = `${dateKey} ${time} 的血压`
  return (
    <ReadingRow
      dateKey={dateKey}
      time={time}
      value={`${systolic}/${diastolic} mmHg`}
      details={`${pulse} BPM，${grade.label}`}
      onDelete={() => deleteRecord(vitalsStore.bloodPressures, record, name)}
    >
      <span className="flex-1 whitespace-nowrap">
        <Figure size="heading">
          {systolic} / {diastolic}
        </Figure>{' '}
        <span className="text-faint text-micro">mmHg</span>
        <span className="nums block text-label text-soft">{pulse} BPM</span>
      </span>
      <Chip tint={grade.tint}>{grade.label}</Chip>
    </ReadingRow>
  )
}
