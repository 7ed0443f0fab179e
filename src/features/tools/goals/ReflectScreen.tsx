import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import type { UserProfile } from '@/services/profile/userProfile'
import { ChoiceGroup, TextArea } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { ignoreSecondTap } from '@/ui/secondTap'
import { TickMark } from '@/ui/Tick'
import { parseDateKey } from '@/utils/days'
import { toggleListItem } from '@/utils/lists'
import { DailySummary } from './DailySummary'
import { GrowthRadar } from './GrowthRadar'
import { getDoneDays, getGoalsOf, getPeriodKey, goalCheckins, goalList, toggleGoalCheckin } from './goals'
import { ReviewDate } from './ReviewDate'
import {
  editReview,
  getReflectMoodLabel,
  getReview,
  MOODS,
  REFLECT_BIAS_TAGS,
  REFLECT_REASON_TAGS,
  type Review,
  reflectEntries,
  unsavedReviews,
} from './reflections'

const TEXTS = [
  { name: 'wins', label: '成就（Wins）', placeholder: '今天完成最棒的一件事是什么？' },
  { name: 'gap', label: '差距（Gap）', placeholder: '为什么有些目标没达成？' },
  { name: 'next', label: '迭代（Next）', placeholder: '明天如何改进一个小细节？' },
] as const

type ReflectScreenProps = { profile: UserProfile; dateKey: string; onDateKeyChange: (dateKey: string) => void }

/**
 * The second tab of `GoalsScreen`: the review of one day. Unsaved changes are kept until the user saves or discards
 * them.
 */
export function ReflectScreen({ profile, dateKey, onDateKeyChange }: ReflectScreenProps) {
  const today = useToday()
  const review = getReview(useStored(reflectEntries), useStored(unsavedReviews), dateKey)
  const edit = (change: Partial<Review>) => editReview(dateKey, change)
  return (
    <>
      <ReviewDate dateKey={dateKey} onChange={onDateKeyChange} />
      <section className="mt-5">
        <ChoiceGroup
          label="心情 / 能量"
          showLabel
          end={<span className="text-paper">{getReflectMoodLabel(review.mood)}</span>}
          className="grid-cols-3 *:px-2 large-text:grid-cols-1"
          value={review.mood}
          options={MOODS}
          onChange={(mood) => edit({ mood })}
        />
      </section>
      <section className="mt-section">
        <SectionHead title={dateKey === today ? '今日复盘' : '当日复盘'} />
        <DailySummary profile={profile} dateKey={dateKey} review={review} />
        {TEXTS.map(({ name, label, placeholder }) => (
          // New fields for each day, or the keyboard's undo could insert the text of another day.
          <div key={`${dateKey} ${name}`} className="mt-5">
            <TextArea
              label={label}
              showLabel
              placeholder={placeholder}
              className="field-sizing-content"
              value={review[name]}
              onChange={(text) => edit({ [name]: text })}
            />
          </div>
        ))}
        <HelpInDanger always text={[review.wins, review.gap, review.next].join('。')} className="mt-3" />
      </section>
      <section className="mt-section">
        <SectionHead title="防御检查" />
        <p className="-mt-2 text-faint text-label">识别偏差与原因标签</p>
        <Tags
          title="默认偏差"
          tags={REFLECT_BIAS_TAGS}
          chosen={review.biasTags}
          onChange={(biasTags) => edit({ biasTags })}
        />
        <Tags
          title="原因标签（可多选）"
          tags={REASONS}
          chosen={review.reasonTags}
          onChange={(reasonTags) => edit({ reasonTags })}
        />
      </section>
      <GoalCheckins dateKey={dateKey} today={today} />
      <GrowthRadar profile={profile} dateKey={dateKey} review={review} />
    </>
  )
}

const REASONS = REFLECT_REASON_TAGS.map((label) => ({ id: label, label }))

type TagsProps = {
  title: string
  tags: readonly { id: string; label: string }[]
  chosen: readonly string[]
  onChange: (chosen: string[]) => void
}

const Tags = ({ title, tags, chosen, onChange }: TagsProps) => (
  <>
    <h3 className="mt-5 mb-3 text-small text-soft">{title}</h3>
    <div className="flex flex-wrap gap-2">
      {tags.map(({ id, label }) => (
        <button
          key={id}
          type="button"
          className="choice px-3"
          aria-pressed={chosen.includes(id)}
          onClick={() => onChange(toggleListItem(chosen, id))}
        >
          {label}
        </button>
      ))}
    </div>
  </>
)

const weekOf = (dateKey: string) => getPeriodKey('week', parseDateKey(dateKey)!)

function GoalCheckins({ dateKey, today }: { dateKey: string; today: string }) {
  const week = weekOf(dateKey)
  const goals = getGoalsOf(useStored(goalList), 'week', week).filter(({ status }) => status === 'active')
  const checkins = useStored(goalCheckins)
  return (
    <section className="mt-section">
      <SectionHead title="智能打卡" />
      <p className="-mt-2 text-faint text-label">勾选后自动更新目标进度</p>
      <Rows className="mt-2">
        {goals.map(({ id, title, keyResults }) => {
          const isDone = getDoneDays(checkins, id).has(dateKey)
          return (
            <Row
              key={id}
              as="button"
              role="checkbox"
              aria-checked={isDone}
              className={isDone ? 'text-jade' : ''}
              onClick={() => {
                toggleGoalCheckin(id, dateKey)
                // A second tap would undo the check-in.
                ignoreSecondTap()
              }}
            >
              <TickMark isDone={isDone} />
              <RowText written note={keyResults?.[0]}>
                {title}
              </RowText>
            </Row>
          )
        })}
      </Rows>
      {goals.length === 0 && (
        <p className="mt-4 text-small text-soft">
          {week === weekOf(today) ? '本周还没有目标，先在 Goals 页新建一个目标。' : '那一周没有目标。'}
        </p>
      )}
    </section>
  )
}
