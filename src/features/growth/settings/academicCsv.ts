/** Imports the terms, subjects and exam results of earlier years from CSV. */

import { saveFields } from '@/platform/storedValue'
import { DATA_UNCHANGED, describeNotSaved } from '@/ui/saving'
import { parseCsvText } from '@/utils/csv'
import { formatDay, getDateKey, parseWrittenDay } from '@/utils/days'
import { createId } from '@/utils/ids'
import { parseNumber } from '@/utils/numbers'
import {
  type AcademicRecord,
  type ChildProfile,
  DEFAULT_SUBJECT_STANDARD,
  type Semester,
  type SubjectSetting,
} from '../records/familyRecords'
import { createAcademicRecord, getProfile } from '../records/parentsCorner'
import { byEarliest } from '../records/recordLists'
import { GRADE_LEVELS, type GradeLevel, GradeLevelLabels, type TermType } from '../records/stages'
import { undoAddedRecords } from '../records/undoAddedRecords'

export const ACADEMIC_CSV_TEMPLATE = [
  '学年,学期类型,年级,开始日期,结束日期,科目,满分,及格,优秀,考试日期,考试类型,成绩',
  '2025-2026,上学期,小学二年级,2025-09-01,2026-01-20,数学,100,60,90,2025-10-15,期中考试,95',
  '2025-2026,上学期,小学二年级,2025-09-01,2026-01-20,语文,100,60,90,2025-11-20,期末考试,88',
  '2026,寒假补习班,小学二年级,2026-01-25,2026-02-20,英语,100,60,90,2026-02-05,寒假测,92',
].join('\n')

/** The possible names of each column. If the header has several of them, the first one in this list counts. */
const COLUMNS = {
  schoolYear: ['学年', 'year', 'schoolYear'],
  termType: ['学期类型', 'termType', 'term'],
  level: ['年级', 'level', 'grade'],
  startDate: ['开始日期', 'startDate', 'start'],
  endDate: ['结束日期', 'endDate', 'end'],
  subject: ['科目', 'subject', 'subjectName'],
  fullScore: ['满分', 'fullScore'],
  passingScore: ['及格', 'passingScore'],
  excellentScore: ['优秀', 'excellentScore'],
  examDate: ['考试日期', 'examDate', 'date'],
  examType: ['考试类型', 'examType', 'type'],
  score: ['成绩', 'score', 'points'],
} as const
type Column = keyof typeof COLUMNS
const REQUIRED: readonly Column[] = ['termType', 'level', 'subject', 'examDate', 'score']

const TERM_WORDS: Record<TermType, readonly string[]> = {
  FIRST: ['秋季', '秋季学期', '第一学期', '上学期', 'FIRST'],
  SECOND: ['春季', '春季学期', '第二学期', '下学期', 'SECOND'],
  WINTER_CAMP: ['寒假', '寒假补习班', 'WINTER_CAMP'],
  SUMMER_CAMP: ['暑假', '暑假补习班', 'SUMMER_CAMP'],
}
const TERM_TYPES_BY_WORD = new Map(
  Object.entries(TERM_WORDS).flatMap(([term, words]) => words.map((word) => [word, term as TermType])),
)
const GRADES_BY_WORD = new Map<string, GradeLevel>(
  GRADE_LEVELS.flatMap((level) => [
    [level, level],
    [GradeLevelLabels[level], level],
  ]),
)

const withoutBlanks = (text: string) => text.replace(/\s/g, '')

/**
 * Converts the date formats of spreadsheets to `YYYY-MM-DD`. Other text, such as 期末, is saved as it is, and sorted
 * after all dates.
 */
function readDay(text: string) {
  const day = parseWrittenDay(text)
  return day ? formatDay(day) : text
}

/** Trims all cells, and drops empty rows. */
export const parseCsv = (text: string): string[][] =>
  parseCsvText(text)
    .map((row) => row.map((cell) => cell.trim()))
    .filter((row) => row.some(Boolean))

export type ImportSummary = {
  addedSemesters: number
  addedSubjects: number
  addedRecords: number
  /** Invalid rows, and exams that already exist. */
  skippedRows: number
}
export type ImportAcademicCsvResult =
  { ok: true; message: string; summary: ImportSummary; undo: () => void } | { ok: false; message: string }

const fail = (message: string): ImportAcademicCsvResult => ({ ok: false, message })

export async function importAcademicCsv(childId: string, text: string): Promise<ImportAcademicCsvResult> {
  const profile = getProfile(childId)
  if (!profile) return fail('未找到对应的学生档案。')
  const [header, ...rows] = parseCsv(text)
  if (!header) return fail('CSV 为空或无法解析。')
  const columnIndexes = findColumns(header)
  if (REQUIRED.some((column) => columnIndexes[column] === undefined)) {
    return fail('CSV 缺少必填列：学期类型、年级、科目、考试日期、成绩。')
  }
  const before = profile.read()
  const { lists, summary } = addRows(
    before,
    rows.map((row) => createCellReader(row, columnIndexes)),
  )
  if (!(await saveFields(profile, lists))) return fail(describeNotSaved(DATA_UNCHANGED))
  const undo = () => void undoAddedRecords(childId, before, { ...before, ...lists })
  return { ok: true, message: '导入完成', summary, undo }
}

type ColumnIndexes = Partial<Record<Column, number>>

function findColumns(header: readonly string[]): ColumnIndexes {
  const find = (names: readonly string[]) => names.map((name) => header.indexOf(name)).find((index) => index >= 0)
  return Object.fromEntries(Object.entries(COLUMNS).map(([column, names]) => [column, find(names)]))
}

/** Returns the text of a cell; an empty string if the row or the whole file doesn't have it. */
type ReadCell = (column: Column) => string

function createCellReader(row: readonly string[], indexes: ColumnIndexes): ReadCell {
  return (column) => {
    const index = indexes[column]
    return index === undefined ? '' : (row[index] ?? '')
  }
}

type TermFields = Pick<Semester, 'level' | 'termType' | 'startDate' | 'endDate'>

const getTermKey = ({ level, termType, startDate, endDate }: TermFields) =>
  [level, termType, startDate, endDate].join('|')

const getExamKey = ({ semesterId, subjectName, examDate, examType, score }: AcademicRecord) =>
  [semesterId, subjectName, examDate, examType, score].join('|')

/** Returns the lists of a profile with the terms, subjects and exams of the rows, and counts what is new. */
function addRows(child: ChildProfile, rows: readonly ReadCell[]) {
  const semesters = [...child.semesters]
  const subjectSettings = [...child.subjectSettings]
  const academicRecords = [...child.academicRecords]
  const terms = new Map(semesters.map((term) => [getTermKey(term), term]))
  const subjects = new Set(subjectSettings.map(({ name }) => name))
  const exams = new Set(academicRecords.map(getExamKey))

  const findOrAddTerm = (fields: TermFields): Semester => {
    const known = terms.get(getTermKey(fields))
    if (known) return known
    const term = { ...fields, id: createId(), isActive: semesters.length === 0, courses: [] }
    semesters.push(term)
    terms.set(getTermKey(term), term)
    return term
  }

  for (const read of rows) {
    const termType = TERM_TYPES_BY_WORD.get(withoutBlanks(read('termType')))
    const level = GRADES_BY_WORD.get(withoutBlanks(read('level')))
    const subjectName = read('subject')
    const examDate = readDay(read('examDate'))
    const score = parseNumber(read('score'))
    if (!termType || !level || !subjectName || !examDate || score === undefined) continue

    const term = findOrAddTerm({
      level,
      termType,
      startDate: readDay(read('startDate')),
      endDate: readDay(read('endDate')),
    })
    if (!subjects.has(subjectName)) {
      subjects.add(subjectName)
      subjectSettings.push(createSubject(subjectName, read))
    }
    const schoolYear = read('schoolYear')
    const exam = createAcademicRecord({
      semesterId: term.id,
      subjectName,
      examDate,
      examType: read('examType'),
      score,
      note: schoolYear && `学年：${schoolYear}`,
    })
    if (exams.has(getExamKey(exam))) continue
    exams.add(getExamKey(exam))
    academicRecords.push(exam)
  }

  const addedRecords = academicRecords.length - child.academicRecords.length
  return {
    lists: {
      semesters: child.semesters.length === 0 ? makeRunningTermCurrent(semesters) : semesters,
      subjectSettings,
      academicRecords: academicRecords.toSorted(byEarliest('examDate')),
    },
    summary: {
      addedSemesters: semesters.length - child.semesters.length,
      addedSubjects: subjectSettings.length - child.subjectSettings.length,
      addedRecords,
      skippedRows: rows.length - addedRecords,
    },
  }
}

/** Makes the term that runs today the current one; without such a term, the first one imported remains current. */
function makeRunningTermCurrent(semesters: Semester[]): Semester[] {
  const today = getDateKey()
  const running = semesters.find(({ startDate, endDate }) => startDate && startDate <= today && today <= endDate)
  return running ? semesters.map((term) => ({ ...term, isActive: term === running })) : semesters
}

function createSubject(name: string, read: ReadCell): SubjectSetting {
  const fullScore = parseNumber(read('fullScore')) ?? 0
  return {
    id: createId(),
    name,
    fullScore: fullScore > 0 ? fullScore : DEFAULT_SUBJECT_STANDARD.fullScore,
    passingScore: parseNumber(read('passingScore')) ?? DEFAULT_SUBJECT_STANDARD.passingScore,
    excellentScore: parseNumber(read('excellentScore')) ?? DEFAULT_SUBJECT_STANDARD.excellentScore,
  }
}
