/**
 * Sample profiles for new users, so that every page has content. The children's birth dates follow the current date, so
 * that their ages stay the same. Terms, exams and zodiac signs are fixed.
 */

import { dayNumber, formatDay, fromDayNumber, getDateKey, toCalendarDay } from '@/utils/days'
import { createId } from '@/utils/ids'
import {
  type ChildProfile,
  createDefaultLists,
  OWN_USER_ID,
  type ParentsCornerData,
  type Semester,
} from './familyRecords'

const SAMPLE_FIELDS = { isLunarBirth: false, birthPlace: '北京', isSample: true } as const

const createMeasurements = (measured: { weight_kg: number; height_cm: number; note: string }) => [
  { id: createId(), date: getDateKey(), ...measured, isSample: true },
]

const createGuardians = (relation: string): ChildProfile['guardians'] => [
  { userId: OWN_USER_ID, role: 'ADMIN', relation },
]

/** Today's date in an earlier year; February 29 becomes March 1 if that year has none. */
function yearsAgo(years: number) {
  const today = toCalendarDay(new Date())
  return formatDay(fromDayNumber(dayNumber({ ...today, year: today.year - years })))
}

const createInfant = (): ChildProfile => ({
  ...SAMPLE_FIELDS,
  ...createDefaultLists(),
  id: createId(),
  nickname: '小宝',
  milkName: '宝宝',
  birthDate: yearsAgo(3),
  birthTime: '08:30',
  gender: 'male',
  bloodType: 'O型',
  zodiac: '摩羯座',
  chineseZodiac: '兔',
  currentStage: 'INFANT',
  growthRecords: createMeasurements({ weight_kg: 14.5, height_cm: 96, note: '定期体检' }),
  guardians: createGuardians('爸爸'),
})

function createStudent(): ChildProfile {
  const semesterId = createId()
  const lesson = { type: '必修', dayOfWeek: 1 } as const
  const exam = { semesterId, subjectName: '数学', gradeLetter: '', note: '', isSample: true }
  return {
    ...SAMPLE_FIELDS,
    ...createDefaultLists(),
    id: createId(),
    nickname: '大宝',
    milkName: '贝贝',
    birthDate: yearsAgo(8),
    birthTime: '10:15',
    gender: 'female',
    bloodType: 'A型',
    zodiac: '水瓶座',
    chineseZodiac: '猴',
    currentStage: 'STUDENT',
    growthRecords: createMeasurements({ weight_kg: 26.5, height_cm: 128, note: '学校体检' }),
    guardians: createGuardians('爸爸'),
    semesters: [
      {
        id: semesterId,
        level: 'PRIMARY_2',
        termType: 'FIRST',
        startDate: '2025-09-01',
        endDate: '2026-01-20',
        isActive: true,
        isSample: true,
        courses: [
          { ...lesson, id: createId(), name: '语文', startTime: '08:30', endTime: '09:15', color: '#EF4444' },
          { ...lesson, id: createId(), name: '数学', startTime: '09:25', endTime: '10:10', color: '#3B82F6' },
        ],
      },
    ],
    academicRecords: [
      { ...exam, id: createId(), examDate: '2024-10-15', examType: '月考', score: 95 },
      { ...exam, id: createId(), examDate: '2024-11-20', examType: '期中', score: 88 },
    ],
  }
}

const TERM_CONTENT = ['level', 'termType', 'startDate', 'endDate', 'courses']
const COURSE_CONTENT = ['name', 'type', 'dayOfWeek', 'startTime', 'endTime', 'color']
/** The content of a term as JSON, without ids and marks. */
const describeTerm = (term: Semester | undefined) => JSON.stringify(term, [...TERM_CONTENT, ...COURSE_CONTENT])

/** Earlier versions saved the sample term without `isSample`; it is recognised by its unchanged content. */
export const isSampleTerm = (term: Semester): boolean =>
  term.isSample ?? describeTerm(term) === describeTerm(createStudent().semesters[0])

export const SELF_NICKNAME = '本人'
export const SELF_BIRTH_DATE = '1990-06-15'

export const createSelfProfile = (): ChildProfile => ({
  ...SAMPLE_FIELDS,
  ...createDefaultLists(),
  id: createId(),
  nickname: SELF_NICKNAME,
  milkName: '本人',
  birthDate: SELF_BIRTH_DATE,
  birthTime: '09:30',
  gender: 'female',
  bloodType: 'B型',
  zodiac: '双子座',
  chineseZodiac: '马',
  currentStage: 'CAREER',
  growthRecords: createMeasurements({ weight_kg: 54, height_cm: 165, note: '职场健康档案初始化' }),
  guardians: createGuardians('本人'),
})

export function createSampleFamily(): ParentsCornerData {
  const children = [createInfant(), createStudent(), createSelfProfile()]
  return {
    children,
    selectedChildId: children[0]!.id,
    lastUpdated: new Date().toISOString(),
    selfProfileSeeded: true,
  }
}
