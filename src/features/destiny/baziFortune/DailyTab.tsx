import type { ReactNode } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useDailyYiJi } from '@/features/daily/fortune/useDailyYiJi'
import type { BaziDailyAnalysis } from '@/services/prompts/baziReadings'
import { Facts } from '@/ui/Facts'
import { Bar, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'
import { Activities } from '../Activities'
import { type FortuneBasis, useDailyAnalysis } from './fortuneReadings'

const SHOWN_ACTIVITIES = 6

const limitActivities = (activities: readonly string[], fallback: string) =>
  activities.length > 0 ? activities.slice(0, SHOWN_ACTIVITIES) : [fallback]

export function DailyTab(basis: FortuneBasis) {
  const { fortune, dateKey, day } = basis
  const { yi, ji } = useDailyYiJi(dateKey, day.pillars)
  return (
    <>
      <section className="pt-8">
        <div className="flex flex-wrap items-end justify-between gap-x-6 gap-y-5">
          <div>
            <Spoken text={`${fortune.overallScore} Energy Index`}>
              <Figure as="p" size="day" className="text-gold">
                {fortune.overallScore}
              </Figure>
              <p className="mt-2 text-faint text-label">Energy Index</p>
            </Spoken>
          </div>
          <Facts
            size="title"
            className="flex-[0_1_auto]"
            facts={[
              { name: '爱情', value: fortune.loveScore },
              { name: '事业', value: fortune.careerScore },
              { name: '健康', value: fortune.healthScore },
            ]}
          />
        </div>
        <Bar percent={fortune.overallScore} tint="gold" label="今日气场" className="mt-5" />
      </section>

      <section className="mt-section">
        <SectionHead title="今日锦囊指南" />
        <Advice items={fortune.suggestions} note="Auspicious Action" />
      </section>

      <section className="mt-section">
        <SectionHead title="今日禁忌" />
        <Activities name="忌" items={limitActivities(ji, '决策')} className="flex items-baseline gap-4 py-2" />
        <Activities name="宜" items={limitActivities(yi, '交际')} className="flex items-baseline gap-4 py-2" />
        <h3 className="mt-6 text-label text-soft">运势提醒</h3>
        <Advice items={fortune.attentions} note="Caution" />
      </section>

      <DailyAnalysis {...basis} />
    </>
  )
}

type AdviceProps = { items: FortuneBasis['fortune']['suggestions']; note: string }

const Advice = ({ items, note }: AdviceProps) => (
  <Rows as="ul">
    {items.map(({ icon, label }) => (
      <Row as="li" key={label}>
        <span className="emoji" aria-hidden>
          {icon}
        </span>
        <RowText note={note}>{label}</RowText>
      </Row>
    ))}
  </Rows>
)

function DailyAnalysis(basis: FortuneBasis) {
  const reading = useDailyAnalysis(basis)
  const { answer } = reading
  return (
    <div className="mt-section">
      <AiPanel
        title="AI 命理大师推演"
        reading={{ ...reading, answer: answer && formatAnalysis(answer) }}
        copyLabel="复制全文"
        local={basis.fortune.description}
        waiting="正在解析八字格局与今日星象..."
        fallback="AI解读生成失败，请稍后重试"
        draw={(text) => (answer ? <Analysis {...answer} /> : <p>{text}</p>)}
      />
    </div>
  )
}

const DEFAULT_VERDICT = '运势平稳，顺势而为。'

const AREAS = [
  ['career', '事业运势'],
  ['wealth', '财运分析'],
  ['relationship', '情感关系'],
  ['health', '健康提醒'],
] as const

/** Omits the parts that the AI answer lacks. */
function Analysis(analysis: BaziDailyAnalysis) {
  const { coreVerdict, elementEnergy, luckyMindset } = analysis
  const areas = AREAS.filter(([field]) => analysis[field])
  return (
    <div className="grid gap-5">
      <Part title="核心断语">
        <strong className="font-semibold">{coreVerdict || DEFAULT_VERDICT}</strong>
      </Part>
      {elementEnergy && <Part title="五行能量">{elementEnergy}</Part>}
      {areas.length > 0 && (
        <div className="grid grid-cols-2 gap-x-5 gap-y-5 border-line border-y py-5 text-small large-text:grid-cols-1">
          {areas.map(([field, title]) => (
            <Part key={field} title={title}>
              {analysis[field]}
            </Part>
          ))}
        </div>
      )}
      {luckyMindset && <Part title="开运指南">{luckyMindset}</Part>}
    </div>
  )
}

const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <div>
    <h4 className="text-gold text-label">{title}</h4>
    <p>{children}</p>
  </div>
)

/** The analysis as plain text, for copying. */
const formatAnalysis = (analysis: BaziDailyAnalysis) =>
  [
    analysis.coreVerdict || DEFAULT_VERDICT,
    analysis.elementEnergy && `五行能量：${analysis.elementEnergy}`,
    ...AREAS.map(([field, title]) => analysis[field] && `【${title}】：${analysis[field]}`),
    analysis.luckyMindset && `开运指南：${analysis.luckyMindset}`,
  ]
    .filter(Boolean)
    .join('\n\n')
