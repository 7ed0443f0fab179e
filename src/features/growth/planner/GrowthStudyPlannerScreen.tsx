import { CalendarDays, ChartLine } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { useClock } from '@/ui/hooks/useClock'
import { Chip } from '@/ui/measures'
import { toggleListItem } from '@/utils/lists'
import { getDisplayName, ProfileAvatar } from '../ProfileAvatar'
import type { ChildProfile } from '../records/familyRecords'
import { GradeLevelLabels, getLifeStageLabel, isAdvanced } from '../records/stages'
import { CapabilityPlans } from './CapabilityPlans'
import { DEFAULT_EXAM_TYPES, ExamRecords } from './ExamRecords'
import type { TypeList } from './plannerFields'
import type { ExpandedTrends } from './ScoreTrends'
import { DEFAULT_REVIEW_TYPES, SelfReviews } from './SelfReviews'
import { Semesters } from './Semesters'
import { StageGoals } from './StageGoals'
import { getCurrentSemester } from './terms'
import { type Weekday, WeeklyCourses } from './WeeklyCourses'

const VIEWS = [
  { id: 'schedule', label: '安排', icon: CalendarDays },
  { id: 'academic', label: '成绩与评价', icon: ChartLine },
] as const
type View = (typeof VIEWS)[number]['id']

/** For students: terms, courses and exams. For adults: goals, plans and self reviews. */
export function GrowthStudyPlannerScreen({ child }: { child: ChildProfile }) {
  const [view, setView] = useState<View>('schedule')
  const todaysWeekday = useClock((now) => (now.getDay() || 7) as Weekday)
  const [chosenWeekday, setChosenWeekday] = useState<Weekday>()
  // The selected term, and the id of the one that was the current term at that time.
  const [selection, setSelection] = useState<{ id: string; currentId?: string }>()
  // Not in the views that use them: only one is mounted at a time.
  const examTypes = useTypeList(DEFAULT_EXAM_TYPES)
  const reviewTypes = useTypeList(DEFAULT_REVIEW_TYPES)
  const expanded = useExpandedTrends()

  const current = getCurrentSemester(child)
  // The selection is reset if its term no longer exists, or if another term has become the current one.
  const selectedId = selection?.currentId === current?.id ? selection?.id : undefined
  const viewed = child.semesters.find(({ id }) => id === selectedId) ?? current
  const chooseSemester = (id: string) => setSelection({ id, currentId: current?.id })

  const isAdvancedStage = isAdvanced(child.currentStage)
  return (
    <>
      <PlannerHead child={child} view={view} onView={setView} />
      {view === 'schedule' &&
        (isAdvancedStage ? (
          <>
            <StageGoals child={child} />
            <CapabilityPlans child={child} />
          </>
        ) : (
          <>
            <Semesters child={child} />
            <WeeklyCourses
              childId={child.id}
              semester={current}
              today={todaysWeekday}
              weekday={chosenWeekday ?? todaysWeekday}
              onChoose={setChosenWeekday}
            />
          </>
        ))}
      {view === 'academic' &&
        (isAdvancedStage ? (
          <SelfReviews child={child} reviewTypes={reviewTypes} expanded={expanded} />
        ) : (
          <ExamRecords
            child={child}
            semesterId={viewed?.id ?? ''}
            onChooseSemester={chooseSemester}
            examTypes={examTypes}
            expanded={expanded}
          />
        ))}
    </>
  )
}

/** Types that the user adds are not saved, except in the records that have them. */
function useTypeList(defaultTypes: readonly string[]): TypeList {
  const [types, setTypes] = useState(defaultTypes)
  return { types, add: (type) => setTypes((known) => (known.includes(type) ? known : [...known, type])) }
}

function useExpandedTrends(): ExpandedTrends {
  const [names, setNames] = useState<readonly string[]>([])
  return { names, toggle: (name) => setNames((expanded) => toggleListItem(expanded, name)) }
}

function getStageBadge(child: ChildProfile) {
  if (isAdvanced(child.currentStage)) return getLifeStageLabel(child.currentStage)
  const current = getCurrentSemester(child)
  return current ? GradeLevelLabels[current.level] : '学生'
}

type PlannerHeadProps = { child: ChildProfile; view: View; onView: (view: View) => void }

const PlannerHead = ({ child, view, onView }: PlannerHeadProps) => (
  <div className="flex items-center gap-3 border-line border-y py-2">
    <ProfileAvatar child={child} size={32} />
    <p className="flex min-w-0 flex-1 flex-wrap items-center gap-x-2 gap-y-1">
      <span className="[overflow-wrap:anywhere]">{getDisplayName(child)}</span>
      <Chip>{getStageBadge(child)}</Chip>
    </p>
    <span className="flex">
      {VIEWS.map(({ id, label, icon }, index) => (
        <IconButton
          key={id}
          icon={icon}
          label={label}
          aria-pressed={id === view}
          className={`${id === view ? 'text-(--accent)' : 'text-faint'} ${index > 0 ? 'at-edge' : ''}`}
          onClick={() => onView(id)}
        />
      ))}
    </span>
  </div>
)
