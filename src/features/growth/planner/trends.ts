import { mean } from '@/utils/numbers'
import {
  type AcademicRecord,
  type ChildProfile,
  DEFAULT_SUBJECT_STANDARD,
  type SubjectSetting,
} from '../records/familyRecords'
import { earliestBy } from '../records/recordLists'

/** How the scores of a subject, or of a capability, have gone over time. */

export type Scored = Pick<AcademicRecord, 'id' | 'subjectName' | 'examDate' | 'score'>

export type ScoreTrend = {
  name: string
  /** Those of the term, the oldest first. */
  records: readonly Scored[]
  allRecords: readonly Scored[]
  setting: Pick<SubjectSetting, 'fullScore' | 'passingScore' | 'excellentScore'>
}

/** By subject, in the order in which they first occur. */
function groupBySubject(records: readonly Scored[]) {
  const groups = new Map<string, Scored[]>()
  for (const record of records) {
    const group = groups.get(record.subjectName)
    if (group) group.push(record)
    else groups.set(record.subjectName, [record])
  }
  for (const group of groups.values()) group.sort(earliestBy('examDate'))
  return groups
}

/** For adults of their self reviews, else of the term's exams; without any term, of all exams. */
export function buildScoreTrends(child: ChildProfile, semesterId: string, isAdvancedStage: boolean): ScoreTrend[] {
  const all: readonly Scored[] = isAdvancedStage
    ? child.selfReviews.map(({ id, focusArea, reviewDate, score }) => ({
        id,
        subjectName: focusArea,
        examDate: reviewDate,
        score,
      }))
    : child.academicRecords
  const shown =
    isAdvancedStage || child.semesters.length === 0
      ? all
      : child.academicRecords.filter((exam) => exam.semesterId === semesterId)
  const history = groupBySubject(all)
  return [...groupBySubject(shown)].map(([name, records]) => ({
    name,
    records,
    allRecords: history.get(name) ?? records,
    setting:
      (!isAdvancedStage && child.subjectSettings.find((setting) => setting.name === name)) || DEFAULT_SUBJECT_STANDARD,
  }))
}

export const getAverage = (records: readonly Scored[]) => (records.length ? mean(records.map(({ score }) => score)) : 0)
