import { FileText, Plus, SlidersHorizontal } from 'lucide-react'
import { useMemo, useState } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { asOptions, SelectField } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { LongRows } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { RecordEditor } from '../editing/RecordEditor'
import type { AcademicRecord, ChildProfile } from '../records/familyRecords'
import { addAcademicRecord, removeAcademicRecord, updateAcademicRecord } from '../records/parentsCorner'
import { byNewest } from '../records/recordLists'
import { getSchoolYearLabel, getSemesterShortLabel } from '../records/stages'
import { CriteriaSheet } from './CriteriaSheet'
import { PlannerRow } from './PlannerRow'
import {
  addNewType,
  DayField,
  isScoreEntered,
  ListedField,
  readScore,
  ScoreField,
  TypeField,
  type TypeList,
} from './plannerFields'
import { type ExpandedTrends, ScoreTrends } from './ScoreTrends'

export const DEFAULT_EXAM_TYPES = ['期中考试', '期末考试', '小升初考试', '中考', '高考']

type ExamRecordsProps = {
  child: ChildProfile
  /** The selected term; empty if the profile has no terms. */
  semesterId: string
  onChooseSemester: (semesterId: string) => void
  examTypes: TypeList
  expanded: ExpandedTrends
}

/** The exams of a term, with a chart for each subject. */
export function ExamRecords({ child, semesterId, onChooseSemester, examTypes, expanded }: ExamRecordsProps) {
  const [editor, setEditor] = useState<{ exam?: AcademicRecord }>()
  const [isSettingCriteria, setSettingCriteria] = useState(false)
  const exams = useMemo(
    () =>
      semesterId
        ? child.academicRecords.filter((exam) => exam.semesterId === semesterId).sort(byNewest('examDate'))
        : [],
    [child.academicRecords, semesterId],
  )
  return (
    <section className="mt-6">
      <SectionHead title="学期成绩记录">
        <span className="flex">
          <IconButton icon={SlidersHorizontal} label="评分标准" onClick={() => setSettingCriteria(true)} />
          <IconButton icon={Plus} label="新增成绩" className="at-edge" onClick={() => setEditor({})} />
        </span>
      </SectionHead>
      {semesterId && (
        <div className="mb-6">
          <SelectField
            label="学期"
            value={semesterId}
            options={child.semesters.map(({ id, startDate, termType }) => ({
              value: id,
              label: `${getSchoolYearLabel(startDate)} ${getSemesterShortLabel(termType)}`,
            }))}
            onChange={onChooseSemester}
          />
        </div>
      )}
      <ScoreTrends child={child} semesterId={semesterId} expanded={expanded} />
      <div className="mt-6 border-line border-t">
        {exams.length === 0 && (
          <EmptyState emblem="考" heading="暂无成绩记录" text="同一门课记下两次考试，就能看出走势。">
            <Button icon={Plus} onClick={() => setEditor({})}>
              新增成绩
            </Button>
          </EmptyState>
        )}
        <LongRows
          items={exams}
          draw={(exam) => (
            <PlannerRow
              key={exam.id}
              sign={<FileText size={20} className="flex-none text-faint" />}
              name={`${exam.subjectName} · ${exam.score}分`}
              note={`${exam.examDate} · ${exam.examType}`}
              onEdit={() => setEditor({ exam })}
              removal={{ question: '确定删除成绩记录？', remove: () => removeAcademicRecord(child.id, exam.id) }}
            >
              {exam.isSample && <Chip>示例</Chip>}
            </PlannerRow>
          )}
        />
      </div>
      {editor && (
        <ExamEditor
          child={child}
          semesterId={semesterId}
          examTypes={examTypes}
          {...editor}
          onClose={() => setEditor(undefined)}
        />
      )}
      {isSettingCriteria && <CriteriaSheet child={child} onClose={() => setSettingCriteria(false)} />}
    </section>
  )
}

type ExamEditorProps = Pick<ExamRecordsProps, 'child' | 'semesterId' | 'examTypes'> & {
  exam?: AcademicRecord
  onClose: () => void
}

function ExamEditor({ child, semesterId, examTypes, exam, onClose }: ExamEditorProps) {
  const empty = {
    subjectName: child.subjectSettings[0]?.name ?? '',
    score: '',
    examDate: '',
    type: '期中考试',
    newType: '',
  }
  const findProblem = ({ subjectName, score }: typeof empty) => {
    if (!semesterId) return '请先配置学期信息'
    return subjectName && isScoreEntered(score, exam?.score) ? undefined : '请填入完整信息'
  }
  const save = ({ subjectName, score, examDate, ...chosenType }: typeof empty) => {
    const fields = {
      subjectName,
      score: readScore(score, exam?.score),
      examDate,
      examType: addNewType(chosenType, examTypes),
    }
    return exam
      ? updateAcademicRecord(child.id, exam.id, fields)
      : addAcademicRecord(child.id, { ...fields, semesterId })
  }
  return (
    <RecordEditor
      titles={['Record Achievement', 'Edit Record']}
      saveLabel="Submit Record"
      draftName={`growth_exam:${exam?.id ?? child.id}`}
      empty={empty}
      record={exam && { ...exam, score: String(exam.score), type: exam.examType }}
      findProblem={findProblem}
      save={save}
      onClose={onClose}
    >
      {({ subjectName, score, examDate, ...chosenType }, edit) => (
        <>
          <ListedField
            label="学研科目"
            none="选择科目"
            value={subjectName}
            options={asOptions([...new Set(child.subjectSettings.map(({ name }) => name))])}
            onChange={(subjectName) => edit({ subjectName })}
          />
          <ScoreField label="本次得分" value={score} earlier={exam?.score} onChange={(score) => edit({ score })} />
          <DayField label="考核日期" value={examDate} isNew={!exam} onChange={(examDate) => edit({ examDate })} />
          <TypeField
            label="考试类型"
            none="选择考试类型"
            addHint="新增考试类型"
            list={examTypes}
            chosen={chosenType}
            edit={edit}
          />
        </>
      )}
    </RecordEditor>
  )
}
