import { ChartLine, ChartNoAxesColumn } from 'lucide-react'
import { type ReactNode, useMemo } from 'react'
import { WhenNear } from '@/ui/AfterFirstPaint'
import { Button } from '@/ui/buttons'
import { LineChart } from '@/ui/charts/LineChart'
import { Facts } from '@/ui/Facts'
import { Figure } from '@/ui/measures'
import { getColour, type Tint } from '@/ui/tint'
import { mean, sum } from '@/utils/numbers'
import { type ChildProfile, DEFAULT_SUBJECT_STANDARD } from '../records/familyRecords'
import { isAdvanced } from '../records/stages'
import { buildScoreTrends, getAverage, type ScoreTrend } from './trends'

/** The names of the trends that show all terms instead of the selected one. */
export type ExpandedTrends = { names: readonly string[]; toggle: (name: string) => void }

type ScoreTrendsProps = { child: ChildProfile; semesterId?: string; expanded: ExpandedTrends }

export function ScoreTrends({ child, semesterId = '', expanded }: ScoreTrendsProps) {
  const isAdvancedStage = isAdvanced(child.currentStage)
  const trends = useMemo(
    () => buildScoreTrends(child, semesterId, isAdvancedStage),
    [child, semesterId, isAdvancedStage],
  )
  if (trends.length === 0) {
    return (
      <p className="flex items-center gap-3 text-small text-soft">
        <ChartNoAxesColumn size={20} className="flex-none text-faint" />
        No academic data found
      </p>
    )
  }
  // Each subject or capability counts the same, however many scores it has.
  const average = Math.round(mean(trends.map(({ records }) => getAverage(records))))
  const count = sum(trends.map(({ records }) => records.length))
  return (
    <>
      <Facts
        facts={[
          { name: isAdvancedStage ? '自评均值' : '学期平均分', value: average, unit: '分', leads: true },
          { name: isAdvancedStage ? '评价次数' : '考试总次数', value: count, unit: '次' },
        ]}
      />
      {trends.map((trend, index) => {
        const card = (
          <SubjectScoreTrendChart
            key={trend.name}
            trend={trend}
            showFullTrend={expanded.names.includes(trend.name)}
            onToggleTrend={() => expanded.toggle(trend.name)}
            isAdvancedStage={isAdvancedStage}
          />
        )
        return index < CARDS_AT_ONCE ? (
          card
        ) : (
          <WhenNear key={trend.name} room={CARD_HEIGHT}>
            {card}
          </WhenNear>
        )
      })}
    </>
  )
}

/** The others are rendered when the user scrolls near them. */
const CARDS_AT_ONCE = 2
/** Approximate; reserves the space of a card that isn't rendered yet. */
const CARD_HEIGHT = '17rem'

type SubjectScoreTrendChartProps = {
  trend: ScoreTrend
  showFullTrend: boolean
  onToggleTrend: () => void
  isAdvancedStage: boolean
}

function SubjectScoreTrendChart({
  trend: { name, records, allRecords, setting },
  showFullTrend,
  onToggleTrend,
  isAdvancedStage,
}: SubjectScoreTrendChartProps) {
  const shown = showFullTrend ? allRecords : records
  const scores = shown.map(({ score }) => score)
  // The form accepts only a positive full score, but saved data is not checked for that.
  const fullScore = setting.fullScore > 0 ? setting.fullScore : DEFAULT_SUBJECT_STANDARD.fullScore
  return (
    <article className="mt-6 border-line border-t pt-4">
      <header className="flex items-start gap-3">
        <ChartLine size={20} className="mt-0.5 flex-none text-faint" />
        <div className="min-w-0 flex-1">
          <h3 className="[overflow-wrap:anywhere]">{name}</h3>
          <Button kind="link" onClick={onToggleTrend}>
            {showFullTrend ? '查看本学期' : '对比历史趋势'}
          </Button>
        </div>
        <p className="flex flex-col items-end gap-1 text-faint text-label">
          {showFullTrend ? 'Overall Avg' : 'Term Avg'}
          <Figure size="figure" className="text-paper">
            {Math.round(getAverage(shown))}
          </Figure>
        </p>
      </header>
      {shown.length < 2 ? (
        <p className="py-6 text-center text-small text-soft">
          {showFullTrend ? '历史记录不足' : '本学期记录不足'}，需要至少 2 次{isAdvancedStage ? '评价' : '成绩'}
        </p>
      ) : (
        <LineChart
          label={`${name}的得分`}
          series={[
            { name, tint: 'azure', points: shown.map(({ examDate, score }) => ({ label: examDate, value: score })) },
          ]}
          limits={[{ value: setting.excellentScore, label: `优 ${setting.excellentScore}`, isGoal: true }]}
          // Includes scores below 0 or above the full score, and a threshold that is set higher than that.
          domain={[Math.min(0, ...scores), Math.max(fullScore, setting.excellentScore, ...scores)]}
        />
      )}
      <footer className="nums mt-2 flex flex-wrap gap-x-4 gap-y-1 text-label text-soft">
        <Threshold tint="jade">优 {setting.excellentScore}</Threshold>
        <Threshold tint="ochre">及 {setting.passingScore}</Threshold>
        <span className="ml-auto text-right text-faint">
          Full Score: {fullScore}
          {showFullTrend && <span className="block">Comparing {allRecords.length} Records</span>}
        </span>
      </footer>
    </article>
  )
}

const Threshold = ({ tint, children }: { tint: Tint; children: ReactNode }) => (
  <span className="flex items-center gap-1.5 self-start">
    <i className="size-1.5 rounded-full" style={{ background: getColour(tint) }} />
    <span>{children}</span>
  </span>
)
