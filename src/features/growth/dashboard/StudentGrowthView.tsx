import { Award } from 'lucide-react'
import { useState } from 'react'
import { BarChart } from '@/ui/charts/BarChart'
import { Facts } from '@/ui/Facts'
import { Tabs } from '@/ui/fields'
import { Bar, Chip, Figure, Ring } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { SAMPLE_AWARDS, SAMPLE_SUBJECT_SCORES } from './samples'

const TERMS = [
  { id: 'autumn', label: '2024 秋季' },
  { id: 'spring', label: '2024 春季' },
] as const
type Term = (typeof TERMS)[number]['id']

const BALANCE = [
  { name: '韧性', percent: 80 },
  { name: '驱动力', percent: 65 },
  { name: '情绪', percent: 72 },
] as const

/** Shows only sample data, nothing from the records of the child. */
export const StudentGrowthView = () => (
  <>
    <AcademicPulse />
    <section className="mt-section">
      <SectionHead title="荣誉与奖项">
        <Chip>示例</Chip>
      </SectionHead>
      <Rows as="ul">
        {SAMPLE_AWARDS.map(({ title, organization, date }) => (
          <Row key={title} as="li">
            <Award size={20} className="flex-none text-faint" />
            <RowText note={`${organization} · ${date}`}>{title}</RowText>
          </Row>
        ))}
      </Rows>
    </section>
    <section className="mt-section">
      <SectionHead title="心理平衡">
        <Chip>示例</Chip>
      </SectionHead>
      <div className="flex flex-wrap items-center gap-6">
        <Ring percent={78} tint="soft">
          <Figure size="figure">78</Figure>
          <span className="text-label text-soft">核心指数</span>
        </Ring>
        <ul className="grid flex-[1_1_10rem] gap-3">
          {BALANCE.map(({ name, percent }) => (
            <li key={name}>
              <p className="flex justify-between text-small text-soft">
                {name}
                <span className="nums">{percent}%</span>
              </p>
              <Bar percent={percent} tint="soft" label={name} className="mt-1.5" />
            </li>
          ))}
        </ul>
      </div>
      <p className="mt-5 text-small text-soft leading-relaxed">
        "孩子保持着较高的学业韧性。在动力周期中检测到一些波动。建议：多样化课外活动以保持心理弹性。"
      </p>
    </section>
  </>
)

function AcademicPulse() {
  const [term, setTerm] = useState<Term>('autumn')
  return (
    <section className="mt-section">
      <SectionHead title="学业脉搏" subtitle="表现 vs 同龄平均">
        <Chip>示例</Chip>
      </SectionHead>
      <Tabs label="学期" value={term} tabs={TERMS} onChange={setTerm} />
      <p className="mt-5 flex gap-4 text-label text-soft">
        <span className="flex items-center gap-1.5">
          <i className="size-2 rounded-xs bg-line-strong" />
          得分
        </span>
        <span className="flex items-center gap-1.5">
          <i className="size-2 rounded-xs bg-line" />
          上次
        </span>
      </p>
      <BarChart
        label="各科得分，旁边是上次的"
        bars={SAMPLE_SUBJECT_SCORES.map(({ subject, score, lastScore }) => ({
          label: subject,
          value: score,
          earlier: lastScore,
        }))}
        max={100}
        width={350}
      />
      <Facts
        className="mt-5"
        facts={[
          { name: '平均绩点', value: '88.2' },
          { name: '进步', value: '+4.5%' },
          { name: '排名', value: '前 5' },
        ]}
      />
    </section>
  )
}
