import { Pencil, Plus } from 'lucide-react'
import { useMemo, useState } from 'react'
import { Button } from '@/ui/buttons'
import { offerUndo } from '@/ui/deletion'
import { FieldPair, PickerField, SelectField } from '@/ui/fields'
import { useClock } from '@/ui/hooks/useClock'
import { useToday } from '@/ui/hooks/useToday'
import { Bar, Chip, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { LongRows } from '@/ui/rows'
import { alertIfNotSaved } from '@/ui/saving'
import { EmptyState } from '@/ui/states'
import { RecordEditor } from '../editing/RecordEditor'
import { byNewestStart, type ChildProfile, type Semester } from '../records/familyRecords'
import { addSemester, updateSemester } from '../records/parentsCorner'
import { GRADE_LEVELS, GradeLevelLabels, getSemesterLabel, TERM_TYPES } from '../records/stages'
import { undoAddedRecords } from '../records/undoAddedRecords'
import { DateRangeText, PlannerRow } from './PlannerRow'
import { SwitchLine } from './plannerFields'
import { describeTermState, getCurrentSemester, getSemesterProgress, getSemesterTitle } from './terms'

/** Shows only a few terms at first, as the timetable below them is needed every day. */
const SHOWN_AT_FIRST = 3

/** The school terms of a profile, with the progress of the current one. */
export function Semesters({ child }: { child: ChildProfile }) {
  const [editor, setEditor] = useState<{ semester?: Semester }>()
  const semesters = useMemo(() => child.semesters.toSorted(byNewestStart), [child.semesters])
  const [showsAll, setShowsAll] = useState(false)
  const current = getCurrentSemester(child)
  return (
    <section className="mt-6">
      <SectionHead title="学期概览">
        <span className="flex flex-wrap gap-x-4">
          <Button kind="link" icon={Plus} onClick={() => setEditor({})}>
            新增学期
          </Button>
          {/* Without a term, this also adds one. */}
          <Button kind="link" icon={Pencil} onClick={() => setEditor({ semester: current })}>
            编辑配置
          </Button>
        </span>
      </SectionHead>
      {current ? (
        <CurrentSemester semester={current} />
      ) : (
        <EmptyState emblem="学" heading="还没有学期" text="填好年级和起止日期，这里会显示学期过了多少。">
          <Button icon={Plus} onClick={() => setEditor({})}>
            Setup Current Semester
          </Button>
        </EmptyState>
      )}
      <LongRows
        items={showsAll ? semesters : semesters.slice(0, SHOWN_AT_FIRST)}
        draw={(semester) => (
          <PlannerRow
            key={semester.id}
            name={getSemesterTitle(semester)}
            note={<DateRangeText {...semester} />}
            onEdit={() => setEditor({ semester })}
          >
            {semester.isSample && <Chip>示例</Chip>}
            {semester.isActive ? (
              <Chip>当前</Chip>
            ) : (
              <Button
                kind="link"
                onClick={() => alertIfNotSaved(updateSemester(child.id, semester.id, { isActive: true }))}
              >
                设为当前
              </Button>
            )}
          </PlannerRow>
        )}
      />
      {semesters.length > SHOWN_AT_FIRST && (
        <Button kind="link" onClick={() => setShowsAll(!showsAll)}>
          {showsAll ? '收起学期' : `展开全部学期 (${semesters.length})`}
        </Button>
      )}
      {editor && <SemesterEditor child={child} {...editor} onClose={() => setEditor(undefined)} />}
    </section>
  )
}

function CurrentSemester({ semester }: { semester: Semester }) {
  const progress = useClock((now) => getSemesterProgress(semester, now))
  const state = describeTermState(semester, useToday())
  return (
    <div className="mb-4">
      <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1">
        <h3 className="font-display text-title">{getSemesterTitle(semester)}</h3>
        <Chip tint={state === 'In Progress' ? 'jade' : undefined}>{state}</Chip>
      </div>
      <p className="nums mt-1 text-small text-soft">
        <DateRangeText {...semester} />
      </p>
      <p className="mt-4 mb-2 flex items-baseline justify-between text-faint text-label">
        Semester Timeline
        <Figure size="figure" className="text-paper">
          {progress}%
        </Figure>
      </p>
      <Bar percent={progress} tint="jade" label="Semester Timeline" />
    </div>
  )
}

const GRADES = GRADE_LEVELS.map((level) => ({ value: level, label: GradeLevelLabels[level] }))
const TERMS = TERM_TYPES.map((term) => ({ value: term, label: getSemesterLabel(term) }))

/** Offers to undo the addition, as the user can't delete terms. */
async function addSemesterWithUndo(child: ChildProfile, fields: Partial<Semester>) {
  const added = await addSemester(child.id, fields)
  if (!added) return false
  const after = { ...child, semesters: [...child.semesters, added] }
  offerUndo(`已新增「${getSemesterTitle(added)}」`, () => void undoAddedRecords(child.id, child, after))
  return true
}

type SemesterEditorProps = { child: ChildProfile; semester?: Semester; onClose: () => void }

function SemesterEditor({ child, semester, onClose }: SemesterEditorProps) {
  const empty: Omit<Semester, 'id' | 'courses'> = {
    level: 'PRIMARY_1',
    termType: 'FIRST',
    startDate: '',
    endDate: '',
    isActive: child.semesters.length === 0,
  }
  return (
    <RecordEditor
      titles={['Semester Config', 'Semester Config']}
      subtitle="Configure Academic Timeline"
      saveLabel={semester ? 'Update Configuration' : 'Create Semester'}
      draftName={`growth_semester:${semester?.id ?? child.id}`}
      empty={empty}
      record={semester}
      save={(fields) => (semester ? updateSemester(child.id, semester.id, fields) : addSemesterWithUndo(child, fields))}
      onClose={onClose}
    >
      {({ level, termType, isActive, startDate, endDate }, edit) => (
        <>
          <FieldPair>
            <SelectField label="年级层次" value={level} options={GRADES} onChange={(level) => edit({ level })} />
            <SelectField
              label="学期选择"
              value={termType}
              options={TERMS}
              onChange={(termType) => edit({ termType })}
            />
          </FieldPair>
          <SwitchLine
            label="设为当前主学期"
            note="默认展示当前学期"
            checked={isActive}
            onChange={(isActive) => edit({ isActive })}
          />
          <FieldPair>
            <PickerField type="date" label="开学时间" value={startDate} onChange={(startDate) => edit({ startDate })} />
            <PickerField type="date" label="期末时间" value={endDate} onChange={(endDate) => edit({ endDate })} />
          </FieldPair>
        </>
      )}
    </RecordEditor>
  )
}
