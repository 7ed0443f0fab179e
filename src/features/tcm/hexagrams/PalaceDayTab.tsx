/*
 * Builds the practice page for one day: a guide, progress, a schedule to tick off, diet advice and
 * short excerpts. The tab subscribes to the saved check-ins once and hands the same value to
 * `Progress` and `Schedule`, so that the bar and the ticks can't disagree. A tap on a tick goes
 * through `toggle` to `toggleCheckIn`, and the changed store then renders both again. The
 * remaining sections only display fixed data or the current hexagram.
 */
import { Bullets } from '@/ui/Bullets'
import { Collapsible } from '@/ui/Collapsible'
import { HexagramFigure } from '@/ui/HexagramFigure'
import { useStored } from '@/ui/hooks/useStored'
import { Bar, Chip, Chips, Figure } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { Tick } from '@/ui/Tick'
import type { Tint } from '@/ui/tint'
import { WEEKDAYS } from '@/utils/days'
import { DaoyinRhymes } from './PracticeGuide'
import {
  countCheckIns,
  getPracticeStreak,
  isCheckedIn,
  type PalaceCheckIns,
  palaceCheckIns,
  toggleCheckIn,
} from './palaceCheckIns'
import { DAILY_PRACTICE_SCHEDULE, DAOYIN_EXERCISES, getDayPracticePlan, PRACTICE_NOTES } from './practice'
import { getSovereignLines, type SovereignHexagram } from './sovereignHexagrams'

/**
 * `current` supplies the general advice and the diet, `day` the date, the plan and the check-ins.
 * Nothing here derives one from the other, so the caller must pass a pair that belongs together.
 */
type DayGuideProps = { day: Date; current: SovereignHexagram }
/**
 * The caller keeps the open state of the schedule, so it isn't lost here when this tab unmounts.
 */
type PalaceDayTabProps = DayGuideProps & { isScheduleOpen: boolean; onToggleSchedule: (isOpen: boolean) => void }

export function PalaceDayTab({ day, current, isScheduleOpen, onToggleSchedule }: PalaceDayTabProps) {
  const checkIns = useStored(palaceCheckIns)
  return (
    <>
      <DayGuide day={day} current={current} />
      <Progress day={day} checkIns={checkIns} />
      <Schedule day={day} checkIns={checkIns} isOpen={isScheduleOpen} onToggle={onToggleSchedule} />
      <Diet diet={current.diet} />
      {/* Only the first three rhymes and warnings: `PracticeGuide` has all. */}
      <section className="mt-section">
        <SectionHead title="导引口诀速记" />
        <DaoyinRhymes exercises={DAOYIN_EXERCISES.slice(0, 3)} />
      </section>
      <section className="mt-section">
        <SectionHead title="重要禁忌" />
        <Bullets lines={PRACTICE_NOTES.warnings.slice(0, 3)} className="text-body text-soft" />
      </section>
    </>
  )
}

function DayGuide({ day, current }: DayGuideProps) {
  const { name, month, solarTerms, rhythm, healthPoint, color } = current
  // The plan depends on both the hexagram and the date, unlike the fields above, which stay the
  // same as long as the hexagram does.
  const { plan } = getDayPracticePlan(current.id, day)
  // `getMonth()` counts from 0, so 11 is shown as 12月. `getDay()` gives 0 for Sunday, so
  // `WEEKDAYS` has to start with Sunday.
  return (
    <section className="mt-6">
      <div className="flex flex-wrap items-end justify-between gap-x-4">
        <div>
          <h2 className="font-display font-semibold text-heading">今日养生指南</h2>
          <p className="nums mt-1 text-small text-soft">
            {day.getMonth() + 1}月{day.getDate()}日星期{WEEKDAYS[day.getDay()]}
          </p>
        </div>
        <p className="font-display text-figure">{plan.day}</p>
      </div>
      <div className="mt-7 flex flex-wrap items-center gap-x-5 gap-y-3">
        <p className="flex items-center gap-4" style={{ color }}>
          <HexagramFigure lines={getSovereignLines(current)} size={48} />
          <span className="font-display font-semibold text-display">{name}</span>
        </p>
        <div className="grid justify-items-start gap-1.5 text-small">
          <p>{month}</p>
          <Chip>{solarTerms.join('→')}</Chip>
          <p className="text-soft">{rhythm}</p>
        </div>
      </div>
      <dl className="facts-grid mt-6">
        <Fact name="主养脏腑">{plan.organ}</Fact>
        <Fact name="今日导引">{plan.exercise}</Fact>
      </dl>
      <p className="border-line border-t pt-4 text-body">
        <span className="text-soft">养生要点：</span>
        {healthPoint}
      </p>
    </section>
  )
}

/**
 * Takes plain text only: the type of `children` rules out nested elements.
 */
const Fact = ({ name, children }: { name: string; children: string }) => (
  <NamedText name={name}>
    <b className="font-display font-semibold text-heading">{children}</b>
  </NamedText>
)

type CheckInsProps = { day: Date; checkIns: PalaceCheckIns }

/**
 * Holds no count of its own: the number done and the streak are worked out from the check-ins at
 * each render, so both follow a tick at once.
 */
function Progress({ day, checkIns }: CheckInsProps) {
  const done = countCheckIns(checkIns, day)
  // Taken from the schedule, so the total follows when entries are added. The schedule must not be
  // empty, or the division below would give NaN.
  const total = DAILY_PRACTICE_SCHEDULE.length
  // Rounded for both the bar and the text: 3 of 7 would be 42.86 and show as 43%.
  const percent = Math.round((done / total) * 100)
  return (
    <section className="mt-section">
      <SectionHead title="今日打卡进度">
        <p className="text-label text-soft">
          连续打卡 <Figure size="heading">{getPracticeStreak(checkIns, day)}</Figure> 天
        </p>
      </SectionHead>
      <Bar percent={percent} tint="jade" label="今日打卡进度" />
      <p className="nums mt-2 flex justify-between text-label text-soft">
        <span>
          已完成 {done}/{total}
        </span>
        <span>{percent}%</span>
      </p>
    </section>
  )
}

/**
 * `toggleCheckIn` decides whether there is something to announce: the message waits for its
 * promise and appears only if the result is truthy. If the promise rejects, there is no message.
 */
async function toggle(day: Date, index: number) {
  if (await toggleCheckIn(day, index)) toast('打卡成功！')
}

type ScheduleProps = CheckInsProps & { isOpen: boolean; onToggle: (isOpen: boolean) => void }

/**
 * An entry is known to the check-ins only by its position in the schedule. Inserting or reordering
 * entries would therefore move existing ticks to other activities: with a new first entry, a tick
 * at index 0 would show on that one.
 */
function Schedule({ day, checkIns, isOpen, onToggle }: ScheduleProps) {
  return (
    <Collapsible title="每日时间表" isOpen={isOpen} onToggle={onToggle}>
      <Rows as="ol" className="-mt-3">
        {DAILY_PRACTICE_SCHEDULE.map(({ time, activity, keyPoints }, index) => {
          // Must use the same day and index as `toggle` below, or a tap would change a different
          // entry from the one shown.
          const isDone = isCheckedIn(checkIns, day, index)
          // The activity serves as the key and as part of the tick's label, so no two entries may
          // share a name.
          return (
            <Row as="li" key={activity} className="items-start! gap-1!">
              <Tick label={`完成 ${activity}`} isDone={isDone} onToggle={() => toggle(day, index)} />
              <div className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))] pt-2.5">
                <p className="flex flex-wrap items-baseline justify-between gap-x-3">
                  <span className={isDone ? 'text-jade' : ''}>{activity}</span>
                  <span className="nums text-faint text-label">{time}</span>
                </p>
                <p className="mt-1 text-small text-soft">{keyPoints}</p>
              </div>
            </Row>
          )
        })}
      </Rows>
    </Collapsible>
  )
}

/**
 * Comes from the hexagram and not from the day's plan, so the advice changes only when `current`
 * does.
 */
const Diet = ({ diet: { principle, recommend, avoid } }: Pick<SovereignHexagram, 'diet'>) => (
  <section className="mt-section">
    <SectionHead title="今日饮食建议" />
    <dl className="grid gap-4">
      <NamedText name="五味原则">{principle}</NamedText>
      <Foods name="推荐食材" foods={recommend} tint="jade" />
      <Foods name="饮食禁忌" foods={avoid} tint="cinnabar" />
    </dl>
  </section>
)

/**
 * Shared by both lists of foods, which differ in their tint: jade for what is recommended,
 * cinnabar for what to avoid.
 */
const Foods = ({ name, foods, tint }: { name: string; foods: readonly string[]; tint: Tint }) => (
  <NamedText name={name}>
    <Chips words={foods} tint={tint} className="pt-1" />
  </NamedText>
)
