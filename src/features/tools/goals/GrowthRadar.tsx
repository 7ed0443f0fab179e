import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { generateWeeklyReport, type WeeklyReflectReport } from '@/services/prompts/reflection'
import { Button } from '@/ui/buttons'
import { RadarChart } from '@/ui/charts/RadarChart'
import { SliderField } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import {
  averageReflectScores,
  editReview,
  getWeekDateKeys,
  getWeekEntries,
  MAX_SCORE,
  REFLECT_DIMENSIONS,
  type Review,
  reflectEntries,
} from './reflections'
import { describeReview } from './reviewForAi'

type GrowthRadarProps = { profile: UserProfile; dateKey: string; review: Review }

/** Edits the day's scores, and shows the averages and an AI report of the last seven days. */
export function GrowthRadar({ profile, dateKey, review: { dimensionScores } }: GrowthRadarProps) {
  const entries = getWeekEntries(useStored(reflectEntries), dateKey)
  const week = getWeekDateKeys(dateKey)
  const weekRange = `${week[0]} ~ ${week.at(-1)}`
  const report = useAiAnswer({
    id: `weekly reflect report|${dateKey}`,
    ask: async () => {
      const days = entries.map((entry) => ({
        ...describeReview(entry.dateKey, entry),
        dimensionScores: entry.dimensionScores,
      }))
      const answer = await generateWeeklyReport({ ...withoutSamplePerson(profile), weekRange, entries: days })
      return answer && describeReport(answer)
    },
  })
  const ask = () => (entries.length > 0 ? report.ask() : toast('最近7天还没有已保存的复盘。', { tone: 'info' }))
  // Without entries, an average of 1 would look like a real one.
  const averages = averageReflectScores(entries).map(({ label, value }) => ({
    label,
    value: entries.length > 0 ? (value / MAX_SCORE) * 100 : 0,
  }))
  return (
    <section className="mt-section">
      <SectionHead title="成长雷达" />
      <div className="grid grid-cols-2 gap-x-6 gap-y-2 large-text:grid-cols-1">
        {REFLECT_DIMENSIONS.map(({ key, label }) => (
          <SliderField
            key={key}
            label={label}
            value={dimensionScores[key]}
            range={[1, MAX_SCORE]}
            words={`当前 ${dimensionScores[key]}/${MAX_SCORE}`}
            onChange={(score) => editReview(dateKey, { dimensionScores: { ...dimensionScores, [key]: score } })}
          />
        ))}
      </div>
      <div className="mx-auto mt-4 max-w-60">
        <RadarChart label="成长雷达" axes={averages} />
      </div>
      <p className="mt-2 text-center text-faint text-label">雷达图展示本周复盘均值（最近7天）。</p>
      <div className="mt-6">
        {report.status === 'idle' && !report.answer ? (
          <Button className="w-full" onClick={ask}>
            AI 周报
          </Button>
        ) : (
          <AiPanel
            title="AI 周报"
            subtitle={weekRange}
            reading={{ ...report, ask }}
            local=""
            waiting="正在回顾最近7天..."
          />
        )}
      </div>
    </section>
  )
}

const MAX_POINTS = 4

function describeReport({ overview, strengths, risks, suggestions }: WeeklyReflectReport): string {
  const lists = { 优势: strengths, 风险: risks, 建议: suggestions }
  const lines = Object.entries(lists)
    .filter(([, points]) => points.length > 0)
    .map(([name, points]) => `${name}：${points.slice(0, MAX_POINTS).join('；')}`)
  return [overview, ...lines].join('\n\n')
}
