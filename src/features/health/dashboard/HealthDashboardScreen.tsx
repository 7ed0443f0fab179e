import { ArrowDownWideNarrow, Atom, Scale, Search } from 'lucide-react'
import { useEffect, useMemo } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { writeCachedText } from '@/platform/keyValueStore'
import { computeFortuneOf } from '@/services/day/fortune'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { actionCheckins, actionPlan } from '@/services/wellness/actionPlan'
import { getAgeStagePlan } from '@/services/wellness/ageStagePlans'
import { bodyMetrics, getBloodType } from '@/services/wellness/bodyMetrics'
import { compareWithTarget, useCalorieTarget } from '@/services/wellness/calorieTarget'
import { normalizeConstitutionId } from '@/services/wellness/constitutions'
import { dietLogStore, summarizeDietDay } from '@/services/wellness/dietLog'
import { EMOTION_BODY_IMPACTS } from '@/services/wellness/emotionImpacts'
import { exerciseRecordStore } from '@/services/wellness/exerciseRecords'
import { useUrgentAdvice } from '@/services/wellness/useUrgentAdvice'
import type { OpenOverlay } from '@/services/windowEvents'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { NamedText } from '@/ui/NamedText'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import type { Season } from '@/utils/calendar/solarTerms'
import { noonOf, parseDateKey } from '@/utils/days'
import { compareDayWithTarget } from '../exercise/exerciseSummary'
import { BalanceSection } from './BalanceSection'
import { getPreventionBand, getSectionGap, previewActions, readHealthDay } from './healthDay'
import { TapSection } from './TapSection'
import { WellnessStatus } from './WellnessStatus'

/** The day on which the user last saw the health tab. */
const LAST_CHECK_KEY = 'solvane_last_check_date'

type HealthDashboardScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onOpenOverlay: OpenOverlay }

/** The content of the health tab: an overview of today, with links to the health screens. */
export function HealthDashboardScreen({ profile, onUpdateProfile, onOpenOverlay: open }: HealthDashboardScreenProps) {
  const today = useToday()
  const date = useMemo(() => noonOf(parseDateKey(today)!), [today])
  const day = useMemo(() => readHealthDay(date), [date])
  const sectionGap = useMemo(
    () => getSectionGap({ age: profile.age, fortuneScore: computeFortuneOf(profile, date).overallScore }),
    [profile, date],
  )
  useEffect(() => writeCachedText(LAST_CHECK_KEY, today), [today])

  const traits = {
    hasBloodTypeA: getBloodType(useStored(bodyMetrics), profile) === 'A型',
    isYinxu: normalizeConstitutionId(profile.bodyType) === 'yinxu',
  }
  return (
    <main
      className="grid px-gutter *:min-w-0"
      style={{ gap: sectionGap, paddingTop: sectionGap / 2, paddingBottom: sectionGap * 2 }}
    >
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="健康总览" />
      <header>
        <h1 className="page-title">今日健康总览</h1>
        <p className="page-sub">Today's Health Dashboard</p>
      </header>
      <WellnessStatus profile={profile} day={day} isYinxu={traits.isYinxu} onOpen={open} />
      <AfterFirstPaint>
        <Diet profile={profile} today={today} season={day.season} {...traits} onOpen={open} />
        <Exercise profile={profile} today={today} {...traits} onOpen={open} />
        <NutritionLab onOpen={open} />
        <Prevention age={profile.age} onOpen={open} />
        <Emotions onOpen={open} />
        <Actions age={profile.age} onOpen={open} />
      </AfterFirstPaint>
    </main>
  )
}

type PartProps = { profile: UserProfile; today: string; hasBloodTypeA: boolean; isYinxu: boolean; onOpen: OpenOverlay }

const SEASON_DIETS: Readonly<Record<Season, string>> = {
  春: '遵循"春夏养阳"，饮食清淡，少食生冷。',
  夏: '遵循"春夏养阳"，饮食清淡，少食生冷。',
  秋: '遵循"秋冬养阴"，侧重润燥生津。',
  冬: '遵循"秋冬养阴"，侧重润燥生津。',
}

function Diet({ profile, today, season, hasBloodTypeA, onOpen }: PartProps & { season: Season }) {
  const eaten = summarizeDietDay(useStored(dietLogStore.entries), today).caloriesEstimate
  const { remaining, ...comparison } = compareWithTarget(eaten, useCalorieTarget(profile))
  return (
    <BalanceSection
      title="食饮有节"
      subtitle="Nutritional Harmony"
      basis={['时令滋润', 'Seasonal Optimized']}
      amount={{ name: '今日摄入', value: eaten }}
      remaining={{ name: '还可摄入', value: remaining }}
      {...comparison}
      tint="jade"
      tips={[
        { title: '科学营养', text: '补充维生素 C、膳食纤维及优质植物蛋白。' },
        { title: '传统时令', text: SEASON_DIETS[season] },
      ]}
      suggestions={[
        {
          title: '餐食点缀：猕猴桃 & 绿叶菜',
          text: `${hasBloodTypeA ? '基于 A 型血建议，' : ''}优先选择豆腐或鱼类作为蛋白来源。`,
        },
        {
          title: '饮品选择：淡绿茶',
          text: '利用绿茶的清热性能，如肠胃较敏感可选择淡饮，起到润燥而不伤脾的作用。',
        },
      ]}
      action="点击查看详细饮食记录"
      onOpen={() => onOpen('diet_log')}
    />
  )
}

function Exercise({ profile, today, hasBloodTypeA, isYinxu, onOpen }: PartProps) {
  const records = useStored(exerciseRecordStore.records)
  const target = useStored(exerciseRecordStore.target)
  const { burned, percent, remaining } = compareDayWithTarget(records, today, target)
  const urgentAdvice = useUrgentAdvice()
  const walk = [
    '保持可对话节奏，微汗即止',
    hasBloodTypeA && '。符合A型血适合的舒缓运动',
    isYinxu && '，同时避开"阴虚忌暴汗"',
  ]
  const exercises = [
    { title: '推荐：快走 25 分钟', text: `${walk.filter(Boolean).join('')}。` },
    {
      title: '同步进行：肩部绕环',
      text: '行走间可配合肩部绕环或胸椎打开练习，缓解长期伏案产生的肩颈压力。',
    },
  ]
  return (
    <BalanceSection
      title="动静平衡"
      subtitle="Dynamic & Static Balance"
      basis={hasBloodTypeA ? ['A型血适配', 'Blood Type Optimized'] : undefined}
      amount={{ name: '今日消耗', value: burned }}
      remaining={{ name: '剩余目标', value: remaining }}
      percent={percent}
      tint="jade"
      tips={[
        { title: '科学目标', text: `增强心肺功能，改善${profile.age > 30 ? '肩颈' : '核心'}稳定性。` },
        { title: '传统智慧', text: '遵循"少火生气"原则，避免过度消耗。' },
      ]}
      // Users who need a doctor should not be advised to exercise.
      suggestions={urgentAdvice.length > 0 ? urgentAdvice : exercises}
      action="点击记录今日运动"
      onOpen={() => onOpen('exercise_tracking')}
    />
  )
}

const LAB_TOOLS = [
  { id: 'nutrition_query', name: '营养查询', english: 'Query', icon: Search },
  { id: 'nutrition_pk', name: '营养 PK', english: 'Vs Mode', icon: Scale },
  { id: 'nutrition_ranking', name: '营养排行', english: 'Ranking', icon: ArrowDownWideNarrow },
  { id: 'nutrient_elements', name: '营养素', english: 'Elements', icon: Atom },
] as const

const NutritionLab = ({ onOpen }: { onOpen: OpenOverlay }) => (
  <section>
    <SectionHead title="智慧营养实验室" subtitle="Nutrition AI Lab" />
    <div className="grid grid-cols-4 gap-2 large-text:grid-cols-2">
      {LAB_TOOLS.map(({ id, name, english, icon: Icon }) => (
        <button key={id} type="button" className="tile tile-body" onClick={() => onOpen(id)}>
          <span>
            <Icon size={20} />
          </span>
          <em>
            {name}
            <small className="block text-faint text-micro">{english}</small>
          </em>
        </button>
      ))}
    </div>
    <Panel kind="line" className="mt-6">
      <h3 className="text-small">AI 营养小贴士</h3>
      <p className="mt-1 text-small text-soft">
        想知道晚餐吃火锅还是沙拉更健康？试试「营养 PK」，AI 将为您深度分析不同选择对体质的影响。
      </p>
    </Panel>
  </section>
)

function Prevention({ age, onOpen }: { age: number; onOpen: OpenOverlay }) {
  const { label, advice, risks, means } = getPreventionBand(age)
  return (
    <TapSection
      title="慢病防治指南"
      subtitle="Chronic Prevention"
      basis={[label, 'Age Specific']}
      action="点击查看全维度防治方案"
      onOpen={() => onOpen('chronic_prevention')}
    >
      <h3 className="text-faint text-label">年龄段综合建议</h3>
      <p className="mt-1 text-small text-soft">{advice}</p>
      <dl className="facts-grid mt-5 border-line border-b text-small">
        <NamedText name="重点防治">{risks}</NamedText>
        <NamedText name="预防手段">{means}</NamedText>
      </dl>
    </TapSection>
  )
}

const PREVIEWED_EMOTIONS = EMOTION_BODY_IMPACTS.slice(0, 4)

/** The first emotions, each with the beginning of its theory: 怒伤肝 of "怒伤肝 → 肝气郁结". */
const Emotions = ({ onOpen }: { onOpen: OpenOverlay }) => (
  <TapSection title="情绪健康" action="查看全部情绪" onOpen={() => onOpen('mood_health')}>
    <p className="text-small text-soft">选择情绪，快速查看可能影响的器官信号与自我照护建议。</p>
    <ul className="facts-grid mt-5 border-line border-b">
      {PREVIEWED_EMOTIONS.map(({ id, mood, tcmTheory }) => (
        <li key={id}>
          <span className="font-display text-heading">{mood}</span>
          <span className="mt-1 text-faint text-label">{tcmTheory.split(' → ')[0]}</span>
        </li>
      ))}
    </ul>
  </TapSection>
)

function Actions({ age, onOpen }: { age: number; onOpen: OpenOverlay }) {
  const { shown, more } = previewActions(useStored(actionPlan), age)
  const done = useStored(actionCheckins)[useToday()] ?? []
  return (
    <TapSection
      title={`敏捷养生 · ${getAgeStagePlan(age).title}`}
      subtitle="Agile Health Check-in"
      action="进入打卡"
      onOpen={() => onOpen('health_action')}
    >
      <Rows as="ul" className="border-line border-b">
        {shown.map(({ id, title, desc }) => (
          <Row as="li" key={id}>
            <i className={`size-1.5 flex-none rounded-full ${done.includes(id) ? 'bg-jade' : 'bg-line-strong'}`} />
            <RowText note={desc}>{title}</RowText>
            {done.includes(id) && <span className="text-jade text-label">已打卡</span>}
          </Row>
        ))}
      </Rows>
      {more > 0 && <p className="mt-3 text-faint text-small">还有 {more} 项行动...</p>}
    </TapSection>
  )
}
