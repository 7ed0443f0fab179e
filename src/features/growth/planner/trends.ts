/** The scores of each subject or capability over time. */

import { groupBy } from '@/utils/lists'
import { mean } from '@/utils/numbers'
import {
  type AcademicRecord,
  type ChildProfile,
  DEFAULT_SUBJECT_STANDARD,
  type SubjectSetting,
} from '../records/familyRecords'
import { byEarliest } from '../records/recordLists'

type ScoredRecord = Pick<AcademicRecord, 'id' | 'subjectName' | 'examDate' | 'score'>

export type ScoreTrend = {
  name: string
  /** The scores of the selected term, oldest first; `allRecords` has those of all terms. */
  records: readonly ScoredRecord[]
  allRecords: readonly ScoredRecord[]
  setting: Pick<SubjectSetting, 'fullScore' | 'passingScore' | 'excellentScore'>
}

/** Groups records by subject, in the order in which the subjects first occur. */
function groupBySubject(records: readonly ScoredRecord[]) {
  const groups = groupBy(records, ({ subjectName }) => subjectName)
  for (const group of groups.values()) group.sort(byEarliest('examDate'))
  return groups
}

type ScoredProfile = Pick<ChildProfile, 'academicRecords' | 'selfReviews' | 'semesters' | 'subjectSettings'>

/**
 * In an advanced stage, uses the self reviews, otherwise the exams: those of the selected term, or all if there are no
 * terms.
 */
export function buildScoreTrends(child: ScoredProfile, semesterId: string, isAdvancedStage: boolean): ScoreTrend[] {
  const all: readonly ScoredRecord[] = isAdvancedStage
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
  // A capability may have the same name as a subject, but has no scoring standard.
  const settings = isAdvancedStage ? [] : child.subjectSettings
  return [...groupBySubject(shown)].map(([name, records]) => ({
    name,
    records,
    // `history` has every name, as `all` includes `shown`; the fallback is for the compiler.
    allRecords: history.get(name) ?? records,
    setting: settings.find((setting) => setting.name === name) ?? DEFAULT_SUBJECT_STANDARD,
  }))
}

export const getAverage = (records: readonly ScoredRecord[]) =>
  records.length ? mean(records.map(({ score }) => score)) : 0
