/**
 * The growth records of the family, and the functions that change them. These resolve to `null` or `false`, and change
 * nothing, if the profile or the record to update no longer exists, or if saving fails.
 */

import { type GenericSchema, parse, pipe, transform } from 'valibot'
import { readText } from '@/platform/keyValueStore'
import { listWithin, type StoredValue, saveFields, storedValue } from '@/platform/storedValue'
import { getDateKey } from '@/utils/days'
import { createId } from '@/utils/ids'
import {
  type AcademicRecord,
  AcademicRecordSchema,
  type CapabilityPlan,
  CapabilityPlanSchema,
  type ChildProfile,
  type Course,
  CourseSchema,
  createDefaultLists,
  type Guardian,
  normalizeTerms,
  OFFLINE_ID_PREFIX,
  PARENTS_CORNER_KEY,
  type ParentsCornerData,
  type SelfReview,
  SelfReviewSchema,
  type Semester,
  SemesterSchema,
  type StageGoal,
  StageGoalSchema,
  StoredFamilySchema,
  type SubjectSetting,
  SubjectSettingSchema,
} from './familyRecords'
import {
  addRecord,
  byEarliest,
  byNewest,
  keepSorted,
  recordWithin,
  removeRecord,
  saveWithUniqueFlag,
} from './recordLists'
import { createSampleFamily, createSelfProfile, isSampleTerm, SELF_BIRTH_DATE, SELF_NICKNAME } from './sampleFamily'
import { getStageFromBirthDate, isValidBirthDate } from './stages'

const FamilySchema = pipe(
  StoredFamilySchema,
  transform(({ children, selectedChildId, lastUpdated, selfProfileSeeded }): ParentsCornerData => {
    if (children.length === 0) return createSampleFamily()
    const hasSelf = children.some(
      ({ nickname, birthDate }) => nickname === SELF_NICKNAME && birthDate === SELF_BIRTH_DATE,
    )
    const family = selfProfileSeeded || hasSelf ? children : [...children, createSelfProfile()]
    const selected = family.find(({ id }) => id === selectedChildId) ?? family[0]!
    return { children: family, selectedChildId: selected.id, lastUpdated, selfProfileSeeded: true }
  }),
)

const stored = storedValue(PARENTS_CORNER_KEY, FamilySchema, () => {
  if (readText(PARENTS_CORNER_KEY)) console.error('Failed to parse Parents Corner data:', 'the record is unreadable')
  return createSampleFamily()
})

/** All profiles, for `useStored`. To change them, use the functions below. */
export const parentsCorner: StoredValue<ParentsCornerData> = {
  ...stored,
  async change(apply) {
    const lastUpdated = new Date().toISOString()
    const isSaved = await stored.change((family) => ({ ...apply(family), lastUpdated }))
    if (!isSaved) console.error('Failed to save Parents Corner data')
    return isSaved
  },
}

// Node has no `dispatchEvent`.
parentsCorner.subscribe(() =>
  globalThis.dispatchEvent?.(new CustomEvent('parents_corner_updated', { detail: parentsCorner.read() })),
)

const children = listWithin(parentsCorner, 'children')

/** Wraps a profile as a stored value, for functions such as `saveFields`; `undefined` if it doesn't exist. */
export const getProfile = (childId: string) => recordWithin(children, childId)

export function getSelectedChild(): ChildProfile {
  const { children: all, selectedChildId } = parentsCorner.read()
  return all.find(({ id }) => id === selectedChildId) ?? all[0]!
}

/** The selected profile, for `useStored`. */
export const selectedChild = { read: getSelectedChild, subscribe: parentsCorner.subscribe }

/** If saving fails, the selection is still valid until the application closes. */
export const setSelectedChild = (childId: string) =>
  void parentsCorner.change((family) => ({ ...family, selectedChildId: childId }))

// Profiles

export const MAX_NICKNAME_LENGTH = 20

/** Limits the `length` of a nickname without splitting an emoji. `firstCharacters` would count an emoji as 1. */
function cutNickname(text: string): string {
  let nickname = ''
  for (const { segment } of new Intl.Segmenter().segment(text.trim())) {
    if (nickname.length + segment.length > MAX_NICKNAME_LENGTH) break
    nickname += segment
  }
  return nickname.trim()
}

const TRIMMED_FIELDS = ['milkName', 'birthPlace', 'zodiac', 'chineseZodiac'] as const

const trimTexts = (fields: Partial<ChildProfile>) =>
  Object.fromEntries(
    TRIMMED_FIELDS.filter((name) => fields[name] !== undefined).map((name) => [name, fields[name]!.trim()]),
  ) as Partial<ChildProfile>

type Creator = Pick<Guardian, 'userId' | 'relation'>

export async function addChild(fields: Partial<ChildProfile>, creator?: Creator): Promise<ChildProfile | null> {
  const birthDate = (fields.birthDate || getDateKey()).trim()
  if (!isValidBirthDate(birthDate)) return null
  return addRecord(children, {
    id: createId(),
    milkName: '',
    birthTime: '00:00',
    isLunarBirth: false,
    birthPlace: '',
    gender: 'male',
    bloodType: 'A型',
    zodiac: '',
    chineseZodiac: '',
    currentStage: getStageFromBirthDate(birthDate),
    growthRecords: [],
    ...createDefaultLists(),
    guardians: creator ? [{ ...creator, role: 'ADMIN' }] : [],
    ...fields,
    ...trimTexts(fields),
    nickname: cutNickname(fields.nickname ?? '') || '未命名',
    birthDate,
  })
}

export async function updateChild(childId: string, changes: Partial<ChildProfile>): Promise<boolean> {
  const profile = getProfile(childId)
  if (!profile) return false
  const { birthDate } = changes
  if (birthDate !== undefined && !isValidBirthDate(birthDate)) return false
  const child = profile.read()
  const fields = { ...changes, ...trimTexts(changes) }
  if (changes.nickname !== undefined) fields.nickname = cutNickname(changes.nickname) || child.nickname
  if (birthDate !== undefined) fields.currentStage = changes.currentStage ?? getStageFromBirthDate(birthDate)
  return saveFields(profile, { ...fields, ...getFieldsWithoutSamples(child, fields) })
}

/**
 * A new name or birth date turns a sample profile into a real one. Returns the fields that still have sample data,
 * without it; an empty object if there is nothing to remove.
 */
function getFieldsWithoutSamples(child: ChildProfile, changes: Partial<ChildProfile>): Partial<ChildProfile> {
  const { nickname, birthDate, growthRecords, academicRecords, semesters } = { ...child, ...changes }
  const isSamePerson = nickname === child.nickname && birthDate === child.birthDate
  if (!child.isSample || isSamePerson) return {}
  const exams = academicRecords.filter(({ isSample }) => !isSample)
  const usedTerms = new Set(exams.map(({ semesterId }) => semesterId))
  return {
    isSample: undefined,
    growthRecords: growthRecords.filter(({ isSample }) => !isSample),
    ...normalizeTerms({
      semesters: semesters.filter((term) => !isSampleTerm(term) || usedTerms.has(term.id)),
      academicRecords: exams,
    }),
  }
}

export type RemoveChildResult = { ok: boolean; message?: string }

export async function removeChild(childId: string): Promise<RemoveChildResult> {
  const all = children.read()
  if (all.length <= 1) return { ok: false, message: '至少保留 1 个成长档案。' }
  if (!all.some(({ id }) => id === childId)) return { ok: false, message: '未找到要删除的档案。' }
  const ok = await removeRecord(children, childId)
  const { selectedChildId } = parentsCorner.read()
  // Saves the id of the first profile: `getSelectedChild` returns that one if the selected one no longer exists.
  if (ok && selectedChildId === childId) setSelectedChild(getSelectedChild().id)
  return { ok }
}

// The lists of a profile

type ListName = {
  [Name in keyof ChildProfile]-?: ChildProfile[Name] extends { id: string }[] ? Name : never
}[keyof ChildProfile]

type ItemOf<Name extends ListName> = ChildProfile[Name][number]

const ORDERS: { [Name in ListName]?: (one: ItemOf<Name>, other: ItemOf<Name>) => number } = {
  growthRecords: byNewest('date'),
  academicRecords: byEarliest('examDate'),
  selfReviews: byEarliest('reviewDate'),
}

/** Wraps a list of a profile as a stored value, as `deleteRecord` needs it. Lists in `ORDERS` stay sorted. */
export function getList<Name extends ListName>(childId: string, name: Name): StoredValue<ItemOf<Name>[]> | undefined {
  // The compiler can't derive these types from `Name`.
  const profile = getProfile(childId) as StoredValue<Record<Name, ItemOf<Name>[]>> | undefined
  const list = profile && listWithin(profile, name)
  const order: ((one: ItemOf<Name>, other: ItemOf<Name>) => number) | undefined = ORDERS[name]
  return list && order ? keepSorted(list, order) : list
}

type List<Item> = StoredValue<Item[]> | undefined

const add = async <Item extends { id: string }>(list: List<Item>, item: Item) => (list ? addRecord(list, item) : null)

const remove = async <Item extends { id: string }>(list: List<Item>, id: string) =>
  list ? removeRecord(list, id) : false

async function update<Item extends { id: string }>(list: List<Item>, id: string, changes: Partial<Item>) {
  const record = list && recordWithin(list, id)
  return record ? saveFields(record, changes) : false
}

/** Adds a record to a list in which only one record may have the flag. */
async function addWithUniqueFlag<Item extends { id: string }>(list: List<Item>, flag: keyof Item, item: Item) {
  if (!list) return null
  const isSaved = await saveWithUniqueFlag(list, item.id, flag, async (flagged) => !!(await addRecord(flagged, item)))
  return isSaved ? item : null
}

const updateWithUniqueFlag = async <Item extends { id: string }>(
  list: List<Item>,
  flag: keyof Item,
  id: string,
  changes: Partial<Item>,
) => (list ? saveWithUniqueFlag(list, id, flag, (flagged) => update(flagged, id, changes)) : false)

/**
 * Replaces missing fields, empty texts and 0 with their defaults, as an empty number field returns 0. Drops fields
 * without a default. Not used for terms and courses, whose given fields are saved as they are.
 */
const withDefaults = <Fields extends object>(defaults: Fields, fields: Partial<Fields>): Fields =>
  Object.fromEntries(
    Object.entries(defaults).map(([name, defaultValue]) => [name, fields[name as keyof Fields] || defaultValue]),
  ) as Fields

/** A record with a new id and the defaults of its schema, which invalid fields of saved records get, too. */
const createRecord = <Item>(schema: GenericSchema<unknown, Item>): Item => parse(schema, {})

// Terms and courses

export const addSemester = (childId: string, fields: Partial<Semester>): Promise<Semester | null> =>
  addWithUniqueFlag(getList(childId, 'semesters'), 'isActive', {
    ...createRecord(SemesterSchema),
    ...fields,
  })

/**
 * An edited sample term counts as the user's own. Making it the current term doesn't count as an edit. `isSample` must
 * be `false`: if it is `undefined`, `isSampleTerm` compares the content.
 */
export function updateSemester(childId: string, semesterId: string, changes: Partial<Semester>) {
  const isEdited = Object.keys(changes).some((name) => name !== 'isActive')
  const fields = isEdited ? { ...changes, isSample: false } : changes
  return updateWithUniqueFlag(getList(childId, 'semesters'), 'isActive', semesterId, fields)
}

export const removeSemester = (childId: string, semesterId: string) => remove(getList(childId, 'semesters'), semesterId)

function getCourses(childId: string, semesterId: string) {
  const semesters = getList(childId, 'semesters')
  const semester = semesters && recordWithin(semesters, semesterId)
  if (!semester) return undefined
  // A sample term also counts as the user's own after its courses were edited.
  const change: typeof semester.change = (apply) => semester.change((term) => ({ ...apply(term), isSample: false }))
  return listWithin({ ...semester, change }, 'courses')
}

export const addCourse = (childId: string, semesterId: string, fields: Partial<Course>): Promise<Course | null> =>
  add(getCourses(childId, semesterId), {
    ...createRecord(CourseSchema),
    ...fields,
  })

export const updateCourse = (childId: string, semesterId: string, courseId: string, changes: Partial<Course>) =>
  update(getCourses(childId, semesterId), courseId, changes)

export const removeCourse = (childId: string, semesterId: string, courseId: string) =>
  remove(getCourses(childId, semesterId), courseId)

// Exams and scoring standards

export const createAcademicRecord = (fields: Partial<AcademicRecord>): AcademicRecord =>
  withDefaults({ ...createRecord(AcademicRecordSchema), examDate: getDateKey() }, fields)

export const addAcademicRecord = (childId: string, fields: Partial<AcademicRecord>): Promise<AcademicRecord | null> =>
  add(getList(childId, 'academicRecords'), createAcademicRecord(fields))

/** An edited sample record counts as the user's own. */
export const updateAcademicRecord = (childId: string, recordId: string, changes: Partial<AcademicRecord>) =>
  update(getList(childId, 'academicRecords'), recordId, { ...changes, isSample: undefined })

export const removeAcademicRecord = (childId: string, recordId: string) =>
  remove(getList(childId, 'academicRecords'), recordId)

export const addSubjectSetting = (childId: string, fields: Partial<SubjectSetting>): Promise<SubjectSetting | null> =>
  add(getList(childId, 'subjectSettings'), withDefaults(createRecord(SubjectSettingSchema), fields))

export const updateSubjectSetting = (childId: string, settingId: string, changes: Partial<SubjectSetting>) =>
  update(getList(childId, 'subjectSettings'), settingId, changes)

export const removeSubjectSetting = (childId: string, settingId: string) =>
  remove(getList(childId, 'subjectSettings'), settingId)

// Plans, goals and reviews

export const addCapabilityPlan = (childId: string, fields: Partial<CapabilityPlan>): Promise<CapabilityPlan | null> =>
  add(getList(childId, 'capabilityPlans'), {
    ...withDefaults({ ...createRecord(CapabilityPlanSchema), startDate: getDateKey() }, fields),
    goalId: fields.goalId,
  })

/** An explicit `goalId: undefined` unlinks the plan from its goal. */
export const updateCapabilityPlan = (childId: string, planId: string, changes: Partial<CapabilityPlan>) =>
  update(getList(childId, 'capabilityPlans'), planId, changes)

export const removeCapabilityPlan = (childId: string, planId: string) =>
  remove(getList(childId, 'capabilityPlans'), planId)

export const addStageGoal = (childId: string, fields: Partial<StageGoal>): Promise<StageGoal | null> =>
  addWithUniqueFlag(
    getList(childId, 'stageGoals'),
    'isPrimary',
    withDefaults({ ...createRecord(StageGoalSchema), startDate: getDateKey() }, fields),
  )

export const updateStageGoal = (childId: string, goalId: string, changes: Partial<StageGoal>) =>
  updateWithUniqueFlag(getList(childId, 'stageGoals'), 'isPrimary', goalId, changes)

/** Keeps the plans that belong to the goal, but unlinks them. */
export async function removeStageGoal(childId: string, goalId: string): Promise<boolean> {
  const removed = await remove(getList(childId, 'stageGoals'), goalId)
  const plans = removed ? getList(childId, 'capabilityPlans') : undefined
  if (plans?.read().some((plan) => plan.goalId === goalId)) {
    // Needs no undo if saving fails: a plan doesn't show a goal that no longer exists.
    void plans.change((all) => all.map((plan) => (plan.goalId === goalId ? { ...plan, goalId: undefined } : plan)))
  }
  return removed
}

export const addSelfReview = (childId: string, fields: Partial<SelfReview>): Promise<SelfReview | null> =>
  add(
    getList(childId, 'selfReviews'),
    withDefaults({ ...createRecord(SelfReviewSchema), reviewDate: getDateKey() }, fields),
  )

export const updateSelfReview = (childId: string, reviewId: string, changes: Partial<SelfReview>) =>
  update(getList(childId, 'selfReviews'), reviewId, changes)

export const removeSelfReview = (childId: string, reviewId: string) => remove(getList(childId, 'selfReviews'), reviewId)

// Guardians have no id, and several may share a `userId`; `relation` distinguishes them. Calls without `relation`
// update only the first of them, but remove all.

async function changeGuardians(childId: string, apply: (guardians: Guardian[]) => Guardian[]): Promise<boolean> {
  const profile = getProfile(childId)
  return profile ? saveFields(profile, { guardians: apply(profile.read().guardians) }) : false
}

export async function addGuardian(
  childId: string,
  { userId, relation = '', role = 'MEMBER' }: Partial<Guardian>,
): Promise<Guardian | null> {
  const guardian: Guardian = { userId: userId || createId(OFFLINE_ID_PREFIX), relation, role }
  return (await changeGuardians(childId, (guardians) => [...guardians, guardian])) ? guardian : null
}

const findGuardian = (guardians: readonly Guardian[], userId: string, relation?: string) =>
  guardians.find((guardian) => guardian.userId === userId && (relation === undefined || guardian.relation === relation))

export async function updateGuardian(
  childId: string,
  userId: string,
  changes: Partial<Guardian>,
  relation?: string,
): Promise<boolean> {
  const guardian = findGuardian(getProfile(childId)?.read().guardians ?? [], userId, relation)
  if (!guardian) return false
  return changeGuardians(childId, (guardians) =>
    guardians.map((other) => (other === guardian ? { ...other, ...changes } : other)),
  )
}

export const removeGuardian = (childId: string, userId: string, relation?: string) =>
  changeGuardians(childId, (guardians) => {
    if (relation === undefined) return guardians.filter((guardian) => guardian.userId !== userId)
    const removed = findGuardian(guardians, userId, relation)
    return guardians.filter((guardian) => guardian !== removed)
  })
