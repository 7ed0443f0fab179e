import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { pickFile, saveFile } from '@/platform/files'
import { writeText } from '@/platform/keyValueStore'
import { useStored } from '@/ui/hooks/useStored'
import { Notices } from '@/ui/notices'
import { getDateKey } from '@/utils/days'
import { PARENTS_CORNER_KEY } from '../records/familyRecords'
import { getSelectedChild, selectedChild, updateChild } from '../records/parentsCorner'
import { GrowthSettingsPage } from './GrowthSettingsPage'

vi.mock('@/platform/files', { spy: true })
// Lets a test make saving fail.
vi.mock('@/features/growth/records/parentsCorner', { spy: true })

function Settings() {
  return (
    <>
      <GrowthSettingsPage child={useStored(selectedChild)} />
      <Notices />
    </>
  )
}

/** Stores a family with one profile, and opens its settings. */
const open = (child: object) => {
  const children = [{ id: 'a', nickname: '米粒', birthDate: '2014-03-05', ...child }]
  void writeText(PARENTS_CORNER_KEY, JSON.stringify({ children, selfProfileSeeded: true }))
  return render(<Settings />)
}

const readMeasuredDays = () => getSelectedChild().growthRecords.map(({ date }) => date)

test('requires height and weight, and adds a measurement only once after a double tap', async () => {
  const screen = await open({ currentStage: 'STUDENT' })
  const save = screen.getByRole('button', { name: '保存测量结果' })
  const missingValue = screen.getByText('请填入完整数据')
  await screen.getByLabelText('身高/身长 (CM)').fill('143.5')
  await save.click()
  await expect.element(missingValue).toBeVisible()
  await screen.getByRole('button', { name: '知道了' }).click()

  await screen.getByLabelText('体重 (KG)').fill('35')
  await save.dblClick()
  await expect.element(screen.getByText('143.5cm • 35kg')).toBeVisible()
  await expect.element(screen.getByLabelText('体重 (KG)')).toHaveValue('')
  // The second tap must not complain about the emptied fields either.
  expect(missingValue.query()).toBeNull()
  expect(readMeasuredDays()).toEqual([getDateKey()])
})

test('sorts measurements by date, newest first, and restores a deleted one', async () => {
  const earlier = { id: 'm', date: '2025-03-01', height_cm: 140, weight_kg: 33 }
  const screen = await open({ currentStage: 'STUDENT', growthRecords: [earlier] })
  await screen.getByLabelText('身高/身长 (CM)').fill('143.5')
  await screen.getByLabelText('体重 (KG)').fill('35')
  await screen.getByRole('button', { name: '保存测量结果' }).click()
  await vi.waitFor(() => expect(readMeasuredDays()).toEqual([getDateKey(), earlier.date]))
  await screen.getByRole('button', { name: `删除 ${earlier.date} 的测量` }).click()
  expect(readMeasuredDays()).toEqual([getDateKey()])
  await screen.getByRole('button', { name: '撤销' }).click()
  expect(readMeasuredDays()).toEqual([getDateKey(), earlier.date])
})

test('restores an emptied nickname, and saves a field even if the page closes', async () => {
  const screen = await open({ currentStage: 'STUDENT' })
  await screen.getByRole('tab', { name: '基础档案' }).click()
  const nickname = screen.getByLabelText('昵称', { exact: true })
  await nickname.fill('')
  await screen.getByLabelText('星座').fill(' 双鱼 ')
  await expect.element(nickname).toHaveValue('米粒')
  await screen.unmount()
  await vi.waitFor(() => expect(getSelectedChild()).toMatchObject({ nickname: '米粒', zodiac: '双鱼' }))
})

test('saves the stress level without losing other data, and reports no success if saving fails', async () => {
  const milestones = [{ id: 'm8', name: '独走', status: 'pending', category: '大运动', description: '' }]
  const screen = await open({ currentStage: 'CAREER', extraConfig: { milestones } })
  await screen.getByRole('tab', { name: '压力情绪' }).click()
  await screen.getByRole('slider', { name: '职场/生活压力' }).fill('0')
  const save = screen.getByRole('button', { name: '同步压力状态' })

  vi.mocked(updateChild).mockResolvedValueOnce(false)
  await save.click()
  await screen.getByRole('button', { name: '知道了' }).click()
  expect(screen.getByText('心理/压力状态已更新').query()).toBeNull()

  await save.click()
  await expect.element(screen.getByText('心理/压力状态已更新')).toBeVisible()
  expect(getSelectedChild().extraConfig).toMatchObject({ milestones, adultPsychology: { stress: 0, mood: 60 } })
})

test('keeps unsaved changes until the page opens again, and offers to discard them', async () => {
  const screen = await open({ currentStage: 'CAREER', extraConfig: { adultCapabilities: { 木工: 40 } } })
  await screen.getByLabelText('血压 (如 120/80)').fill('118/76')
  await screen.getByRole('tab', { name: '压力情绪' }).click()
  await screen.getByRole('slider', { name: '倦怠指数' }).fill('75')
  await screen.getByRole('tab', { name: '基础档案' }).click()
  await screen.getByRole('slider', { name: '木工' }).fill('55')
  await screen.unmount()

  const again = await render(<Settings />)
  await expect.element(again.getByLabelText('血压 (如 120/80)')).toHaveValue('118/76')
  await again.getByRole('tab', { name: '压力情绪' }).click()
  await expect.element(again.getByRole('slider', { name: '倦怠指数' })).toHaveValue('75')
  await again.getByRole('tab', { name: '基础档案' }).click()
  await expect.element(again.getByRole('slider', { name: '木工' })).toHaveValue('55')
  await again.getByRole('button', { name: '恢复原样' }).click()
  await expect.element(again.getByRole('slider', { name: '木工' })).toHaveValue('40')
})

test('warns about a critical heart rate while it is typed, and saves it', async () => {
  const screen = await open({ currentStage: 'CAREER' })
  await screen.getByLabelText('静息心率 (次/分)').fill('170')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('静息心率很快')
  await screen.getByRole('button', { name: '保存身体状态' }).click()
  await expect.element(screen.getByText('身体状态已更新')).toBeVisible()
  expect(getSelectedChild().extraConfig).toMatchObject({ adultPhysical: { restingHeartRate: '170' } })
})

test('a tap advances a milestone to its next status', async () => {
  const screen = await open({ currentStage: 'INFANT' })
  await screen.getByRole('tab', { name: '发育评测' }).click()
  const walking = screen.getByRole('button', { name: /^独走/ })
  await walking.click()
  await expect.element(walking).toHaveTextContent('Active')
  await walking.click()
  await expect.element(walking).toHaveTextContent(`Mastered${getDateKey()}`)
  await expect.element(screen.getByText('1/8')).toBeVisible()
})

const WALKING = { id: 'm8', name: '独走', status: 'completed', category: '大运动', description: '', date: '2015-04-02' }

test('changes the date of a milestone, but not to a future one', async () => {
  const screen = await open({ currentStage: 'INFANT', extraConfig: { milestones: [WALKING] } })
  await screen.getByRole('tab', { name: '发育评测' }).click()
  await screen.getByRole('button', { name: '修改 独走 的日期' }).click()
  const date = screen.getByLabelText('达成日期')
  const save = screen.getByRole('button', { name: '保存日期' })
  await date.fill('2999-01-01')
  await save.click()
  // The form stays open for a correction.
  expect(getSelectedChild().extraConfig?.milestones).toEqual([WALKING])
  await date.fill('2015-05-03')
  await save.click()
  await expect.element(screen.getByRole('button', { name: /^独走/ })).toHaveTextContent('Mastered2015-05-03')
})

test('restores a date that a tap has cleared', async () => {
  const screen = await open({ currentStage: 'INFANT', extraConfig: { milestones: [WALKING] } })
  await screen.getByRole('tab', { name: '发育评测' }).click()
  const walking = screen.getByRole('button', { name: /^独走/ })
  await walking.click()
  await expect.element(walking).toHaveTextContent('Locked')
  await screen.getByRole('button', { name: '撤销' }).click()
  await expect.element(walking).toHaveTextContent('Mastered2015-04-02')
})

test('shows sample capabilities until the user adds or deletes some and saves them', async () => {
  const screen = await open({ currentStage: 'CAREER' })
  await screen.getByRole('tab', { name: '基础档案' }).click()
  await expect.element(screen.getByText('示例')).toBeVisible()
  await screen.getByLabelText('New Capability Name').fill('木工')
  await screen.getByRole('button', { name: '新增能力' }).click()
  await screen.getByRole('button', { name: '删除 专业技能' }).click()
  await screen.getByRole('button', { name: '删除', exact: true }).click()
  await screen.getByRole('button', { name: '保存能力档案' }).click()
  await expect.element(screen.getByText('示例')).not.toBeInTheDocument()
  expect(getSelectedChild().extraConfig?.adultCapabilities).toEqual({
    沟通表达: 90,
    领导力: 70,
    逻辑分析: 95,
    创新思维: 80,
    抗压韧性: 88,
    木工: 60,
  })
})

test('rejects a capability that already exists', async () => {
  const screen = await open({ currentStage: 'CAREER', extraConfig: { adultCapabilities: { 木工: 40 } } })
  await screen.getByRole('tab', { name: '基础档案' }).click()
  await screen.getByLabelText('New Capability Name').fill('木工')
  await screen.getByRole('button', { name: '新增能力' }).click()
  await expect.element(screen.getByText('该能力已存在')).toBeVisible()
  await expect.element(screen.getByRole('slider', { name: '木工' })).toHaveValue('40')
})

test('a guardian needs a relation, and keeps the id when it changes', async () => {
  const guardians = [{ userId: 'offline_1', relation: '外婆', role: 'VIEWER' }]
  const screen = await open({ currentStage: 'STUDENT', guardians })
  await screen.getByRole('tab', { name: '基础档案' }).click()
  await screen.getByRole('button', { name: '编辑 外婆' }).click()
  const relation = screen.getByLabelText('Relationship (e.g. Dad, Mom)')
  await relation.fill('')
  await screen.getByRole('button', { name: 'Save Member' }).click()
  await expect.element(screen.getByText('请输入亲子关系')).toBeVisible()
  await relation.fill('姥姥')
  await screen.getByRole('button', { name: 'Save Member' }).click()
  await vi.waitFor(() => expect(getSelectedChild().guardians).toEqual([{ ...guardians[0], relation: '姥姥' }]))
})

test('connecting an account fills in the relation of a new guardian', async () => {
  const screen = await open({ currentStage: 'STUDENT' })
  await screen.getByRole('tab', { name: '基础档案' }).click()
  await screen.getByRole('button', { name: '添加监护人' }).click()
  await screen.getByLabelText('Connect Existing Account').selectOptions('本人 (Primary Account)')
  await screen.getByRole('button', { name: 'Add to Family' }).click()
  await expect.element(screen.getByText('Connected')).toBeVisible()
  expect(getSelectedChild().guardians).toEqual([{ userId: 'default', relation: '本人', role: 'MEMBER' }])
})

test('edits and removes one of two guardians with the same account', async () => {
  const [father, mother] = ['爸爸', '妈妈'].map((relation) => ({ userId: 'default', relation, role: 'ADMIN' }))
  const screen = await open({ currentStage: 'STUDENT', guardians: [father, mother] })
  await screen.getByRole('tab', { name: '基础档案' }).click()
  await screen.getByRole('button', { name: '编辑 妈妈' }).click()
  await screen.getByLabelText('Relationship (e.g. Dad, Mom)').fill('妈咪')
  await screen.getByRole('button', { name: 'Save Member' }).click()
  await vi.waitFor(() => expect(getSelectedChild().guardians).toEqual([father, { ...mother, relation: '妈咪' }]))
  await screen.getByRole('button', { name: '移除 妈咪' }).click()
  await screen.getByRole('button', { name: '删除', exact: true }).click()
  await vi.waitFor(() => expect(getSelectedChild().guardians).toEqual([father]))
})

test('the saved template can be imported, and the import undone', async () => {
  const screen = await open({ currentStage: 'STUDENT' })
  await screen.getByRole('tab', { name: '基础档案' }).click()
  vi.mocked(saveFile).mockResolvedValueOnce(true)
  await screen.getByRole('button', { name: '下载模板' }).click()
  const [name, content] = vi.mocked(saveFile).mock.lastCall!
  // Spreadsheets need the byte order mark to recognise UTF-8.
  expect(content).toMatch(/^\uFEFF学年,/)
  vi.mocked(pickFile).mockResolvedValueOnce(new File([content], name))
  await screen.getByRole('button', { name: '选择 CSV 文件并导入' }).click()
  await expect.element(screen.getByText('导入完成')).toBeVisible()
  await expect.element(screen.getByText('成绩记录').element().parentElement).toHaveTextContent('3')
  expect(getSelectedChild().academicRecords).toHaveLength(3)
  await screen.getByRole('button', { name: '撤销' }).click()
  await expect.element(screen.getByText('导入完成')).not.toBeInTheDocument()
  expect(getSelectedChild().academicRecords).toEqual([])
})
