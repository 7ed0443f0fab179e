import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as keyValueStore from '@/platform/keyValueStore'
import { PARENTS_CORNER_KEY } from './familyRecords'
import {
  addAcademicRecord,
  addCapabilityPlan,
  addChild,
  addCourse,
  addGuardian,
  addSemester,
  addStageGoal,
  addSubjectSetting,
  getProfile,
  getSelectedChild,
  parentsCorner,
  removeChild,
  removeSemester,
  removeStageGoal,
  removeSubjectSetting,
  setSelectedChild,
  updateAcademicRecord,
  updateCapabilityPlan,
  updateChild,
  updateSemester,
} from './parentsCorner'

const { resetStoreForTests, readText, storedKeys, writeText } = keyValueStore
beforeEach(resetStoreForTests)
afterEach(() => void vi.restoreAllMocks())

const store = (family: object) => void writeText(PARENTS_CORNER_KEY, JSON.stringify(family))
/** Simulates a restart: the saved text is parsed again only if it has changed, here by a space. */
const reopen = () => void writeText(PARENTS_CORNER_KEY, `${readText(PARENTS_CORNER_KEY)} `)
const family = () => parentsCorner.read().children
const nicknames = () => family().map(({ nickname }) => nickname)
const read = (id: string) => getProfile(id)!.read()

/** Simulates a full disk: writes still change the memory, but resolve to `false`. */
const makeWritesFail = () => {
  const write = keyValueStore.writeText
  vi.spyOn(console, 'error').mockImplementation(() => {})
  return vi.spyOn(keyValueStore, 'writeText').mockImplementation(async (...args) => {
    await write(...args)
    return false
  })
}

/** Stores a family with one profile, and returns its id. */
const storeChild = () => {
  store({ children: [{ id: 'a', nickname: '米粒', birthDate: '2018-03-01' }], selfProfileSeeded: true })
  return 'a'
}

test('announces each change as a window event, with all records', async () => {
  const dispatchEvent = vi.fn()
  vi.stubGlobal('dispatchEvent', dispatchEvent)
  await updateChild(storeChild(), { nickname: '小米' })
  vi.unstubAllGlobals()
  expect(dispatchEvent).toHaveBeenLastCalledWith(
    expect.objectContaining({ type: 'parents_corner_updated', detail: parentsCorner.read() }),
  )
  expect(nicknames()).toEqual(['小米'])
})

test("saves the sample profiles with the first change, and creates the user's own profile only once", async () => {
  expect(nicknames()).toEqual(['小宝', '大宝', '本人'])
  expect(readText(PARENTS_CORNER_KEY)).toBeUndefined()
  const self = family()[2]!
  expect(await updateChild(self.id, { nickname: '阿青', birthDate: '1988-02-03' })).toBe(true)
  reopen()
  expect(nicknames()).toEqual(['小宝', '大宝', '阿青'])
})

test("adds the user's own profile to a family that was saved by an earlier version", () => {
  store({ children: [{ nickname: '米粒' }] })
  expect(nicknames()).toEqual(['米粒', '本人'])
})

test('drops only entries that are not objects, gives invalid fields defaults, and sets the old text aside', () => {
  const exam = { id: 'e', subjectName: '数学', examDate: '2025-11-03', score: 92 }
  store({
    selfProfileSeeded: true,
    children: [
      'broken',
      {
        id: 'a',
        nickname: '米粒',
        growthRecords: 'none',
        guardians: null,
        semesters: [null, { id: 'term', courses: 1 }],
        academicRecords: [exam, 7, { score: 'high' }],
        subjectSettings: 'none',
        extraConfig: { psychology: { focus: 'much' }, adultCapabilities: { 沟通: 60 } },
      },
    ],
  })
  const [child] = family()
  expect(child).toMatchObject({
    nickname: '米粒',
    birthDate: '',
    currentStage: 'STUDENT',
    growthRecords: [],
    guardians: [],
    semesters: [{ id: 'term', level: 'PRIMARY_1', courses: [] }],
    academicRecords: [exam, { subjectName: '未命名', examDate: '', score: 0 }],
    extraConfig: { psychology: undefined, adultCapabilities: { 沟通: 60 } },
  })
  expect(child!.subjectSettings.map(({ name }) => name)).toEqual(['语文', '数学', '英语'])
  const aside = storedKeys().find((key) => key.startsWith('set_aside:'))
  expect(readText(aside!)).toContain('broken')
})

test('without a current term, the newest becomes the current one, and gets the exams without a term', () => {
  store({
    selfProfileSeeded: true,
    children: [
      {
        semesters: [
          { id: 'undated', startDate: '待定' },
          { id: 'old', startDate: '2024-09-01' },
          { id: 'new', startDate: '2025-09-01' },
        ],
        academicRecords: [{ semesterId: 'old' }, {}],
      },
    ],
  })
  expect(family()).toMatchObject([
    {
      semesters: [{ isActive: false }, { isActive: false }, { id: 'new', isActive: true }],
      academicRecords: [{ semesterId: 'old' }, { semesterId: 'new' }],
    },
  ])
})

test('selects the first profile if the selected one no longer exists', () => {
  store({ children: [{ nickname: '米粒' }, { nickname: '豆豆' }], selectedChildId: 'gone' })
  expect(getSelectedChild().nickname).toBe('米粒')
})

test('if saving fails, resolves to `null` or `false`, and changes nothing but the selected profile', async () => {
  const id = storeChild()
  const term = await addSemester(id, { isActive: true })
  const before = family()
  const failingWrites = makeWritesFail()
  expect(await addChild({ nickname: '豆豆' })).toBeNull()
  expect(await updateChild(id, { nickname: '豆豆' })).toBe(false)
  expect(await addAcademicRecord(id, { score: 90 })).toBeNull()
  expect(await addSemester(id, { isActive: true })).toBeNull()
  expect(await updateSemester(id, term!.id, { level: 'JUNIOR_1' })).toBe(false)
  expect(family()).toEqual(before)

  failingWrites.mockRestore()
  const other = (await addChild({ nickname: '豆豆' }))!
  makeWritesFail()
  expect(await removeChild(other.id)).toEqual({ ok: false })
  expect(nicknames()).toEqual(['米粒', '豆豆'])
  setSelectedChild(other.id)
  expect(getSelectedChild().nickname).toBe('豆豆')
})

test.each([
  ['name', { nickname: '米粒' }],
  ['birth date', { birthDate: '2018-03-01' }],
])('a new %s removes the sample data of a profile, apart from what the user has edited', async (_, changes) => {
  const student = family()[1]!
  const [first, second] = student.academicRecords
  await updateAcademicRecord(student.id, first!.id, { score: 97 })
  // Other changes don't remove it.
  await updateChild(student.id, { bloodType: 'O型', nickname: student.nickname })
  expect(read(student.id)).toMatchObject({ isSample: true, growthRecords: [{}], academicRecords: [{}, second] })

  await updateChild(student.id, changes)
  expect(read(student.id).isSample).toBeUndefined()
  expect(read(student.id).growthRecords).toEqual([])
  expect(read(student.id).academicRecords).toMatchObject([{ id: first!.id, score: 97 }])
})

// Earlier versions saved the sample term without `isSample`.
test.each([true, undefined])('renaming removes a sample term unless it was edited (isSample: %s)', async (isSample) => {
  const sample = family()[1]!
  const student = { ...sample, semesters: sample.semesters.map((term) => ({ ...term, isSample })) }
  const term = student.semesters[0]!
  const renameAfter = async (change: () => Promise<unknown>) => {
    void resetStoreForTests()
    store({ children: [student], selfProfileSeeded: true })
    await change()
    await updateChild(student.id, { nickname: '米粒' })
    return read(student.id).semesters
  }
  const ownTerm = { startDate: '2026-09-01', isActive: true }
  expect(await renameAfter(() => addSemester(student.id, { startDate: '2026-09-01' }))).toMatchObject([ownTerm])
  // Selecting the term isn't an edit, but saving its form is, even without a change.
  expect(await renameAfter(() => updateSemester(student.id, term.id, { isActive: true }))).toEqual([])
  const edits = [
    () => updateSemester(student.id, term.id, { level: term.level }),
    () => addCourse(student.id, term.id, { name: '游泳' }),
    () => addAcademicRecord(student.id, { semesterId: term.id }),
  ]
  for (const edit of edits) expect(await renameAfter(edit)).toMatchObject([{ id: term.id, isActive: true }])
})

test.each([
  ['   ', '未命名'],
  ['一'.repeat(25), '一'.repeat(20)],
  // The emoji has a `length` of 8, and is never split.
  [`${'一'.repeat(19)}👨‍👩‍👧`, '一'.repeat(19)],
])('saves the nickname "%s" of a new profile as "%s"', async (nickname, savedNickname) => {
  expect(await addChild({ nickname })).toMatchObject({ nickname: savedNickname })
})

test('trims texts, and keeps the nickname if the new one is blank', async () => {
  const id = storeChild()
  await updateChild(id, { nickname: ' ', milkName: ' 豆 ' })
  expect(read(id)).toMatchObject({ nickname: '米粒', milkName: '豆' })
})

test('rejects impossible birth dates, and derives the stage from a new one unless the user selects it', async () => {
  const id = storeChild()
  expect(await addChild({ nickname: '豆豆', birthDate: '2999-01-01' })).toBeNull()
  expect(await updateChild(id, { nickname: '豆豆', birthDate: '2018-02-30' })).toBe(false)
  expect(read(id).nickname).toBe('米粒')
  await updateChild(id, { birthDate: '1980-01-01' })
  expect(read(id).currentStage).toBe('CAREER')
  await updateChild(id, { birthDate: '1981-01-01', currentStage: 'HIGHER_ED' })
  expect(read(id).currentStage).toBe('HIGHER_ED')
})

test('never removes the last profile, or one that no longer exists', async () => {
  const id = storeChild()
  expect(await removeChild(id)).toEqual({ ok: false, message: '至少保留 1 个成长档案。' })
  await addChild({ nickname: '豆豆' })
  expect(await removeChild('gone')).toEqual({ ok: false, message: '未找到要删除的档案。' })
  expect(nicknames()).toEqual(['米粒', '豆豆'])
})

test('selects another profile only if the selected one is removed', async () => {
  const id = storeChild()
  const other = (await addChild({ nickname: '豆豆' }))!
  expect(parentsCorner.read().selectedChildId).toBe(id)
  expect(await removeChild(id)).toEqual({ ok: true })
  expect(parentsCorner.read().selectedChildId).toBe(other.id)
})

test('sorts exams by date, also after a change, and keeps the order of those on the same day', async () => {
  const id = storeChild()
  await addAcademicRecord(id, { subjectName: '数学', examDate: '2025-11-03' })
  await addAcademicRecord(id, { subjectName: '英语', examDate: '2025-11-03' })
  const early = await addAcademicRecord(id, { subjectName: '语文', examDate: '2025-01-03' })
  expect(read(id).academicRecords.map(({ subjectName }) => subjectName)).toEqual(['语文', '数学', '英语'])
  await updateAcademicRecord(id, early!.id, { examDate: '2025-12-01' })
  expect(read(id).academicRecords.map(({ subjectName }) => subjectName)).toEqual(['数学', '英语', '语文'])
})

test('keeps the exams of a term and of a subject that are removed', async () => {
  const id = storeChild()
  const term = await addSemester(id, {})
  const exam = await addAcademicRecord(id, { semesterId: term!.id, subjectName: '数学' })
  const maths = read(id).subjectSettings.find(({ name }) => name === '数学')!
  expect(await removeSemester(id, term!.id)).toBe(true)
  expect(await removeSubjectSetting(id, maths.id)).toBe(true)
  expect(read(id)).toMatchObject({ semesters: [], academicRecords: [exam] })
  expect(read(id).subjectSettings.map(({ name }) => name)).toEqual(['语文', '英语'])
})

test('replaces empty fields of new records with defaults', async () => {
  const id = storeChild()
  expect(await addAcademicRecord(id, { examType: '' })).toMatchObject({ examType: '常规考试' })
  expect(await addSubjectSetting(id, { name: '物理', passingScore: 0 })).toMatchObject({ passingScore: 60 })
})

test('adds nothing to a profile that no longer exists', async () => {
  expect(await addAcademicRecord('gone', {})).toBeNull()
})

test('allows one current term and one primary goal', async () => {
  const id = storeChild()
  const first = await addSemester(id, { isActive: true })
  const second = await addSemester(id, { isActive: true })
  expect(read(id).semesters.map(({ isActive }) => isActive)).toEqual([false, true])
  await updateSemester(id, first!.id, { isActive: true })
  await updateSemester(id, second!.id, { level: 'PRIMARY_3' })
  expect(read(id).semesters.map(({ isActive }) => isActive)).toEqual([true, false])

  await addStageGoal(id, { isPrimary: true })
  await addStageGoal(id, { isPrimary: true })
  expect(read(id).stageGoals.map(({ isPrimary }) => isPrimary)).toEqual([false, true])
})

test('unlinks plans from their goal, and keeps them if it is removed', async () => {
  const id = storeChild()
  const goal = await addStageGoal(id, { title: '跑完十公里' })
  const linkedPlan = await addCapabilityPlan(id, { goalId: goal!.id })
  const unlinkedPlan = await addCapabilityPlan(id, { goalId: goal!.id })
  await updateCapabilityPlan(id, unlinkedPlan!.id, { goalId: undefined })
  expect(read(id).capabilityPlans.map(({ goalId }) => goalId)).toEqual([goal!.id, undefined])
  expect(await removeStageGoal(id, goal!.id)).toBe(true)
  expect(read(id).capabilityPlans).toMatchObject([{ id: linkedPlan!.id, goalId: undefined }, { id: unlinkedPlan!.id }])
})

test('creates an id for a guardian without an account', async () => {
  const id = storeChild()
  expect(await addGuardian(id, { relation: '奶奶' })).toMatchObject({
    userId: expect.stringMatching(/^offline_./),
    role: 'MEMBER',
  })
})
