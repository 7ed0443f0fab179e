import { Activity, Brain, Heart } from 'lucide-react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { UnlessUrgent } from '@/blocks/wellness/UnlessUrgent'
import { computeBiorhythmChart, DAYS_EACH_WAY } from '@/services/day/biorhythmChart'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { generateBiorhythmInsight, INSIGHT_TEXTS } from '@/services/prompts/biorhythm'
import { useUrgentAdvice } from '@/services/wellness/useUrgentAdvice'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button } from '@/ui/buttons'
import { useToday } from '@/ui/hooks/useToday'
import { Chip, Figure, Ring } from '@/ui/measures'
import { PageFooter, PageFrame, SectionHead } from '@/ui/PageFrame'
import { Rows } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'
import { type BiorhythmScore, getBiorhythmScores, getBiorhythmStatus } from '@/utils/calendar/biorhythm'
import { noonOf, parseDateKey } from '@/utils/days'
import { formatSigned } from '@/utils/numbers'
import { resolveBirthDate } from './birthDate'
import { CycleChart } from './CycleChart'
import { CycleLegend } from './CycleLegend'
import { cachedInsight } from './readings'
import { getCompositeIndex, getDayName, listRhythmDays, listValues, type RhythmDay } from './rhythms'

const ICONS = { physical: Activity, emotional: Heart, intellectual: Brain }
/** Above this composite index, the page recommends activity; otherwise rest. */
const HIGH_ENERGY = 70

type BiorhythmPageProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  onOpenPrediction: () => void
}

export function BiorhythmPage({ profile, onUpdateProfile, onBack, onOpenPrediction }: BiorhythmPageProps) {
  const dateKey = useToday()
  const now = noonOf(parseDateKey(dateKey)!)
  const birth = resolveBirthDate(profile.birthday)
  const scores = getBiorhythmScores(birth, now)
  const compositeIndex = getCompositeIndex(scores)
  // The cards only hide their advice: `UnlessUrgent` above them already shows the warning.
  const needsDoctor = useUrgentAdvice().length > 0
  return (
    <PageFrame title="身体节律详情" subtitle="Biorhythm Details" onBack={onBack}>
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="身体节律" />
      <div className="grid justify-items-center py-8">
        <Ring percent={compositeIndex} size={136} tint="jade">
          <Spoken text={`综合能量指数 ${compositeIndex}`}>
            <Figure size="score">{compositeIndex}</Figure>
            <span className="mt-1 text-label text-soft">综合能量指数</span>
          </Spoken>
        </Ring>
      </div>
      <UnlessUrgent>
        <Insight
          birth={birth}
          isOwnBirth={!hasSampleBirth(profile)}
          dateKey={dateKey}
          scores={scores}
          compositeIndex={compositeIndex}
        />
      </UnlessUrgent>
      <CycleCards scores={scores} needsDoctor={needsDoctor} />
      <AfterFirstPaint>
        <section className="mt-section">
          <SectionHead title="周期趋势分析">
            <CycleLegend />
          </SectionHead>
          <CycleChart
            label="三个周期在前后十五天的走势"
            marked={DAYS_EACH_WAY}
            markLabel="今天"
            ticks={[]}
            curves={computeBiorhythmChart(birth, now).map(({ points }) => points.map(({ y }) => y))}
          />
        </section>
        <WeekTable days={listRhythmDays(birth, now, 7)} />
        <Button kind="primary" className="mt-8 w-full" onClick={onOpenPrediction}>
          获取完整 30 日周期预测
        </Button>
        <PageFooter
          lines={['Biorhythm system powered by Solvane AI Engine', 'Synchronized with circannual rhythm theories']}
        />
      </AfterFirstPaint>
    </PageFrame>
  )
}

type InsightProps = {
  birth: string
  isOwnBirth: boolean
  dateKey: string
  scores: BiorhythmScore[]
  compositeIndex: number
}

function Insight({ birth, isOwnBirth, dateKey, scores, compositeIndex }: InsightProps) {
  const reading = useAiAnswer({
    id: `biorhythm ${dateKey} ${birth}`,
    ask: () => generateBiorhythmInsight(scores),
    ...cachedInsight({ dateKey, birthDate: birth }),
    auto: isOwnBirth,
  })
  return (
    <AiPanel
      title="AI 节律深度洞察"
      reading={reading}
      local={INSIGHT_TEXTS.empty}
      copiesLocal
      waiting="正在调取星辰能量数据..."
    >
      <p className="mt-4 text-small text-soft">
        <b className="mr-2 font-medium text-paper">今日建议</b>
        {compositeIndex > HIGH_ENERGY
          ? '能量充沛，适合开启新项目或高强度运动。'
          : '当前能量趋缓，宜进行复盘或轻量化工作。'}
      </p>
    </AiPanel>
  )
}

const CycleCards = ({ scores, needsDoctor }: { scores: BiorhythmScore[]; needsDoctor: boolean }) => (
  <Rows as="section" className="mt-section border-line border-y">
    {scores.map(({ key, label, score, desc, color }) => {
      const Icon = ICONS[key]
      const { status, text } = getBiorhythmStatus(score, label)
      return (
        <div key={key} className="py-5">
          <p className="flex flex-wrap items-center gap-x-3">
            <Spoken text={`${label} ${status} ${formatSigned(score)}`}>
              <Icon size={20} style={{ color }} />
              <span className="flex-1 whitespace-nowrap text-heading">{label}</span>
              <Chip tint={score > 0 ? 'jade' : 'ochre'}>{status}</Chip>
              <Figure size="figure" className={`min-w-14 text-right ${score > 0 ? 'text-jade' : 'text-ochre'}`}>
                {formatSigned(score)}
              </Figure>
            </Spoken>
          </p>
          {!needsDoctor && <p className="mt-2 text-small text-soft">{text}</p>}
          <p className="mt-1 text-label text-faint">{desc}</p>
        </div>
      )
    })}
  </Rows>
)

const formatMonthDay = (date: Date) => `${date.getMonth() + 1}-${date.getDate()}`

const WeekTable = ({ days }: { days: RhythmDay[] }) => (
  <section className="mt-section">
    <SectionHead title="未来 7 日节律详单" />
    <table className="table">
      <thead>
        <tr>
          <th scope="col">日期节点</th>
          <th scope="col">体力场</th>
          <th scope="col">情绪波</th>
          <th scope="col">智力环</th>
        </tr>
      </thead>
      <tbody>
        {days.map((day) => (
          <tr key={day.offset} className={day.offset === 0 ? 'text-gold' : 'text-soft'}>
            <td>
              {getDayName(day)} <span className="ml-1 whitespace-nowrap text-faint">{formatMonthDay(day.date)}</span>
            </td>
            {listValues(day).map((value, cycle) => (
              <td key={cycle}>{formatSigned(Math.round(value))}</td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  </section>
)
