import { Apple, Beef, ChevronRight, Coffee, CookingPot, Leaf, type LucideIcon, Sandwich, Utensils } from 'lucide-react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { IconButton } from '@/ui/buttons'
import { useToday } from '@/ui/hooks/useToday'
import { Chips, Figure } from '@/ui/measures'
import { PageFooter, PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows } from '@/ui/rows'
import { getLastSolarTerm } from '@/utils/calendar/solarTerms'
import { noonOf, parseDateKey } from '@/utils/days'
import { type DietPlan, type DietPlanMeal, getDietPlan, type MealIcon } from './dietPlans'
import { useDietAdvice } from './useDietAdvice'

type DietaryHealthScreenProps = {
  profile: UserProfile
  useAIInterpretation?: boolean
  onBack: () => void
  onOpenTeaDrink: () => void
  onOpenDietLog: () => void
  onOpenHomeCooking: () => void
}

/** Diet advice for the season or festival, with links to the diaries and the kitchen. */
export function DietaryHealthScreen({
  profile,
  useAIInterpretation = true,
  onBack,
  onOpenTeaDrink,
  onOpenDietLog,
  onOpenHomeCooking,
}: DietaryHealthScreenProps) {
  const today = useToday()
  const date = noonOf(parseDateKey(today)!)
  const plan = getDietPlan(date)
  const term = getLastSolarTerm(date)
  return (
    <PageFrame
      title={plan.headerTitle}
      subtitle={plan.headerSub}
      onBack={onBack}
      actions={
        <>
          <IconButton icon={CookingPot} label="美味家常" title="美味家常" onClick={onOpenHomeCooking} />
          <IconButton icon={Utensils} label="饮食记录" title="饮食记录" onClick={onOpenDietLog} />
          <IconButton icon={Coffee} label="茶饮健康" title="茶饮健康" onClick={onOpenTeaDrink} />
        </>
      }
    >
      <Rows className="border-line border-b">
        <Entry
          title="茶饮健康"
          note="记录咖啡因/糖 · AI 给每日上限与提示"
          points={['红绿灯标记', '0咖啡因也要控糖', '近7天趋势归纳']}
          onOpen={onOpenTeaDrink}
        />
        <Entry
          title="美味家常"
          note="每日推荐家常菜 · 详细做法与食材"
          points={['AI 智能推荐', '做法详解', '家常菜大全']}
          onOpen={onOpenHomeCooking}
        />
      </Rows>
      <h2 className="mt-8 font-display text-display">
        {term.name}
        <small className="ml-2 text-heading text-soft">节气</small>
      </h2>
      <p className="nums mt-3 text-faint text-small">已过 {term.daysDiff} 天</p>
      {useAIInterpretation && <Advice profile={profile} today={today} />}
      <AfterFirstPaint>
        <Guidance plan={plan} />
        <Meals plan={plan} />
        <Panel kind="line" className="mt-section">
          <h2 className="text-small">Scientific Lifestyle Guide</h2>
          <p className="mt-1 text-small text-soft">
            基于 2025-2030 饮食指南：优先选择营养密度高的天然食材，控制精制糖与高度加工食品。
          </p>
        </Panel>
        <PageFooter lines={['Solvane 时令膳食 · V1.0']} />
      </AfterFirstPaint>
    </PageFrame>
  )
}

type EntryProps = { title: string; note: string; points: readonly string[]; onOpen: () => void }

const Entry = ({ title, note, points, onOpen }: EntryProps) => (
  <Row as="button" className="py-4!" onClick={onOpen}>
    <span className="min-w-0 flex-[1_1_calc(12em*var(--text-zoom))]">
      <span className="block font-display font-semibold text-heading">{title}</span>
      <span className="block text-small text-soft">{note}</span>
      <Chips words={points} className="mt-2" />
    </span>
    <span className="flex items-center text-faint text-small">
      进入
      <ChevronRight size={18} />
    </span>
  </Row>
)

/** Renders lines that begin with 【 as headings. */
const drawSections = (text: string) =>
  text.split('\n').map((line, index) => (
    <p key={index} className={line.startsWith('【') ? 'mt-4 font-medium first:mt-0' : ''}>
      {line}
    </p>
  ))

function Advice({ profile, today }: { profile: UserProfile; today: string }) {
  const reading = useDietAdvice(profile, today)
  const { age } = withoutSamplePerson(profile)
  return (
    <div className="mt-6">
      <AiPanel
        title="AI 智能膳食推演"
        // The local text is only a hint, so it is not shown while the AI is working.
        reading={{ ...reading, showsText: false }}
        local="点击右上方刷新获取 AI 个性化膳食指导"
        waiting={`正在结合您的生理数据${age ? `（${age}岁）` : ''}推演食力...`}
        draw={drawSections}
      />
    </div>
  )
}

const Guidance = ({ plan }: { plan: DietPlan }) => (
  <>
    <section className="mt-section">
      <SectionHead title="通用养生要点:" />
      <ol className="grid gap-4">
        {plan.advice.map(({ title, content }, index) => (
          <li key={title} className="flex gap-4">
            <Figure size="title" className="text-faint">
              {index + 1}
            </Figure>
            <span>
              <b className="block font-medium">{title}</b>
              <span className="block text-small text-soft">{content}</span>
            </span>
          </li>
        ))}
      </ol>
    </section>
    <div className="mt-8 grid grid-cols-2 gap-6 large-text:grid-cols-1">
      <Suggestions title="推荐食材:" items={plan.foods} />
      <Suggestions title="推荐活动:" items={plan.activities} />
    </div>
  </>
)

const Suggestions = ({ title, items }: { title: string; items: readonly string[] }) => (
  <section>
    <h2 className="text-faint text-label">{title}</h2>
    <Chips words={items} className="mt-2" />
  </section>
)

const Meals = ({ plan: { meals, highlight } }: { plan: DietPlan }) => (
  <section className="mt-section">
    <SectionHead title="时令膳食结构" />
    <MealRow meals={meals.slice(0, 2)} size="figure" className="grid-cols-2" />
    <MealRow meals={meals.slice(2)} size="title" className="grid-cols-3 border-line border-y" />
    <p className="verse mt-6 text-center">{highlight}</p>
  </section>
)

const MEAL_ICONS: Readonly<Record<MealIcon, LucideIcon>> = { Sandwich, Beef, Leaf, Apple, Coffee }

type MealRowProps = { meals: readonly DietPlanMeal[]; size: 'figure' | 'title'; className: string }

const MealRow = ({ meals, size, className }: MealRowProps) => (
  <ul
    className={`grid divide-x divide-line large-text:grid-cols-1 large-text:divide-x-0 large-text:divide-y ${className}`}
  >
    {meals.map(({ label, amount, name, icon, color, bg }) => {
      const Icon = MEAL_ICONS[icon]
      return (
        <li key={label} className="flex flex-col items-center gap-1 px-1 py-5 text-center">
          <span className="grid size-10 place-items-center rounded-control" style={{ color, background: bg }}>
            <Icon size={20} />
          </span>
          <span className="mt-2 text-faint text-label">{label}</span>
          <Figure size={size}>{amount}</Figure>
          <span className="text-small text-soft">{name}</span>
        </li>
      )
    })}
  </ul>
)
