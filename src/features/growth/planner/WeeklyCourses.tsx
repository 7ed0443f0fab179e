import { Clock, Plus } from 'lucide-react'
import { useMemo, useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { DayCell } from '@/ui/DayCell'
import { FieldPair, PickerField, SelectField, TextField } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { alertDialog } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { Rows } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { RecordEditor } from '../editing/RecordEditor'
import type { Course, Semester } from '../records/familyRecords'
import { addCourse, removeCourse, updateCourse } from '../records/parentsCorner'
import { byEarliest } from '../records/recordLists'
import { PlannerRow } from './PlannerRow'

export type Weekday = Course['dayOfWeek']

const DAYS = (['一', '二', '三', '四', '五', '六', '日'] as const).map((name, index) => ({
  name,
  weekday: (index + 1) as Weekday,
}))

type WeeklyCoursesProps = {
  childId: string
  /** The current term, whose courses are shown. */
  semester: Semester | undefined
  today: Weekday
  weekday: Weekday
  onChoose: (weekday: Weekday) => void
}

/** The timetable of the current term, one weekday at a time. */
export function WeeklyCourses({ childId, semester, today, weekday, onChoose }: WeeklyCoursesProps) {
  const [editor, setEditor] = useState<{ course?: Course }>()
  const courses = useMemo(
    () => (semester?.courses ?? []).filter(({ dayOfWeek }) => dayOfWeek === weekday).toSorted(byEarliest('startTime')),
    [semester?.courses, weekday],
  )
  const emptyHeading = weekday === today ? 'No lessons today' : `周${DAYS[weekday - 1]!.name}没有课`
  return (
    <section className="mt-section">
      <SectionHead title="每周课程表">
        <IconButton
          icon={Plus}
          label="新增课程"
          className="at-edge"
          onClick={() => (semester ? setEditor({}) : alertDialog('请先配置学期信息'))}
        />
      </SectionHead>
      <div role="group" aria-label="星期" className="mb-3 grid grid-cols-7">
        {DAYS.map(({ name, weekday: day }) => (
          <DayCell
            key={day}
            day={name}
            aria-label={`周${name}`}
            isToday={day === today}
            isChosen={day === weekday}
            mark={<i className={`size-1 rounded-full ${day === today ? 'bg-gold' : ''}`} />}
            onClick={() => onChoose(day)}
          />
        ))}
      </div>
      {courses.length === 0 && <EmptyState emblem="课" heading={emptyHeading} />}
      <Rows as="ul">
        {semester &&
          courses.map((course) => (
            <PlannerRow
              key={course.id}
              sign={<i className="w-0.75 flex-none self-stretch rounded-full" style={{ background: course.color }} />}
              name={course.name}
              note={
                <span className="flex items-center gap-1">
                  <Clock size={12} />
                  {course.startTime}-{course.endTime}
                </span>
              }
              onEdit={() => setEditor({ course })}
              removal={{ question: '确定删除课程？', remove: () => removeCourse(childId, semester.id, course.id) }}
            >
              <Chip wraps>{course.type}</Chip>
            </PlannerRow>
          ))}
      </Rows>
      {editor && semester && (
        <CourseEditor
          childId={childId}
          semesterId={semester.id}
          weekday={weekday}
          {...editor}
          onClose={() => setEditor(undefined)}
        />
      )}
    </section>
  )
}

const WEEKDAY_OPTIONS = DAYS.map(({ name, weekday }) => ({ value: String(weekday), label: `周${name}` }))

const COURSE_TYPES = [
  { value: '必修', label: '必修课' },
  { value: '选修', label: '选修课' },
  { value: '补习', label: '补习/特长' },
]

type CourseEditorProps = {
  childId: string
  semesterId: string
  weekday: Weekday
  course?: Course
  onClose: () => void
}

function CourseEditor({ childId, semesterId, weekday, course, onClose }: CourseEditorProps) {
  const empty: Omit<Course, 'id'> = {
    name: '',
    type: '必修',
    dayOfWeek: weekday,
    startTime: '08:00',
    endTime: '08:45',
    // The form has no field for the colour: new courses are blue, and edited ones keep theirs.
    color: '#3B82F6',
  }
  return (
    <RecordEditor
      titles={['Create Course', 'Update Course']}
      saveLabel="Update Schedule"
      draftName={`growth_course:${course?.id ?? childId}`}
      empty={empty}
      record={course}
      findProblem={({ name }) => (name.trim() ? undefined : '请填入课程名称')}
      save={(fields) =>
        course ? updateCourse(childId, semesterId, course.id, fields) : addCourse(childId, semesterId, fields)
      }
      onClose={onClose}
    >
      {({ name, type, dayOfWeek, startTime, endTime }, edit) => (
        <>
          <TextField label="学研科目" placeholder="输入课程名称" value={name} onChange={(name) => edit({ name })} />
          <FieldPair>
            <SelectField
              label="星期排期"
              value={String(dayOfWeek)}
              options={WEEKDAY_OPTIONS}
              onChange={(day) => edit({ dayOfWeek: Number(day) as Weekday })}
            />
            <SelectField
              label="周期属性"
              value={type}
              // A saved course may have another type.
              options={
                COURSE_TYPES.some(({ value }) => value === type)
                  ? COURSE_TYPES
                  : [...COURSE_TYPES, { value: type, label: type }]
              }
              onChange={(type) => edit({ type })}
            />
            <PickerField type="time" label="开始时间" value={startTime} onChange={(startTime) => edit({ startTime })} />
            <PickerField type="time" label="结束时间" value={endTime} onChange={(endTime) => edit({ endTime })} />
          </FieldPair>
        </>
      )}
    </RecordEditor>
  )
}
