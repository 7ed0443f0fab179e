/** Titles, state and progress of school terms. */

import { parseDateKey } from '@/utils/days'
import type { ChildProfile, Semester } from '../records/familyRecords'
import { getSchoolYearLabel, getSemesterLabel } from '../records/stages'

/** The active term. After the user has deactivated it, the first in the list until the records are next loaded. */
export const getCurrentSemester = ({ semesters }: ChildProfile): Semester | undefined =>
  semesters.find(({ isActive }) => isActive) ?? semesters[0]

export const getSemesterTitle = ({ startDate, termType }: Semester) =>
  `${getSchoolYearLabel(startDate)} ${getSemesterLabel(termType)}`

export type DateRange = { startDate: string; endDate: string }

type TermState = '未开始' | 'In Progress' | '已结束'

/** The state of the current term. Without dates, it counts as running, as the user has selected it. */
export function describeTermState({ startDate, endDate }: DateRange, today: string): TermState {
  if (startDate && today < startDate) return '未开始'
  return endDate && today > endDate ? '已结束' : 'In Progress'
}

function getMidnight(dateKey: string) {
  const day = parseDateKey(dateKey)
  return day && new Date(day.year, day.month - 1, day.day).getTime()
}

/** In percent; 100 from the beginning of the last day, and 0 if a date is missing or invalid. */
export function getSemesterProgress({ startDate, endDate }: DateRange, now: Date): number {
  const start = getMidnight(startDate)
  const end = getMidnight(endDate)
  const nowMs = now.getTime()
  if (start === undefined || end === undefined || nowMs < start) return 0
  return nowMs < end ? Math.round(((nowMs - start) / (end - start)) * 100) : 100
}
