/**
 * Schemas of the family's growth records: one profile for each child, and one for the user. Dates are `YYYY-MM-DD`,
 * or empty if unset; times are `HH:MM`. Reading drops list entries only if they aren't objects. An invalid field gets
 * its default, and the old text is set aside under another key.
 */

import {
  array,
  boolean,
  fallback,
  type GenericSchema,
  type InferOutput,
  number,
  object,
  optional,
  parse,
  picklist,
  pipe,
  record,
  safeParse,
  string,
  transform,
  unknown,
} from 'valibot'
import { readText } from '@/platform/keyValueStore'
import { listOfRecords, setAside } from '@/platform/storedValue'
import { parseDateKey } from '@/utils/days'
import { createId } from '@/utils/ids'
import { compareTexts } from '@/utils/lists'
import { GRADE_LEVELS, getStageFromBirthDate, LIFE_STAGES, type LifeStage, TERM_TYPES } from './stages'

export const PARENTS_CORNER_KEY = 'solvane_parents_corner_v1'

/**
 * Copies the stored text to another key, before anything overwrites it. `storedValue` does this if validation fails,
 * but an invalid field that gets its default doesn't make it fail.
 */
const setRecordAside = () => setAside(PARENTS_CORNER_KEY, readText(PARENTS_CORNER_KEY) ?? '')

/** A field with a default value, or a function that creates it. An invalid value also sets the old text aside. */
const field = <T>(schema: GenericSchema<unknown, T>, defaultValue: T | (() => T)) =>
  fallback(schema, (found?: { value?: unknown }) => {
    if (found?.value !== undefined) setRecordAside()
    // The compiler can't derive the type that `fallback` expects from a generic schema.
    return (defaultValue instanceof Function ? defaultValue() : defaultValue) as never
  })

/** An optional field; `undefined` if it is invalid. */
const optionalField = <T>(schema: GenericSchema<unknown, T>) =>
  optional(
    pipe(
      unknown(),
      transform((value): T | undefined => {
        const result = safeParse(schema, value)
        if (!result.success) setRecordAside()
        return result.success ? result.output : undefined
      }),
    ),
  )

const listOf = <T>(schema: GenericSchema<unknown, T>) => listOfRecords(PARENTS_CORNER_KEY, schema)

const Id = field(string(), () => createId())
const Text = field(string(), '')
/** Accepts any truthy value as `true`; as a `field`, it would become `false`. */
const TruthyFlag = optional(pipe(unknown(), transform(Boolean)), false)
/** Marks the sample data of new users, until they edit it. */
const isSample = optionalField(boolean())

const GrowthRecordSchema = object({
  id: Id,
  date: Text,
  weight_kg: field(number(), 0),
  height_cm: field(number(), 0),
  note: optionalField(string()),
  isSample,
})
export type GrowthRecord = InferOutput<typeof GrowthRecordSchema>

export const CourseSchema = object({
  id: Id,
  name: field(string(), '新课程'),
  /** Usually 必修, 选修 or 补习, but any text is valid. */
  type: field(string(), '其他'),
  /** 1 is Monday, 7 Sunday. */
  dayOfWeek: field(picklist([1, 2, 3, 4, 5, 6, 7]), 1),
  startTime: field(string(), '08:00'),
  endTime: field(string(), '08:45'),
  color: field(string(), '#3B82F6'),
})
export type Course = InferOutput<typeof CourseSchema>

export const SemesterSchema = object({
  id: Id,
  level: field(picklist(GRADE_LEVELS), 'PRIMARY_1'),
  termType: field(picklist(TERM_TYPES), 'FIRST'),
  startDate: Text,
  endDate: Text,
  /** The current term; a profile has at most one. */
  isActive: TruthyFlag,
  courses: listOf(CourseSchema),
  isSample,
})
export type Semester = InferOutput<typeof SemesterSchema>

export const AcademicRecordSchema = object({
  id: Id,
  /** The id of its term, which may have been removed. */
  semesterId: Text,
  /** Also links the exam to the `SubjectSetting` with the same name. */
  subjectName: field(string(), '未命名'),
  examDate: Text,
  examType: field(string(), '常规考试'),
  score: field(number(), 0),
  gradeLetter: Text,
  note: Text,
  isSample,
})
export type AcademicRecord = InferOutput<typeof AcademicRecordSchema>

export const DEFAULT_SUBJECT_STANDARD = { fullScore: 100, passingScore: 60, excellentScore: 90 }

export const SubjectSettingSchema = object({
  id: Id,
  name: field(string(), '新学科'),
  fullScore: field(number(), DEFAULT_SUBJECT_STANDARD.fullScore),
  passingScore: field(number(), DEFAULT_SUBJECT_STANDARD.passingScore),
  excellentScore: field(number(), DEFAULT_SUBJECT_STANDARD.excellentScore),
})
export type SubjectSetting = InferOutput<typeof SubjectSettingSchema>

const createDefaultSubjects = (): SubjectSetting[] =>
  ['语文', '数学', '英语'].map((name) => ({ id: createId(), name, ...DEFAULT_SUBJECT_STANDARD }))

/** The lists of a new profile, apart from its measurements and guardians. Only the subjects aren't empty. */
export const createDefaultLists = () => ({
  semesters: [],
  academicRecords: [],
  capabilityPlans: [],
  stageGoals: [],
  selfReviews: [],
  subjectSettings: createDefaultSubjects(),
  badges: [],
})

export const PLAN_FREQUENCIES = ['每日', '每周', '每月', '阶段性'] as const
export const PLAN_PRIORITIES = ['高', '中', '低'] as const

export const CapabilityPlanSchema = object({
  id: Id,
  title: field(string(), '能力提升计划'),
  focusArea: field(string(), '综合能力'),
  frequency: field(picklist(PLAN_FREQUENCIES), '每周'),
  startDate: Text,
  endDate: Text,
  priority: field(picklist(PLAN_PRIORITIES), '中'),
  status: field(picklist(['ACTIVE', 'PAUSED', 'DONE']), 'ACTIVE'),
  note: Text,
  /** The id of the stage goal that the plan belongs to. */
  goalId: optionalField(string()),
})
export type CapabilityPlan = InferOutput<typeof CapabilityPlanSchema>

export const GOAL_TYPES = ['长期', '短期', '其他'] as const

export const StageGoalSchema = object({
  id: Id,
  title: field(string(), '阶段目标'),
  goalType: field(picklist(GOAL_TYPES), '短期'),
  startDate: Text,
  endDate: Text,
  /** A profile has at most one primary goal. */
  isPrimary: field(boolean(), false),
  note: Text,
})
export type StageGoal = InferOutput<typeof StageGoalSchema>

export const SelfReviewSchema = object({
  id: Id,
  focusArea: field(string(), '综合能力'),
  reviewDate: Text,
  reviewType: field(string(), '月度复盘'),
  score: field(number(), 0),
  reflection: Text,
  nextStep: Text,
})
export type SelfReview = InferOutput<typeof SelfReviewSchema>

/** The `userId` of the user of this application. */
export const OWN_USER_ID = 'default'
/** The ids of guardians without an account begin with this. */
export const OFFLINE_ID_PREFIX = 'offline_'

const GuardianSchema = object({
  /** `OWN_USER_ID`, `offline_…` for a guardian without an account, or the id of another account. */
  userId: field(string(), () => createId(OFFLINE_ID_PREFIX)),
  relation: Text,
  role: field(picklist(['ADMIN', 'MEMBER', 'VIEWER']), 'MEMBER'),
})
export type Guardian = InferOutput<typeof GuardianSchema>

const DevelopmentAssessmentSchema = object({
  focus: number(),
  activity: number(),
  anxiety: number(),
  social: number(),
  sleep: number(),
  appetite: number(),
  lastUpdated: string(),
})
export type DevelopmentAssessment = InferOutput<typeof DevelopmentAssessmentSchema>

const AdultPhysicalStatusSchema = object({
  weight: string(),
  bodyFat: string(),
  sleepHours: string(),
  exerciseMinutes: string(),
  restingHeartRate: string(),
  bloodPressure: string(),
  lastUpdated: string(),
})
export type AdultPhysicalStatus = InferOutput<typeof AdultPhysicalStatusSchema>

const AdultPsychologyStatusSchema = object({
  stress: number(),
  mood: number(),
  burnout: number(),
  workLifeBalance: number(),
  motivation: number(),
  lastUpdated: string(),
})
export type AdultPsychologyStatus = InferOutput<typeof AdultPsychologyStatusSchema>

const InfantMilestoneSchema = object({
  id: string(),
  name: string(),
  status: picklist(['pending', 'in_progress', 'completed']),
  category: string(),
  description: string(),
  /** The date on which it was reached. */
  date: optional(string()),
})
export type InfantMilestone = InferOutput<typeof InfantMilestoneSchema>

const CapabilityLevelsSchema = record(string(), number())
/** The level of each capability, from 0 to 100, in the order in which they were added. */
export type CapabilityLevels = InferOutput<typeof CapabilityLevelsSchema>

const ChildExtraConfigSchema = object({
  psychology: optionalField(DevelopmentAssessmentSchema),
  infant: optionalField(DevelopmentAssessmentSchema),
  adultPhysical: optionalField(AdultPhysicalStatusSchema),
  adultPsychology: optionalField(AdultPsychologyStatusSchema),
  milestones: optionalField(array(InfantMilestoneSchema)),
  adultCapabilities: optionalField(CapabilityLevelsSchema),
})
export type ChildExtraConfig = InferOutput<typeof ChildExtraConfigSchema>

export const BLOOD_TYPES = ['A型', 'B型', 'O型', 'AB型', '其他'] as const

const ProfileFieldsSchema = object({
  id: Id,
  nickname: field(string(), '未命名'),
  milkName: Text,
  birthDate: Text,
  birthTime: field(string(), '00:00'),
  isLunarBirth: field(boolean(), false),
  birthPlace: Text,
  gender: field(picklist(['male', 'female']), 'male'),
  /** The list has no value for an unknown type. Only the forms show it; nothing is derived from it. */
  bloodType: field(picklist(BLOOD_TYPES), 'A型'),
  zodiac: Text,
  chineseZodiac: Text,
  /**
   * Determines the screens. Derived from the birth date whenever that changes, unless the user selects a stage. It
   * doesn't change with age, as that would replace the selected stage.
   */
  currentStage: optionalField(picklist(LIFE_STAGES)),
  /** The newest first. */
  growthRecords: listOf(GrowthRecordSchema),
  semesters: listOf(SemesterSchema),
  /** The oldest exam first. */
  academicRecords: listOf(AcademicRecordSchema),
  capabilityPlans: listOf(CapabilityPlanSchema),
  stageGoals: listOf(StageGoalSchema),
  /** The oldest first. */
  selfReviews: listOf(SelfReviewSchema),
  /** Unlike the other lists, it isn't empty if it is missing or invalid. */
  subjectSettings: pipe(
    field(array(unknown()), createDefaultSubjects),
    transform((settings) => parse(listOf(SubjectSettingSchema), settings)),
  ),
  badges: listOf(string()),
  guardians: listOf(GuardianSchema),
  extraConfig: optionalField(ChildExtraConfigSchema),
  isSample,
})

type ProfileFields = InferOutput<typeof ProfileFieldsSchema>
export type ChildProfile = ProfileFields & {
  currentStage: LifeStage
  isPrimary?: false
}

const ChildProfileSchema = pipe(
  ProfileFieldsSchema,
  transform(
    (child): ChildProfile => ({
      ...child,
      ...normalizeTerms(child),
      isPrimary: false,
      currentStage: child.currentStage ?? getStageFromBirthDate(child.birthDate),
    }),
  ),
)

const getValidStart = ({ startDate }: Semester) => (parseDateKey(startDate) ? startDate : '')

/** Sorts terms by their start, newest first. Terms without a valid start date come last. */
export const byNewestStart = (one: Semester, other: Semester) => compareTexts(getValidStart(other), getValidStart(one))

type Terms = Pick<ProfileFields, 'semesters' | 'academicRecords'>

/** Ensures that exactly one term, if there are any, is the current one, and assigns exams without a term to it. */
export function normalizeTerms({ semesters, academicRecords }: Terms): Terms {
  const active = semesters.find(({ isActive }) => isActive) ?? semesters.toSorted(byNewestStart)[0]
  if (!active) return { semesters, academicRecords }
  return {
    semesters: semesters.map((term) => ({ ...term, isActive: term === active })),
    academicRecords: academicRecords.map((exam) => (exam.semesterId ? exam : { ...exam, semesterId: active.id })),
  }
}

export type ParentsCornerData = {
  /** In the order in which they were added; never empty. */
  children: ChildProfile[]
  selectedChildId: string
  lastUpdated: string
  /** The user's own profile has been created. It isn't created again after it was renamed or deleted. */
  selfProfileSeeded: true
}

export const StoredFamilySchema = object({
  children: listOf(ChildProfileSchema),
  selectedChildId: Text,
  lastUpdated: Text,
  selfProfileSeeded: TruthyFlag,
})
