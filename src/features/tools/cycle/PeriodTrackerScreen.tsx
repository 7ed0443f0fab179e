import { Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import type { AiAnswer } from '@/blocks/ai/useAiAnswer'
import { useNewestAnswer } from '@/blocks/ai/useNewestAnswer'
import { generatePeriodAdvice } from '@/services/prompts/cycle'
import {
  getPeriodPhase,
  getPeriodStats,
  PERIOD_PHASES,
  type PeriodPhase,
  type PeriodRecord,
  periodTrackerService,
  predictPeriod,
} from '@/services/wellness/periodTracker'
import { Button, IconButton } from '@/ui/buttons'
import { offerUndo } from '@/ui/deletion'
import { Facts } from '@/ui/Facts'
import { Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Chip, Chips, Figure, Ring } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'
import { alertIfNotSaved, DATA_UNCHANGED } from '@/ui/saving'
import { EmptyState } from '@/ui/states'
import type { Tint } from '@/ui/tint'
import { noonOf, parseDateKey } from '@/utils/days'
import { AddPeriod } from './AddPeriod'
import { getCycleDay, getCyclePercent, isOutdated } from './cycleDay'

const TABS = [
  { id: 'overview', label: '状态概览' },
  { id: 'stats', label: '数据统计' },
] as const

export function PeriodTrackerScreen({ onBack }: { onBack: () => void }) {
  const records = useStored(periodTrackerService.records)
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('overview')
  const [isAdding, setIsAdding] = useState(false)
  const openForm = () => setIsAdding(true)
  const status = useCycleStatus(records)
  const advice = useAdvice(status.phase, records)
  return (
    <PageFrame
      title="经期助手"
      onBack={onBack}
      actions={<IconButton icon={Plus} label="添加经期记录" size={24} onClick={openForm} />}
    >
      <Tabs label="内容" value={tab} tabs={TABS} onChange={setTab} />
      {tab === 'overview' ? (
        <Overview hasRecords={records.length > 0} status={status} advice={advice} onAdd={openForm} />
      ) : (
        <Statistics records={records} />
      )}
      {isAdding && <AddPeriod onClose={() => setIsAdding(false)} />}
    </PageFrame>
  )
}

/** Today's day and phase of the cycle, and the prediction of the next period. */
function useCycleStatus(records: readonly PeriodRecord[]) {
  const today = useToday()
  const { averageCycleLength } = getPeriodStats(records)
  const cycleDay = getCycleDay(records, today)
  if (isOutdated(cycleDay, averageCycleLength)) return { isOutdated: true, percent: 0 }
  return {
    isOutdated: false,
    cycleDay,
    percent: getCyclePercent(cycleDay, averageCycleLength),
    phase: cycleDay === undefined ? undefined : getPeriodPhase(records, noonOf(parseDateKey(today)!)),
    prediction: predictPeriod(records),
  }
}

const MIN_RECORDS_FOR_REGULARITY = 3

function useAdvice(phase: PeriodPhase | undefined, records: readonly PeriodRecord[]): AiAnswer<string> {
  const { regularity, ...averages } = getPeriodStats(records)
  return useNewestAnswer({
    // Without the averages: a new period leads to another request, but not each correction of an earlier one.
    id: `period_advice_${phase}_${records.length}`,
    ask: async () => {
      if (!phase) return null
      const isRegularityKnown = records.length >= MIN_RECORDS_FOR_REGULARITY
      return generatePeriodAdvice({ ...averages, phase, ...(isRegularityKnown && { regularity }) })
    },
    auto: phase !== undefined,
  })
}

const PHASES = Object.keys(PERIOD_PHASES) as PeriodPhase[]

/** The colours of `PERIOD_PHASES` as tints, as `Ring` and `Chip` accept only these. */
const PHASE_TINTS: Record<PeriodPhase, Tint> = {
  menstrual: 'accent-health',
  follicular: 'jade',
  ovulatory: 'ochre',
  luteal: 'accent-healing',
}

type OverviewProps = {
  hasRecords: boolean
  status: ReturnType<typeof useCycleStatus>
  advice: AiAnswer<string>
  onAdd: () => void
}

function Overview({ hasRecords, status, advice, onAdd }: OverviewProps) {
  const { cycleDay, phase, percent, prediction } = status
  return (
    <>
      <section className="flex flex-col items-center gap-5 pt-8 text-center">
        <Ring percent={percent} tint={phase && PHASE_TINTS[phase]} size={220}>
          {phase && <Chip tint={PHASE_TINTS[phase]}>{PERIOD_PHASES[phase].label}</Chip>}
          {cycleDay === undefined ? (
            <span className="my-2 font-display text-title">{describeMissingDay(hasRecords, status.isOutdated)}</span>
          ) : (
            <span className="my-2 text-small text-soft">
              第{' '}
              <Figure size="display" className="text-paper">
                {cycleDay}
              </Figure>{' '}
              天
            </span>
          )}
          {!status.isOutdated && <span className="nums text-faint text-micro">周期进度 {percent}%</span>}
        </Ring>
        {phase && <p className="text-small text-soft">{PERIOD_PHASES[phase].description}</p>}
      </section>
      <Facts
        className="mt-8 border-line border-y py-5"
        size="title"
        facts={[
          { name: '预计下次', value: prediction?.nextPeriodStart ?? '记录后开启预测' },
          { name: '排卵日', value: prediction?.ovulationDate ?? '---' },
        ]}
      />
      {prediction && <p className="mt-3 text-faint text-label">预测仅供参考，不能用来避孕；漏记的经期请补上</p>}
      <div className="mt-section">
        <Advice hasRecords={hasRecords} status={status} advice={advice} onAdd={onAdd} />
      </div>
      <section className="mt-section">
        <SectionHead title="生理常识" />
        <Rows as="ul">
          {PHASES.map((each) => (
            <Row as="li" key={each} className={phase && each !== phase ? 'text-soft' : ''}>
              <i className="size-2 flex-none rounded-full" style={{ background: PERIOD_PHASES[each].color }} />
              <RowText note={PERIOD_PHASES[each].description}>{PERIOD_PHASES[each].label}</RowText>
              {each === phase && <Chip tint={PHASE_TINTS[each]}>当前</Chip>}
            </Row>
          ))}
        </Rows>
      </section>
    </>
  )
}

/** The AI advice for the current phase, or what to do to get it. */
function Advice({ hasRecords, status, advice, onAdd }: OverviewProps) {
  if (status.isOutdated)
    return (
      <div className="grid justify-items-start gap-4">
        <p>距离上次记录的经期已经很久，现在处在哪个阶段无从推算。补上最近一次经期，预测和建议就会回来。</p>
        <Button onClick={onAdd}>记录新的经期</Button>
      </div>
    )
  if (status.phase)
    return (
      <AiPanel
        title="AI 健康洞察"
        reading={advice}
        local={LOCAL_ADVICE}
        copiesLocal
        waiting="AI 正在分析您的身体数据..."
      >
        <Chips words={['饮食', '运动', '情绪']} line className="mt-4" />
      </AiPanel>
    )
  return (
    <section className="ai">
      <div className="ai-head">
        <h3>AI 健康洞察</h3>
      </div>
      <p className="ai-text">
        {hasRecords ? '经期开始后，这里会有 AI 健康分析与建议' : '记录一次月经数据，即可解锁 AI 健康分析与建议'}
      </p>
    </section>
  )
}

/** Shown instead of the day of the cycle. */
function describeMissingDay(hasRecords: boolean, isOutdated: boolean): string {
  if (isOutdated) return '等待新记录'
  return hasRecords ? '尚未开始' : '暂无数据'
}

const LOCAL_ADVICE = '你的身体正在经历微妙的变化，记得多喝热水，保持愉悦的心情。'

const REGULARITY_LABELS = { very_regular: '非常规律', regular: '比较规律', irregular: '波动较大' }

/** Not `deleteRecord` of `ui/`: the service also updates the lengths of the neighbouring cycles. */
async function remove(record: PeriodRecord) {
  const deleting = periodTrackerService.deleteRecord(record.id)
  const restore = () => void alertIfNotSaved(periodTrackerService.setRecord(record.id, record))
  const closeUndo = offerUndo(`已删除 ${record.startDate} 的记录`, restore)
  const isDeleted = await alertIfNotSaved(deleting, DATA_UNCHANGED)
  if (!isDeleted) closeUndo()
}

const describeCycle = ({ cycleLength }: PeriodRecord) => (cycleLength > 0 ? `${cycleLength} 天` : '--')

function Statistics({ records }: { records: readonly PeriodRecord[] }) {
  const { averageCycleLength, averageDuration, regularity } = getPeriodStats(records)
  const hasRecords = records.length > 0
  return (
    <>
      <Facts
        className="py-6"
        facts={[
          { name: '平均周期', value: hasRecords ? averageCycleLength : '--', unit: '天' },
          { name: '经期长度', value: hasRecords ? averageDuration : '--', unit: '天' },
        ]}
      />
      <p className="flex flex-wrap items-center justify-between gap-x-3 border-line border-y py-4">
        历史规律性
        <Chip>{records.length >= MIN_RECORDS_FOR_REGULARITY ? REGULARITY_LABELS[regularity] : '--'}</Chip>
      </p>
      <section className="mt-section">
        <SectionHead title="历史记录" />
        <Rows as="ul">
          {records.toReversed().map((record) => (
            <Row as="li" key={record.id}>
              <Spoken text={`${record.startDate}，持续 ${record.duration} 天，周期 ${describeCycle(record)}`}>
                <RowText note={`持续 ${record.duration} 天`}>
                  <span className="nums">{record.startDate}</span>
                </RowText>
                <span className="nums text-small text-soft">周期 {describeCycle(record)}</span>
              </Spoken>
              <IconButton
                icon={Trash2}
                label={`删除 ${record.startDate}`}
                title="删除"
                size={18}
                className="at-edge"
                onClick={() => remove(record)}
              />
            </Row>
          ))}
        </Rows>
        {!hasRecords && <EmptyState emblem="月" heading="还没有经期记录，无法生成统计报表" />}
      </section>
      <p className="mt-section text-faint text-label">
        记录只保存在这台设备上，可以在「用户 · 数据/知识」导出备份。获取 AI 建议时，只会发送平均天数、规律性和当前阶段。
      </p>
    </>
  )
}
