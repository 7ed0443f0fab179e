import type { ReactNode } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import type { AiAnswer } from '@/blocks/ai/useAiAnswer'
import { Chip, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { WaitingLine } from '@/ui/states'
import type { CalendarDay } from '@/utils/days'
import { ASPECTS, HoroscopeTrendChart } from './HoroscopeTrendChart'
import {
  getWeekSeries,
  getYearSeries,
  summarizeHoroscopeMonth,
  summarizeHoroscopeRange,
  summarizeHoroscopeYear,
} from './horoscopeScores'
import { excerptYearText } from './skyReadings'
import { WordFacts } from './WordFacts'
import { buildWeeklyHoroscopeReport, buildWeekSummarySentence, formatWeekRangeLabel } from './weeklyReport'

type PeriodProps = {
  /** May be an unknown sign: the scores are computed from any text. */
  sign: string
  today: CalendarDay
}

type PeriodHeadProps = {
  title: string
  chip: string
  caption: string
  score: number
  unit: string
}

const PeriodHead = ({ title, chip, caption, score, unit }: PeriodHeadProps) => (
  <div className="pt-8">
    <div className="flex flex-wrap items-center gap-3">
      <h2 className="font-display font-semibold text-title">{title}</h2>
      <Chip>{chip}</Chip>
    </div>
    <p className="mt-2 text-small text-soft">{caption}</p>
    <p className="mt-5 flex items-baseline gap-2">
      <Figure size="day" className="text-gold">
        {score}
      </Figure>
      <span className="text-faint text-label">{unit}</span>
    </p>
  </div>
)

/** `name` is the sign that the page names; the default one if `sign` is unknown. */
export function WeekTab({ sign, name, today }: PeriodProps & { name: string }) {
  const week = getWeekSeries(sign, today)
  const summary = summarizeHoroscopeRange(sign, today, 7)
  const report = buildWeeklyHoroscopeReport(week, summary, sign, name)
  return (
    <>
      <section>
        <PeriodHead
          title="本周运势概览"
          chip="7 Days"
          caption="综合能量指数与幸运指引"
          score={summary.averageScore}
          unit="Avg. Energy"
        />
        <WordFacts
          facts={[
            ['本周幸运色', summary.luckyColor],
            ['幸运方位', summary.luckyDirection],
            ['幸运好物', summary.luckyItem],
          ]}
        />
      </section>

      <section className="mt-section">
        <SectionHead title={`${name} 一周运势`}>
          <span className="nums text-label text-soft">【{formatWeekRangeLabel(today)}】</span>
        </SectionHead>
        <p className="flex flex-wrap items-center gap-2">
          <span className="text-soft">关键词：</span>
          {report.keywords.map((keyword) => (
            <Chip key={keyword}>{keyword}</Chip>
          ))}
        </p>
        <p className="mt-3 flex flex-wrap gap-x-6 gap-y-1">
          <span>
            <span className="text-jade">宜：</span>
            {report.doTag}
          </span>
          <span>
            <span className="text-cinnabar">忌：</span>
            {report.avoidTag}
          </span>
        </p>
        <p className="mt-3 flex flex-wrap gap-x-6 gap-y-1 text-small">
          <Named name="幸运数字">{report.luckyNumber}</Named>
          <Named name="幸运颜色">{report.luckyColor}</Named>
          <Named name="本周好物">{report.luckyItem}</Named>
        </p>
        <div className="mt-5 grid gap-3">
          <Line name="桃花（单身）">{report.singleLove}</Line>
          <Line name="恋爱（有伴）">{report.partnerLove}</Line>
          <Line name="事业">{report.career}</Line>
          <Line name="学业">{report.study}</Line>
          <Line name="健康">{report.health}</Line>
        </div>
        <p className="mt-5 border-line border-t pt-5 text-balance font-display text-heading text-soft">
          {report.message}
        </p>
      </section>

      <section className="mt-section">
        <SectionHead title="本周运势能量曲线" subtitle="Weekly Forecast" />
        <HoroscopeTrendChart label="本周运势能量曲线" data={week} />
        <h3 className="mt-6 text-label text-soft">周运简述</h3>
        <p className="mt-1">{buildWeekSummarySentence(week, name)}</p>
      </section>
    </>
  )
}

const Named = ({ name, children }: { name: string; children: ReactNode }) => (
  <span>
    <span className="text-soft">{name}：</span>
    {children}
  </span>
)

const Line = ({ name, children }: { name: string; children: string }) => (
  <p>
    <Named name={name}>{children}</Named>
  </p>
)

type ReadingProps = { reading: AiAnswer<string> }

export function MonthTab({ sign, today, reading }: PeriodProps & ReadingProps) {
  const summary = summarizeHoroscopeMonth(sign, today)
  return (
    <>
      <section>
        <PeriodHead
          title="本月运势概览"
          chip={`${today.month}月`}
          caption="全月能量指数与幸运指引"
          score={summary.averageScore}
          unit="Avg. Energy"
        />
        <WordFacts
          facts={[
            ['本月幸运色', summary.luckyColor],
            ['幸运方位', summary.luckyDirection],
            ['幸运好物', summary.luckyItem],
          ]}
        />
      </section>
      <div className="mt-section">
        <AiPanel
          title="本月星象指引"
          subtitle="Monthly Insight"
          reading={reading}
          local="暂无本月星象指引。"
          waiting="正在连接星空能量..."
        />
      </div>
    </>
  )
}

const STARS = [1, 2, 3, 4, 5]
const POINTS_PER_STAR = 20

const Stars = ({ score }: { score: number }) => {
  const filled = Math.round(score / POINTS_PER_STAR)
  return (
    <span className="text-small" role="img" aria-label={`${filled} / 5`}>
      {STARS.map((star) => (
        <span key={star} className={star <= filled ? 'text-gold' : 'text-line-strong'} aria-hidden>
          ★
        </span>
      ))}
    </span>
  )
}

export function YearTab({ sign, today, reading }: PeriodProps & ReadingProps) {
  const summary = summarizeHoroscopeYear(sign, today)
  const { answer, status } = reading
  return (
    <>
      <section>
        <PeriodHead
          title={`${today.year}年度运势概览`}
          chip="Annual"
          caption="全年综合能量评分与星象重点"
          score={summary.averageScore}
          unit="Year Score"
        />
        <dl className="mt-6 grid grid-cols-2 gap-x-6 gap-y-4 border-line border-y py-5 large-text:grid-cols-1">
          {ASPECTS.map(({ aspect, name }) => (
            <div key={aspect} className="flex flex-wrap items-baseline gap-x-3">
              <dt className="text-soft">{name}</dt>
              <dd className="contents">
                <Stars score={summary[aspect]} />
                <Figure size="heading" className="ml-auto">
                  {summary[aspect]}
                </Figure>
              </dd>
            </div>
          ))}
        </dl>
        <WordFacts
          facts={[
            ['年度幸运色', summary.luckyColor],
            ['幸运方位', summary.luckyDirection],
            ['年度开运物', summary.luckyItem],
          ]}
        />
      </section>

      {(answer || status === 'waiting') && (
        <section className="mt-section">
          <SectionHead title="年度运势综述" subtitle={`${today.year} Yearly Summary`} />
          {answer ? (
            <p className="whitespace-pre-line">{excerptYearText(answer)}</p>
          ) : (
            <WaitingLine text="正在演算年度宏观星象趋势..." />
          )}
        </section>
      )}

      <section className="mt-section">
        <SectionHead title="每月能量趋势图" subtitle="Monthly Trend Analysis" />
        <HoroscopeTrendChart label="每月能量趋势图" data={getYearSeries(sign, today)} />
      </section>

      <div className="mt-section">
        <AiPanel
          title="年度详情解读"
          subtitle="AI Deep Interpretation"
          reading={reading}
          local="暂无年度解析数据。"
          waiting="正在通过 AI 演算全年星轨..."
        />
      </div>
    </>
  )
}
