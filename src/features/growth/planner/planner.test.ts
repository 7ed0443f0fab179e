import { expect, test } from 'vitest'
import type { ChildProfile } from '../records/familyRecords'
import { describeTermState, getSemesterProgress } from './terms'
import { buildScoreTrends, getAverage } from './trends'

test.each([
  ['2025-08-31T23:59', '2025-09-01', '2026-01-20', 0],
  ['2025-11-10T00:00', '2025-09-01', '2026-01-20', 50],
  ['2026-01-20T00:00', '2025-09-01', '2026-01-20', 100],
  ['2025-11-10T00:00', '', '2026-01-20', 0],
  ['2025-11-10T00:00', '2025-11-10', '2025-11-10', 100],
])('at %s, the progress of a term from "%s" to "%s" is %i percent', (now, startDate, endDate, percent) => {
  expect(getSemesterProgress({ startDate, endDate }, new Date(now))).toBe(percent)
})

test.each([
  ['2025-08-31', '2025-09-01', '2026-01-20', '未开始'],
  ['2026-01-20', '2025-09-01', '2026-01-20', 'In Progress'],
  ['2026-01-21', '2025-09-01', '2026-01-20', '已结束'],
  ['2026-01-21', '', '', 'In Progress'],
])('on %s, the state of a term from "%s" to "%s" is "%s"', (today, startDate, endDate, state) => {
  expect(describeTermState({ startDate, endDate }, today)).toBe(state)
})

const exam = (semesterId: string, subjectName: string, examDate: string, score: number) => ({
  id: `${subjectName}${examDate}`,
  semesterId,
  subjectName,
  examDate,
  score,
})

/** A profile with only the fields that the trends use. */
const child = {
  semesters: [{ id: 'old' }, { id: 'new' }],
  academicRecords: [
    exam('old', '历史', '2024-10-01', 70),
    exam('old', '数学', '2024-11-01', 80),
    exam('new', '语文', '2025-10-01', 90),
    exam('new', '数学', '2025-11-02', 95),
    exam('new', '数学', '2025-11-01', 85),
  ],
  subjectSettings: [{ id: '1', name: '数学', fullScore: 150, passingScore: 90, excellentScore: 130 }],
  selfReviews: [{ id: 'r', focusArea: '数学', reviewDate: '2025-10-01', score: 60 }],
} as unknown as ChildProfile

const summarise = (profile: ChildProfile, semesterId: string, isAdvancedStage = false) =>
  buildScoreTrends(profile, semesterId, isAdvancedStage).map(({ name, records, allRecords, setting }) => [
    name,
    records.map(({ score }) => score),
    allRecords.map(({ score }) => score),
    setting.fullScore,
  ])

test('groups scores by subject, for the selected term and for all terms, oldest first', () => {
  expect(summarise(child, 'new')).toEqual([
    ['语文', [90], [90], 100],
    ['数学', [85, 95], [80, 85, 95], 150],
  ])
})

test('without terms, uses all exams', () => {
  expect(summarise({ ...child, semesters: [] }, '').map(([name]) => name)).toEqual(['历史', '数学', '语文'])
})

test('uses the default standard for self reviews, even if a school subject has the same name', () => {
  expect(summarise(child, '', true)).toEqual([['数学', [60], [60], 100]])
})

test('the average of no records is 0', () => expect(getAverage([])).toBe(0))
