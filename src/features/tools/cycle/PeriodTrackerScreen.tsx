import { Plus } from 'lucide-react'
import { useState } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { generatePeriodAdvice } from '@/services/prompts/cycle'
import {
  PERIOD_PHASES,
  type PeriodPhase,
  type PeriodRecord,
  periodTrackerService,
} from '@/services/wellness/periodTracker'
import { IconButton } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Chip, Figure, Ring } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import type { Tint } from '@/ui/tint'
import { noonOf, parseDateKey } from '@/utils/days'
import { AddPeriod } from './AddPeriod'
import { getCycleDay, getCyclePercent } from './cycleDay'

const TABS = [
  { id: 'overview', label: '状态概览' },
  { id: 'stats', label: '数据统计' },
] as const

export function PeriodTrackerScreen({ onBack }: { onBack: () => void }) {
  const records = useStored(periodTrackerService.records)
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('overview')
  const [adding, setAdding] = useState(false)
  return (
    <PageFrame
      title="经期助手"
      onBack={onBack}
      actions={<IconButton icon={Plus} label="添加经期记录" size={24} onClick={() => setAdding(true)} />}
    >
      <Tabs label="内容" value={tab} tabs={TABS} onChange={setTab} />
      {tab === 'overview' ? <Overview records={records} /> : <Statistics records={records} />}
      {adding && <AddPeriod onClose={() => setAdding(false)} />}
    </PageFrame>
  )
}

type RecordsProps = { records: readonly PeriodRecord[] }

const PHASES = Object.keys(PERIOD_PHASES) as PeriodPhase[]

const PHASE_TINTS: Record<PeriodPhase, Tint> = {
  menstrual: 'accent-health',
  follicular: 'jade',
  ovulatory: 'ochre',
  luteal: 'accent-healing',
}

function Overview({ records }: RecordsProps) {
  const today = useToday()
  const cycleDay = getCycleDay(records, today)
  const phase = cycleDay === undefined ? undefined : periodTrackerService.getPhaseForDate(noonOf(parseDateKey(today)!))
  const percent = getCyclePercent(cycleDay, periodTrackerService.getStats().averageCycleLength)
  const prediction = periodTrackerService.getPrediction()
  return (
    <>
      <section className="flex flex-col items-center gap-5 pt-8 text-center">
        <Ring percent={percent} tint={phase && PHASE_TINTS[phase]} size={220}>
          {phase && <Chip tint={PHASE_TINTS[phase]}>{PERIOD_PHASES[phase].label}</Chip>}
          {cycleDay === undefined ? (
            <span className="my-2 font-display text-title">{records.length > 0 ? '尚未开始' : '暂无数据'}</span>
          ) : (
            <span className="my-2 text-small text-soft">
              第{' '}
              <Figure size="display" className="text-paper">
                {cycleDay}
              </Figure>{' '}
              天
            </span>
          )}
          <span className="nums text-faint text-micro">周期进度 {percent}%</span>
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
      <div className="mt-section">
        {phase ? (
          <Advice phase={phase} count={records.length} />
        ) : (
          <section className="ai">
            <div className="ai-head">
              <h3>AI 健康洞察</h3>
            </div>
            <p className="ai-text">
              {records.length > 0
                ? '经期开始后，这里会有 AI 健康分析与建议'
                : '记录一次月经数据，即可解锁 AI 健康分析与建议'}
            </p>
          </section>
        )}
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

/** So many records it takes to tell how regular they are. */
const ENOUGH_RECORDS = 3

const USUAL_ADVICE = '你的身体正在经历微妙的变化，记得多喝热水，保持愉悦的心情。'

function Advice({ phase, count }: { phase: PeriodPhase; count: number }) {
  const { regularity, ...averages } = periodTrackerService.getStats()
  const reading = useAiAnswer({
    id: `period_advice_${phase}_${count}`,
    ask: () => generatePeriodAdvice({ ...averages, phase, ...(count >= ENOUGH_RECORDS && { regularity }) }),
    auto: true,
  })
  return (
    <AiPanel title="AI 健康洞察" reading={reading} local={USUAL_ADVICE} waiting="AI 正在分析您的身体数据...">
      <p className="mt-4 flex flex-wrap gap-2">
        {['饮食', '运动', '情绪'].map((subject) => (
          <Chip key={subject} line>
            {subject}
          </Chip>
        ))}
      </p>
    </AiPanel>
  )
}

const REGULARITY = { very_regular: '非常规律', regular: '比较规律', irregular: '波动较大' }

function Statistics({ records }: RecordsProps) {
  const { averageCycleLength, averageDuration, regularity } = periodTrackerService.getStats()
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
        <Chip>{records.length >= ENOUGH_RECORDS ? REGULARITY[regularity] : '--'}</Chip>
      </p>
      <section className="mt-section">
        <SectionHead title="历史记录" />
        <Rows as="ul">
          {records.toReversed().map(({ id, startDate, duration, cycleLength }) => (
            <Row as="li" key={id}>
              <RowText note={`持续 ${duration} 天`}>
                <span className="nums">{startDate}</span>
              </RowText>
              <span className="nums text-small text-soft">周期 {cycleLength > 0 ? `${cycleLength} 天` : '--'}</span>
            </Row>
          ))}
        </Rows>
        {!hasRecords && <EmptyState emblem="月" heading="还没有经期记录，无法生成统计报表" />}
      </section>
      <p className="mt-section text-faint text-label">
        记录只保存在这台设备上，可以在设置的数据中心导出备份。获取 AI 建议时，只会发送平均天数、规律性和当前阶段。
      </p>
    </>
  )
}
