import { parseDateKey } from '@/utils/days'
import type { ChildProfile, Semester } from '../records/familyRecords'
import { getSchoolYearLabel, getSemesterLabel } from '../records/stages'

/** The terms of a profile, and how they are called. */

export const getCurrentSemester = ({ semesters }: ChildProfile): Semester | undefined =>
  semesters.find(({ isActive }) => isActive) ?? semesters[0]

export const getSemesterTitle = ({ startDate, termType }: Semester) =>
  `${getSchoolYearLabel(startDate)} ${getSemesterLabel(termType)}`

export type DateRange = { startDate: string; endDate: string }

/** Whether the current term is running. One without dates is, since somebody chose it. */
export function describeTermState({ startDate, endDate }: DateRange, today: string): string {
  if (startDate && today < startDate) return '未开始'
  return endDate && today > endDate ? '已结束' : 'In Progress'
}

function getMidnight(dateKey: string) {
  const day = parseDateKey(dateKey)
  return day && new Date(day.year, day.month - 1, day.day).getTime()
}

/** How much of a term has passed, in percent. */
export function getSemesterProgress({ startDate, endDate }: DateRange, now: Date): number {
  const start = getMidnight(startDate)
  const end = getMidnight(endDate)
  const moment = now.getTime()
  if (start === undefined || end === undefined || moment < start) return 0
  return moment < end ? Math.round(((moment - start) / (end - start)) * 100) : 100
}
