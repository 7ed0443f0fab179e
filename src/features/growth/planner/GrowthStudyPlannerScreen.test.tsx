import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { writeText } from '@/platform/keyValueStore'
import { useStored } from '@/ui/hooks/useStored'
import { Notices } from '@/ui/notices'
import { type ChildProfile, PARENTS_CORNER_KEY } from '../records/familyRecords'
import { addSemester, getSelectedChild, selectedChild } from '../records/parentsCorner'
import { GrowthStudyPlannerScreen } from './GrowthStudyPlannerScreen'

function Planner() {
  return (
    <>
      <GrowthStudyPlannerScreen child={useStored(selectedChild)} />
      <Notices />
    </>
  )
}

/** Stores a family with one profile, and opens its planner. */
const open = (child: object) => {
  const children = [{ id: 'a', nickname: '米粒', birthDate: '2014-03-05', ...child }]
  void writeText(PARENTS_CORNER_KEY, JSON.stringify({ children, selfProfileSeeded: true }))
  return render(<Planner />)
}

const read = <Name extends keyof ChildProfile>(name: Name) => getSelectedChild()[name]

const TERM = { level: 'PRIMARY_6', termType: 'FIRST', startDate: '2025-09-01', endDate: '2026-01-20' }

test('a course needs a term and a name, and is added to the selected weekday of the current term', async () => {
  const screen = await open({ currentStage: 'STUDENT' })
  const addCourse = screen.getByRole('button', { name: '新增课程' })
  await addCourse.click()
  await expect.element(screen.getByText('请先配置学期信息')).toBeVisible()
  await screen.getByRole('button', { name: '知道了' }).click()

  await screen.getByRole('button', { name: 'Setup Current Semester' }).click()
  await screen.getByRole('button', { name: 'Create Semester' }).click()
  await expect.element(screen.getByText('小学一年级')).toBeVisible()

  await screen.getByRole('button', { name: '周日' }).click()
  await addCourse.click()
  const save = screen.getByRole('button', { name: 'Update Schedule' })
  await save.click()
  await expect.element(screen.getByText('请填入课程名称')).toBeVisible()
  await screen.getByLabelText('学研科目').fill('游泳')
  await save.click()
  await expect.element(screen.getByRole('button', { name: '编辑 游泳' })).toBeVisible()
  expect(read('semesters')).toMatchObject([{ isActive: true, courses: [{ name: '游泳', dayOfWeek: 7 }] }])
})

const COURSE = { id: 'r', name: '旧名', type: '选修', dayOfWeek: 7, startTime: '08:00', endTime: '08:45' }
const STUDENT = { currentStage: 'STUDENT', semesters: [{ ...TERM, id: 'now', isActive: true, courses: [COURSE] }] }
const ADULT = { currentStage: 'CAREER' }

// Kind of record, button that shows it, label of its name, save button, profile.
test.each([
  ['course', '周日', '学研科目', 'Update Schedule', STUDENT],
  ['goal', '安排', '目标名称', 'Save Goal', { ...ADULT, stageGoals: [{ id: 'r', title: '旧名' }] }],
  ['plan', '安排', '计划名称', 'Save Plan', { ...ADULT, capabilityPlans: [{ id: 'r', title: '旧名' }] }],
  [
    'review',
    '成绩与评价',
    '能力方向',
    'Submit Review',
    { ...ADULT, selfReviews: [{ id: 'r', focusArea: '旧名', score: 80 }] },
  ],
])('changes and deletes a %s', async (_, view, field, save, child) => {
  const screen = await open(child)
  await screen.getByRole('button', { name: view }).click()
  await screen.getByRole('button', { name: '编辑 旧名' }).click()
  await screen.getByLabelText(field).fill('新名')
  await screen.getByRole('button', { name: save }).click()
  const remove = screen.getByRole('button', { name: '删除 新名' })
  await remove.click()
  await screen.getByRole('button', { name: '删除', exact: true }).click()
  await expect.element(remove).not.toBeInTheDocument()
})

test('makes another term the current one', async () => {
  const screen = await open({ currentStage: 'STUDENT', semesters: [{ id: 'a', isActive: true }, { id: 'b' }] })
  await screen.getByRole('button', { name: '设为当前' }).click()
  await vi.waitFor(() => expect(read('semesters')).toMatchObject([{ isActive: false }, { isActive: true }]))
})

test('makes another goal the primary one', async () => {
  const screen = await open({ ...ADULT, stageGoals: [{ id: 'a', isPrimary: true }, { id: 'b' }] })
  await screen.getByRole('button', { name: '设为主目标' }).click()
  await vi.waitFor(() => expect(read('stageGoals')).toMatchObject([{ isPrimary: false }, { isPrimary: true }]))
})

test('undoing a new term makes the previous one the current term again', async () => {
  const screen = await open({ currentStage: 'STUDENT', semesters: [{ ...TERM, id: 'now', isActive: true }] })
  await screen.getByRole('button', { name: '新增学期' }).click()
  await screen.getByRole('switch', { name: '设为当前主学期' }).click()
  await screen.getByRole('button', { name: 'Create Semester' }).click()
  await vi.waitFor(() => expect(read('semesters')).toMatchObject([{ isActive: false }, { isActive: true }]))
  await screen.getByRole('button', { name: '撤销' }).click()
  expect(read('semesters')).toMatchObject([{ id: 'now', isActive: true }])
  expect(read('semesters')).toHaveLength(1)
})

test('unlinks a plan from its goal, also after the user has almost discarded the change', async () => {
  const screen = await open({
    currentStage: 'CAREER',
    stageGoals: [{ id: 'g', title: '晋升', startDate: '2026-01-01', isPrimary: true }],
    capabilityPlans: [{ id: 'p', title: '口语', startDate: '2026-01-01', goalId: 'g' }],
  })
  await expect.element(screen.getByText('关联目标：晋升')).toBeVisible()
  await screen.getByRole('button', { name: '编辑 口语' }).click()
  await screen.getByLabelText('关联阶段目标').selectOptions('未关联目标')
  // Closing asks whether to discard the change; the user continues to edit.
  await screen.getByRole('button', { name: '关闭' }).click()
  await screen.getByRole('button', { name: '继续编辑' }).click()
  await screen.getByRole('button', { name: 'Save Plan' }).click()
  await vi.waitFor(() => expect(read('capabilityPlans')[0]!.goalId).toBeUndefined())
  await expect.element(screen.getByText('关联目标：晋升')).not.toBeInTheDocument()
})

const SELECTED_TERM = { ...TERM, id: 'before', startDate: '2024-09-01' }
const EXAM = {
  id: 'e',
  semesterId: 'before',
  subjectName: '书法',
  examDate: '2024-11-01',
  examType: '常规考试',
  score: 95.5,
}

/** Opens the exams of a term that isn't the current one. */
async function openExams(academicRecords: readonly object[]) {
  const semesters = [{ ...TERM, id: 'now', isActive: true }, SELECTED_TERM]
  const screen = await open({ currentStage: 'STUDENT', semesters, academicRecords })
  await screen.getByRole('button', { name: '成绩与评价' }).click()
  await screen.getByRole('combobox', { name: '学期' }).selectOptions('before')
  return { screen, save: screen.getByRole('button', { name: 'Submit Record' }) }
}

test('shows only the exams of the selected term', async () => {
  const { screen } = await openExams([EXAM])
  const exam = screen.getByRole('button', { name: '编辑 书法 · 95.5分' })
  await expect.element(exam).toBeVisible()
  await screen.getByRole('combobox', { name: '学期' }).selectOptions('now')
  await expect.element(screen.getByText('暂无成绩记录')).toBeVisible()
  expect(exam.query()).toBeNull()
})

test('an exam needs a score, and is added to the selected term with whole points and a new type', async () => {
  const { screen, save } = await openExams([EXAM])
  await screen.getByRole('button', { name: '新增成绩' }).click()
  await save.click()
  await expect.element(screen.getByText('请填入完整信息')).toBeVisible()
  await screen.getByLabelText('本次得分').fill('88.5')
  await expect.element(screen.getByText('只记整数：88分')).toBeVisible()
  await screen.getByLabelText('新增考试类型').fill(' 月考 ')
  await save.click()
  await expect.element(screen.getByRole('button', { name: '编辑 语文 · 88分' })).toBeVisible()
  expect(read('academicRecords')).toMatchObject([EXAM, { semesterId: 'before', examType: '月考', score: 88 }])
})

test('keeps the decimals of an earlier score if only the date is changed', async () => {
  const { screen, save } = await openExams([EXAM])
  await screen.getByRole('button', { name: '编辑 书法 · 95.5分' }).click()
  await screen.getByLabelText('考核日期').fill('2024-11-02')
  await save.click()
  await vi.waitFor(() => expect(read('academicRecords')).toMatchObject([{ ...EXAM, examDate: '2024-11-02' }]))
})

test('deletes an exam', async () => {
  const { screen } = await openExams([EXAM])
  await screen.getByRole('button', { name: '删除 书法 · 95.5分' }).click()
  await screen.getByRole('button', { name: '删除', exact: true }).click()
  await vi.waitFor(() => expect(read('academicRecords')).toEqual([]))
})

test('selects a new current term, whichever term was selected before', async () => {
  const screen = await open({ currentStage: 'STUDENT', semesters: [{ ...TERM, id: 'first', isActive: true }] })
  await screen.getByRole('button', { name: '成绩与评价' }).click()
  const selected = screen.getByRole('combobox', { name: '学期' })
  await expect.element(selected).toHaveValue('first')

  // The user has selected no term yet.
  const second = await addSemester('a', { startDate: '2026-02-20', isActive: true })
  await expect.element(selected).toHaveValue(second!.id)

  // The user has selected the current term.
  await selected.selectOptions('first')
  await selected.selectOptions(second!.id)
  const third = await addSemester('a', { startDate: '2026-09-01', isActive: true })
  await expect.element(selected).toHaveValue(third!.id)

  // The user has selected another term.
  await selected.selectOptions('first')
  const fourth = await addSemester('a', { startDate: '2027-02-20', isActive: true })
  await expect.element(selected).toHaveValue(fourth!.id)
})

test('saves a scoring standard even if the sheet closes, and replaces invalid input by the saved one', async () => {
  const screen = await open({ currentStage: 'STUDENT' })
  await screen.getByRole('button', { name: '成绩与评价' }).click()
  await screen.getByRole('button', { name: '评分标准' }).click()
  const full = screen.getByLabelText('Full').first()
  const pass = screen.getByLabelText('Pass').first()
  // Each field is saved or reset when the next one gets the focus, and the last one when the sheet closes.
  await full.fill('0')
  await pass.fill('')
  await expect.element(full).toHaveValue('100')
  await screen.getByLabelText('EXC').first().fill('95')
  await expect.element(pass).toHaveValue('60')
  await screen.getByRole('button', { name: '关闭' }).click()
  await vi.waitFor(() =>
    expect(read('subjectSettings')[0]).toMatchObject({ fullScore: 100, passingScore: 60, excellentScore: 95 }),
  )
})
