import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as keyValueStore from '@/platform/keyValueStore'
import {
  addAcademicRecord,
  addChild,
  addSemester,
  getProfile,
  parentsCorner,
  updateAcademicRecord,
} from '../records/parentsCorner'
import { ACADEMIC_CSV_TEMPLATE, type ImportSummary, importAcademicCsv, parseCsv } from './academicCsv'

beforeEach(keyValueStore.resetStoreForTests)
afterEach(() => void vi.restoreAllMocks())

const HEADER = '学期类型,年级,科目,考试日期,成绩'
const addStudent = async () => (await addChild({ nickname: '米粒', birthDate: '2017-05-04' }))!.id
const read = (id: string) => getProfile(id)!.read()
const imported = (summary: ImportSummary) => ({ ok: true, message: '导入完成', summary, undo: expect.any(Function) })

test('parses quoted cells, trims cells and drops empty rows', () => {
  expect(parseCsv('\uFEFFa, b \r\n\n , ,\n"x,\ny","say ""hi"""')).toEqual([
    ['a', 'b'],
    ['x,\ny', 'say "hi"'],
  ])
})

test('uses existing terms, and adds no exam twice, even if a spreadsheet has changed the date format', async () => {
  // The sample student already has the term of the first two rows, and two exams.
  const student = parentsCorner.read().children[1]!
  expect(await importAcademicCsv(student.id, ACADEMIC_CSV_TEMPLATE)).toEqual(
    imported({ addedSemesters: 1, addedSubjects: 0, addedRecords: 3, skippedRows: 0 }),
  )
  const { semesters, academicRecords } = read(student.id)
  expect(semesters.map(({ isActive }) => isActive)).toEqual([true, false])
  expect(academicRecords.map(({ examDate }) => examDate)).toEqual([
    '2024-10-15',
    '2024-11-20',
    '2025-10-15',
    '2025-11-20',
    '2026-02-05',
  ])
  // Such as 2025/9/1 instead of 2025-09-01.
  const savedBySpreadsheet = ACADEMIC_CSV_TEMPLATE.replace(/(\d{4})-0?(\d+)-0?(\d+)/g, '$1/$2/$3')
  expect(await importAcademicCsv(student.id, savedBySpreadsheet)).toEqual(
    imported({ addedSemesters: 0, addedSubjects: 0, addedRecords: 0, skippedRows: 3 }),
  )
})

test('skips and counts invalid and duplicate rows, and imports the others', async () => {
  const id = await addStudent()
  const validRows = ['上 学 期,PRIMARY_3,科学,2025年10月8日,88.5', '下学期,小学三年级,科学,期末,0']
  const duplicate = 'FIRST,小学三年级,科学,2025-10-08,88.50'
  const invalidRows = [
    '上学期,高一,科学,2025-10-08,90',
    '上学期,小学三年级,科学,2025-10-09,95分',
    '上学期,小学三年级,科学,2025-10-09',
    '上学期,小学三年级,,2025-10-09,90',
  ]
  expect(await importAcademicCsv(id, [HEADER, ...invalidRows, ...validRows, duplicate].join('\n'))).toEqual(
    imported({ addedSemesters: 2, addedSubjects: 1, addedRecords: 2, skippedRows: 5 }),
  )
  const { semesters, subjectSettings, academicRecords } = read(id)
  expect(semesters.map(({ isActive }) => isActive)).toEqual([true, false])
  expect(subjectSettings.at(-1)).toMatchObject({ name: '科学', fullScore: 100, passingScore: 60, excellentScore: 90 })
  expect(academicRecords).toMatchObject([
    { examDate: '2025-10-08', score: 88.5, examType: '常规考试', note: '' },
    { examDate: '期末', score: 0 },
  ])
})

test('when importing into an empty profile, makes the running term the current one', async () => {
  const id = await addStudent()
  const year = new Date().getFullYear()
  const rows = [
    '上学期,小学一年级,数学,2020-10-08,90,2020-09-01,2021-01-20',
    `下学期,小学三年级,数学,${year}-01-01,90,${year}-01-01,${year}-12-31`,
    '下学期,小学一年级,数学,2021-03-08,90,2021-02-20,2021-07-01',
  ]
  await importAcademicCsv(id, [`${HEADER},开始日期,结束日期`, ...rows].join('\n'))
  expect(read(id).semesters.map(({ isActive }) => isActive)).toEqual([false, true, false])
})

const importRows = async (id: string, ...rows: string[]) => {
  const result = await importAcademicCsv(id, [HEADER, ...rows].join('\n'))
  if (!result.ok) throw new Error(result.message)
  return result
}

test('undoing an import restores the profile', async () => {
  const id = await addStudent()
  const rows = ['上学期,小学三年级,科学,2025-10-08,88', '下学期,小学三年级,数学,2026-03-08,90'] as const
  const empty = read(id)
  const first = await importRows(id, ...rows)
  first.undo()
  expect(read(id)).toEqual(empty)

  await importRows(id, rows[0])
  const before = read(id)
  const second = await importRows(id, ...rows)
  second.undo()
  expect(read(id)).toEqual(before)
})

test('undoing an import keeps later changes and additions, with their terms and subjects', async () => {
  const id = await addStudent()
  const { undo } = await importRows(
    id,
    '上学期,小学一年级,数学,2023-10-08,70',
    '上学期,小学二年级,科学,2024-10-08,80',
    '上学期,小学三年级,书法,2025-10-08,90',
  )
  const [, second, third] = read(id).semesters
  await updateAcademicRecord(id, read(id).academicRecords[1]!.id, { score: 81 })
  await addAcademicRecord(id, { semesterId: third!.id, subjectName: '英语', examDate: '2025-11-08', score: 95 })
  const ownTerm = await addSemester(id, { level: 'PRIMARY_4', isActive: true })
  undo()
  const { semesters, subjectSettings, academicRecords } = read(id)
  expect(academicRecords.map(({ subjectName, score }) => [subjectName, score])).toEqual([
    ['科学', 81],
    ['英语', 95],
  ])
  expect(semesters.map(({ id, isActive }) => [id, isActive])).toEqual([
    [second!.id, false],
    [third!.id, false],
    [ownTerm!.id, true],
  ])
  expect(subjectSettings.map(({ name }) => name)).toEqual(['语文', '数学', '英语', '科学'])
})

test("says why a file can't be imported", async () => {
  const id = await addStudent()
  const cases = [
    ['nobody', HEADER, '未找到对应的学生档案。'],
    [id, '\n,,\n', 'CSV 为空或无法解析。'],
    [
      id,
      '学期类型,年级,科目,考试日期\n上学期,小学三年级,数学,2025-10-08',
      'CSV 缺少必填列：学期类型、年级、科目、考试日期、成绩。',
    ],
  ] as const
  for (const [childId, text, message] of cases) {
    expect(await importAcademicCsv(childId, text)).toEqual({ ok: false, message })
  }
})

test('if saving fails, says so and changes nothing', async () => {
  const id = await addStudent()
  const before = read(id)
  // Simulates a full disk: writes still change the memory, but resolve to `false`.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const write = keyValueStore.writeText
  vi.spyOn(keyValueStore, 'writeText').mockImplementation(async (...args) => {
    await write(...args)
    return false
  })
  const result = await importAcademicCsv(id, ACADEMIC_CSV_TEMPLATE)
  expect(result).toEqual({ ok: false, message: expect.stringContaining('原来的内容没有变动') })
  expect(read(id)).toEqual(before)
})
