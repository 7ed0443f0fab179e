import { ClipboardCheck, Download, Trash2, Upload } from 'lucide-react'
import { useMemo, useState } from 'react'
import { UnlessUrgent } from '@/blocks/wellness/UnlessUrgent'
import { pickFile, saveFile } from '@/platform/files'
import { flushText } from '@/platform/keyValueStore'
import { areAllSaved, isRecord, parseJson } from '@/platform/storedValue'
import { describeFailure } from '@/services/failures'
import type { UserProfile } from '@/services/profile/userProfile'
import { type ExerciseRecord, exerciseRecordStore } from '@/services/wellness/exerciseRecords'
import { AddButton } from '@/ui/AddButton'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button, IconButton } from '@/ui/buttons'
import { LineChart } from '@/ui/charts/LineChart'
import { deleteRecord, offerUndo } from '@/ui/deletion'
import { Facts } from '@/ui/Facts'
import { Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Figure, Ring } from '@/ui/measures'
import { alertDialog } from '@/ui/notices'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { PageMenu } from '@/ui/PageMenu'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'
import { alertIfNotSaved, DATA_UNCHANGED } from '@/ui/saving'
import { EmptyState } from '@/ui/states'
import { getDateKey } from '@/utils/days'
import { CustomTypes } from './CustomTypes'
import { ExerciseAssessment } from './ExerciseAssessment'
import { ExerciseEntry } from './ExerciseEntry'
import { compareDayWithTarget, summarizeWindow } from './exerciseSummary'

const SHOWN_RECORDS = 10

type Dialog = 'entry' | 'types' | 'assessment'

export function ExerciseTrackingScreen({ profile, onBack }: { profile: UserProfile; onBack: () => void }) {
  const records = useStored(exerciseRecordStore.records)
  const [dialog, setDialog] = useState<Dialog>()
  const close = () => setDialog(undefined)
  const assess = () => setDialog('assessment')
  return (
    <PageFrame
      title="运动追踪"
      onBack={onBack}
      actions={
        <PageMenu
          entries={[
            { icon: ClipboardCheck, label: '重新评估建议运动量', run: assess },
            { icon: Download, label: '导出记录', run: exportRecords },
            { icon: Upload, label: '导入记录', run: importRecords },
          ]}
        />
      }
    >
      <TodaySummary records={records} />
      <PeriodSummary records={records} />
      <AfterFirstPaint>
        <History records={records} onManageTypes={() => setDialog('types')} />
        <Panel as="section" className="mt-section mb-20">
          <p className="text-faint text-micro">Exercise Assessment</p>
          <h2 className="mt-1 font-display font-semibold text-heading">运动量智能评估</h2>
          <p className="mt-2 text-small text-soft">基于体质与身体现状，量身定制每日运动目标。</p>
          <Button small className="mt-4" onClick={assess}>
            开始评估
          </Button>
        </Panel>
      </AfterFirstPaint>
      <AddButton label="记录运动" onClick={() => setDialog('entry')} />
      <ExerciseEntry
        isOpen={dialog === 'entry'}
        onClose={close}
        onNewType={() => setDialog('types')}
        profile={profile}
      />
      <CustomTypes isOpen={dialog === 'types'} onClose={close} />
      <ExerciseAssessment isOpen={dialog === 'assessment'} onClose={close} bodyType={profile.bodyType} />
    </PageFrame>
  )
}

async function exportRecords() {
  try {
    await saveFile(`exercise_records_${getDateKey()}.json`, exerciseRecordStore.exportData())
  } catch (error) {
    void alertDialog('导出失败', describeFailure(error))
  }
}

/** Whether a text is an exercise export. `importData` also accepts other exports, but imports nothing from them. */
function isExerciseExport(text: string) {
  const data = parseJson(text)
  return isRecord(data) && ('records' in data || 'customTypes' in data)
}

async function importRecords() {
  const file = await pickFile('application/json,.json')
  if (!file) return
  const text = await file.text().catch(() => '')
  const isImported = isExerciseExport(text) && exerciseRecordStore.importData(text)
  if (!isImported) {
    return void alertDialog('导入失败', '这个文件里没有可用的运动记录。原来的记录没有变动。')
  }
  const { records, customTypes } = exerciseRecordStore
  const saving = areAllSaved([flushText(records.key), flushText(customTypes.key)])
  if (!(await alertIfNotSaved(saving, DATA_UNCHANGED))) return exerciseRecordStore.undoImport()
  offerUndo(`导入完成，现有 ${exerciseRecordStore.getRecords().length} 条运动记录`, exerciseRecordStore.undoImport)
}

type RecordsProps = { records: readonly ExerciseRecord[] }

function TodaySummary({ records }: RecordsProps) {
  const today = useToday()
  const target = useStored(exerciseRecordStore.target)
  const { burned, percent, remaining, over } = compareDayWithTarget(records, today, target)
  return (
    <section className="mt-6">
      <SectionHead title="今日运动概览" subtitle="Exercise Summary" />
      <div className="flex flex-wrap items-center gap-5">
        <Ring percent={percent} tint="jade" size={116}>
          <Figure size="figure">{percent}%</Figure>
          <span className="mt-1 text-faint text-label">完成度</span>
        </Ring>
        <div className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))] text-body">
          <UnlessUrgent>
            {burned >= target
              ? '太棒了！今日运动目标已达成，继续保持活力。'
              : `还需燃烧 ${remaining} kcal 即可达到今日建议运动量。`}
          </UnlessUrgent>
        </div>
      </div>
      <Facts
        className="mt-6 border-line border-y py-5"
        facts={[
          { name: '已消耗', value: burned, unit: 'kcal', leads: true },
          { name: '今日目标', value: target, unit: 'kcal' },
          { name: '差额', value: remaining > 0 ? `-${remaining}` : `+${over}`, unit: 'kcal' },
        ]}
      />
    </section>
  )
}

const PERIODS = {
  week: { name: '本周', tab: '周', days: 7 },
  month: { name: '本月', tab: '月', days: 30 },
}
type Period = keyof typeof PERIODS
const TABS = (Object.keys(PERIODS) as Period[]).map((id) => ({ id, label: PERIODS[id].tab }))

function PeriodSummary({ records }: RecordsProps) {
  const today = useToday()
  const [period, setPeriod] = useState<Period>('week')
  const { name, days: length } = PERIODS[period]
  const { days, calories, minutes, average } = useMemo(
    () => summarizeWindow(records, today, length),
    [records, today, length],
  )
  const highest = Math.max(1, ...days.map(({ value }) => value))
  return (
    <>
      <Facts
        className="mt-8"
        facts={[
          { name: `${name}消耗`, value: calories, unit: 'kcal', note: `Avg: ${average} kcal/day` },
          {
            name: `${name}运动`,
            value: minutes,
            unit: 'min',
            note: `Total: ${Math.floor(minutes / 60)}h ${minutes % 60}m`,
          },
        ]}
      />
      {records.length > 0 && (
        <AfterFirstPaint>
          <section className="mt-section">
            <SectionHead title="燃烧趋势" />
            <Tabs label="燃烧趋势" value={period} tabs={TABS} onChange={setPeriod} />
            <div className="mt-5">
              <LineChart
                label={`最近 ${length} 天每天消耗的千卡`}
                series={[{ name: '消耗', points: days, tint: 'jade' }]}
                domain={[0, highest]}
              />
            </div>
          </section>
        </AfterFirstPaint>
      )}
    </>
  )
}

function History({ records, onManageTypes }: RecordsProps & { onManageTypes: () => void }) {
  const today = useToday()
  return (
    <section className="mt-section">
      <SectionHead title="历史运动记录">
        <Button kind="link" onClick={onManageTypes}>
          管理自定义
        </Button>
      </SectionHead>
      <Rows as="ul">
        {records
          .slice(-SHOWN_RECORDS)
          .reverse()
          .map((record) => {
            const note = `${record.date === today ? '今天' : record.date} · ${record.duration} min`
            return (
              <Row as="li" key={record.id}>
                <Spoken text={`${record.type}，${note}，${record.calories} kcal`}>
                  <RowText written="title" note={note}>
                    {record.type}
                  </RowText>
                  <span className="text-right text-faint text-micro">
                    <Figure size="title" className="block text-paper">
                      {record.calories}
                    </Figure>
                    KCAL BURNT
                  </span>
                </Spoken>
                <IconButton
                  icon={Trash2}
                  size={18}
                  label={`删除 ${record.type}，${note}`}
                  className="at-edge"
                  onClick={() => deleteRecord(exerciseRecordStore.records, record, record.type)}
                />
              </Row>
            )
          })}
      </Rows>
      {records.length === 0 && <EmptyState emblem="动" heading="暂无运动记录" text="Stay Active, stay healthy" />}
    </section>
  )
}
