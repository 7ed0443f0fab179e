/*
 * Turns an energy index into a ring, a weather theme and a card of moods, and lets the user tick
 * off the day's tasks. The index is cleaned once at the top, so that all three agree on it. The
 * tasks don't depend on it: they live in stored values, to which `TasksAndGuidance` subscribes.
 * Its effect calls `beginDay`, which saves the day last, and that reveals the list. A tap goes
 * through `toggleTask` to the store, and the ticks are drawn from there, not from local state.
 */
import { BatteryFull, BatteryLow, Frown, Smile } from 'lucide-react'
import { useEffect } from 'react'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Bar, Chip, Figure, Ring } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import { ignoreSecondTap } from '@/ui/secondTap'
import { WaitingLine } from '@/ui/states'
import { TickMark } from '@/ui/Tick'
import { clamp } from '@/utils/numbers'
import {
  beginDay,
  dailyTasks,
  doneTasks,
  type EnergyBoostActivity,
  guidanceLine,
  TASKS_A_DAY,
  taskDay,
  toggleTask,
} from './energyTasks'
import { type EnergyMood, getEnergyMoods, getEnergyWeatherTheme } from './energyWeather'

/**
 * Falls in the cloudy range and in the middle group of moods.
 */
const DEFAULT_INDEX = 50

export type EnergyStationScreenProps = { energyIndex?: number; onBack: () => void; onOpenMoodEnergy: () => void }

/** The day's energy index, matching moods, and four small tasks. */
export function EnergyStationScreen({ energyIndex, onBack, onOpenMoodEnergy }: EnergyStationScreenProps) {
  // A missing index, NaN or an infinite one becomes 50; others are rounded, then limited, so 75.6
  // gives 76 and 120 gives 100. `getEnergyMoods` relies on this: for NaN or a number above 100 it
  // finds no group and would throw.
  const index = clamp(Math.round(Number.isFinite(energyIndex) ? energyIndex! : DEFAULT_INDEX), 0, 100)
  const { icon: Icon, label, badge, glow } = getEnergyWeatherTheme(index)
  return (
    <PageFrame
      title="能量加油站"
      subtitle="Energy Station"
      onBack={onBack}
      actions={<Icon size={20} className="mr-3 text-faint" />}
    >
      <section className={`-mx-gutter grid justify-items-center gap-5 px-gutter pt-8 ${glow}`}>
        <Chip>
          <Icon size={14} />
          {badge}
        </Chip>
        <Ring percent={index} tint="azure" size={168}>
          <Figure size="display">{index}</Figure>
          <span className="mt-2 text-faint text-label">Energy Index</span>
        </Ring>
        <p className="text-soft">
          当前能量状态：<b className="font-medium text-paper">{label}</b>
        </p>
      </section>
      <MoodCard moods={getEnergyMoods(index)} onOpen={onOpenMoodEnergy} />
      <TasksAndGuidance />
    </PageFrame>
  )
}

/**
 * The whole card is one button, and HTML allows only phrasing content in a button, hence the
 * `span` elements styled as blocks.
 */
const MoodCard = ({ moods, onOpen }: { moods: readonly EnergyMood[]; onOpen: () => void }) => (
  <Panel as="button" className="mt-8" onClick={onOpen}>
    <span className="block text-faint text-label">情绪感知卡片</span>
    <span className="mt-1 block font-display font-semibold text-heading">先识别情绪，再补充能量</span>
    <span className="mt-2 block text-small text-soft">
      参考情绪测量维度（愉悦度 × 能量），快速定位当前情绪。进入后可使用 AI 情绪引导，缓解负面影响并提升情绪能量。
    </span>
    <span className="mt-4 grid grid-cols-2 gap-x-4 large-text:grid-cols-1">
      {moods.map((mood) => (
        <Mood key={mood.label} {...mood} />
      ))}
    </span>
  </Panel>
)

/**
 * Face and colour follow the tone, the battery follows the level, and the two are independent: 紧绷
 * has a full battery with a frown, 平静 a low battery with a smile.
 */
function Mood({ label, level, tone }: EnergyMood) {
  const isPleasant = tone === '高愉悦'
  const ToneIcon = isPleasant ? Smile : Frown
  const LevelIcon = level === '高能量' ? BatteryFull : BatteryLow
  return (
    <span className="border-line border-t py-3">
      <span className={`flex items-center gap-2 ${isPleasant ? 'text-jade' : 'text-accent-health'}`}>
        <ToneIcon size={18} />
        {label}
      </span>
      <span className="mt-1 flex items-center gap-1.5 text-faint text-label">
        <LevelIcon size={14} />
        {level} · {tone}
      </span>
    </span>
  )
}

function TasksAndGuidance() {
  const today = useToday()
  // On the first opening of a day, the store still holds the tasks of an earlier one. This keeps
  // them hidden behind the waiting line until `beginDay` has replaced them.
  const isReady = useStored(taskDay) === today
  const tasks = useStored(dailyTasks)
  const done = useStored(doneTasks)
  const line = useStored(guidanceLine)
  // Runs again when the date changes, so a page left open overnight gets new tasks. If the day has
  // already begun, `beginDay` returns without changing anything.
  useEffect(() => beginDay(today), [today])
  // The list is empty before the first draw or when the saved one is invalid. The fallback shows
  // 0/4 then, and keeps the percentage below from dividing by zero.
  const taskCount = tasks.length || TASKS_A_DAY
  // Counts the listed tasks that are ticked rather than the saved ids, so an id outside the list
  // can't push the bar past 100%. One of four gives 25%.
  const doneCount = isReady ? tasks.filter(({ id }) => done.includes(id)).length : 0
  return (
    <>
      <section className="mt-section">
        <SectionHead title="每日能量提升任务">
          <span className="nums text-label text-soft">
            已完成 {doneCount}/{taskCount}
          </span>
        </SectionHead>
        <Bar percent={Math.round((doneCount / taskCount) * 100)} tint="jade" label="今日任务" />
        {isReady ? (
          <Rows as="ul" className="mt-2">
            {tasks.map((task) => (
              <Task key={task.id} task={task} isDone={done.includes(task.id)} />
            ))}
          </Rows>
        ) : (
          <WaitingLine text="正在加载今日任务..." className="mt-4" />
        )}
      </section>
      {isReady && (
        <section className="mt-section border-line border-t pt-5">
          <h2 className="text-faint text-label">Energy Guidance</h2>
          <p className="verse mt-2">{line}</p>
        </section>
      )}
    </>
  )
}

function Task({ task, isDone }: { task: EnergyBoostActivity; isDone: boolean }) {
  const toggle = () => {
    // Not awaited: the row changes once `doneTasks` does.
    void toggleTask(task.id)
    // Otherwise the second tap of a double tap would undo the first.
    ignoreSecondTap()
  }
  return (
    <li className={isDone ? '-mx-gutter bg-jade/8 px-gutter' : ''}>
      <Row as="button" aria-pressed={isDone} onClick={toggle}>
        <TickMark isDone={isDone} />
        <span className="emoji text-title" aria-hidden>
          {task.icon}
        </span>
        <RowText note={task.description}>
          {task.title} <span className="nums text-jade text-label">+{task.upReward}</span>
        </RowText>
      </Row>
    </li>
  )
}
