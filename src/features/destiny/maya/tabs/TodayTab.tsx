import { Button } from '@/ui/buttons'
import { Bar, Chips, Figure, Ring } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { getEnergyLevel } from '../mayaCalendar'
import type { MayaDay } from '../mayaDay'
import type { MayaReading } from '../useMayaReading'
import { MayaPanel } from './MayaPanel'

const CALENDAR_TAGS = ['13 月亮历', '20 图腾', '260 天周期']

type TodayTabProps = { day: MayaDay; reading: MayaReading; onAsk: () => void }

export function TodayTab({ day, reading, onAsk }: TodayTabProps) {
  const { seal, score, tone, fullName } = day
  const { word, level } = getEnergyLevel(score)
  return (
    <>
      <section className="mt-8">
        <SectionHead title="玛雅历法简介" />
        <p className="text-soft">
          玛雅13月亮历是古代玛雅人使用的神圣历法系统，基于260天的循环周期。它由13个音调和20个印记组合而成。
        </p>
        <Chips words={CALENDAR_TAGS} className="mt-4" />
      </section>
      <section className="mt-section">
        <SectionHead title="每日指引" />
        <Rows as="ul">
          {[
            { time: '早晨', icon: '🌅', text: seal.morning },
            { time: '下午', icon: '☀️', text: seal.afternoon },
            { time: '夜晚', icon: '🌙', text: seal.night },
          ].map(({ time, icon, text }) => (
            <Row as="li" key={time}>
              <span aria-hidden className="emoji">
                {icon}
              </span>
              <RowText note={time}>{text}</RowText>
            </Row>
          ))}
        </Rows>
      </section>
      <section className="mt-section">
        <SectionHead title="能量趋势">
          <span className="text-gold text-small">{word}</span>
        </SectionHead>
        <div className="flex flex-wrap items-center gap-x-7 gap-y-5">
          <Ring percent={score} size={120}>
            <Figure size="score">{score}</Figure>
            <span className="nums mt-1 text-faint text-label">/100</span>
            <span className="text-label text-soft">能量指数</span>
          </Ring>
          <dl className="grid flex-[1_1_calc(8em*var(--text-zoom))] gap-5">
            <div className="flex flex-wrap items-baseline justify-between gap-x-3 gap-y-2">
              <dt className="text-small text-soft">强度等级</dt>
              <dd>{level}</dd>
              <dd className="w-full">
                <Bar percent={score} tint="gold" label="强度等级" />
              </dd>
            </div>
            <div className="flex flex-wrap items-baseline justify-between gap-x-3">
              <dt className="text-small text-soft">今日调性</dt>
              <dd className="font-display">{tone}</dd>
            </div>
          </dl>
        </div>
      </section>
      <div className="mt-section">
        <MayaPanel
          title="AI 深度指引"
          subtitle={`基于${fullName}能量共鸣`}
          reading={reading}
          hint="点击“获取指引”按钮，开启玛雅能量与现实生活的智慧对话"
        >
          <p className="mt-4 flex flex-wrap items-center gap-x-5 gap-y-2">
            <Button small busy={reading.isBusy} onClick={onAsk}>
              获取指引
            </Button>
            {reading.hasContent && !reading.isBusy && (
              <Button kind="link" onClick={reading.clear}>
                重置解析内容
              </Button>
            )}
          </p>
        </MayaPanel>
      </div>
    </>
  )
}
