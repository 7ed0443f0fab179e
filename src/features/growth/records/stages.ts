/** Stages of life, school grades and terms. */

import { fullYears, getDateKey, parseDateKey, toCalendarDay } from '@/utils/days'

export const LIFE_STAGES = ['INFANT', 'PRE_SCHOOL', 'STUDENT', 'HIGHER_ED', 'CAREER'] as const
export type LifeStage = (typeof LIFE_STAGES)[number]

/** Autumn term, spring term, and the extra classes of the winter and summer holidays. */
export const TERM_TYPES = ['FIRST', 'SECOND', 'WINTER_CAMP', 'SUMMER_CAMP'] as const
export type TermType = (typeof TERM_TYPES)[number]

export const GradeLevelLabels = {
  KINDERGARTEN: '幼儿园',
  PRIMARY_1: '小学一年级',
  PRIMARY_2: '小学二年级',
  PRIMARY_3: '小学三年级',
  PRIMARY_4: '小学四年级',
  PRIMARY_5: '小学五年级',
  PRIMARY_6: '小学六年级',
  JUNIOR_1: '初中一年级',
  JUNIOR_2: '初中二年级',
  JUNIOR_3: '初中三年级',
  SENIOR_1: '高中一年级',
  SENIOR_2: '高中二年级',
  SENIOR_3: '高中三年级',
} as const
export type GradeLevel = keyof typeof GradeLevelLabels
export const GRADE_LEVELS = Object.keys(GradeLevelLabels) as GradeLevel[]

const LifeStageLabels: Record<LifeStage, string> = {
  INFANT: '婴幼儿',
  PRE_SCHOOL: '学前',
  STUDENT: '学生',
  HIGHER_ED: '高等教育',
  CAREER: '职场',
}
export const getLifeStageLabel = (stage: LifeStage) => LifeStageLabels[stage]

/** Stages of the same group share their screens. */
export type StageGroup = 'early' | 'student' | 'adult'

const STAGE_GROUPS: Record<LifeStage, StageGroup> = {
  INFANT: 'early',
  PRE_SCHOOL: 'early',
  STUDENT: 'student',
  HIGHER_ED: 'adult',
  CAREER: 'adult',
}
export const getStageGroup = (stage: LifeStage) => STAGE_GROUPS[stage]
/**
 * Whether a stage comes after school, which the planner calls advanced. It then has goals and self reviews in place of
 * terms and exams.
 */
export const isAdvanced = (stage: LifeStage) => getStageGroup(stage) === 'adult'

const TermTypeLabels: Record<TermType, readonly [label: string, short: string]> = {
  FIRST: ['上学期', '上学期'],
  SECOND: ['下学期', '下学期'],
  WINTER_CAMP: ['寒假补习班', '寒假'],
  SUMMER_CAMP: ['暑假补习班', '暑假'],
}
export const getSemesterLabel = (termType: TermType) => TermTypeLabels[termType][0]
export const getSemesterShortLabel = (termType: TermType) => TermTypeLabels[termType][1]

/** August, as some schools begin in its last days. */
const FIRST_MONTH_OF_SCHOOL = 8

/** The school year of a day, by default today, such as 2025-2026学年; empty if the day is invalid. */
export function getSchoolYearLabel(dateKey?: string): string {
  const day = parseDateKey(dateKey || getDateKey())
  if (!day) return ''
  const start = day.month < FIRST_MONTH_OF_SCHOOL ? day.year - 1 : day.year
  return `${start}-${start + 1}学年`
}

const EARLIEST_BIRTH = '1900-01-01'

/** Whether it is an existing date from 1900 to today. */
export const isValidBirthDate = (dateKey: string) =>
  parseDateKey(dateKey) !== undefined && dateKey >= EARLIEST_BIRTH && dateKey <= getDateKey()

/** Each stage ends before this age, in full years. */
const STAGE_ENDS: readonly [stage: LifeStage, end: number][] = [
  ['INFANT', 3],
  ['PRE_SCHOOL', 7],
  ['STUDENT', 19],
  ['HIGHER_ED', 24],
]

export function getStageFromBirthDate(dateKey: string): LifeStage {
  const birth = parseDateKey(dateKey)
  if (!birth) return 'STUDENT'
  const age = fullYears(birth, toCalendarDay(new Date()))
  return STAGE_ENDS.find(([, end]) => age < end)?.[0] ?? 'CAREER'
}
