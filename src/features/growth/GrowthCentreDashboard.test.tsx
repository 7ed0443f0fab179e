import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { saveFile, shareText } from '@/platform/files'
import { type ChakraStatus, DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { Notices } from '@/ui/notices'
import { GrowthCentreDashboard } from './GrowthCentreDashboard'
import type { ChildProfile } from './records/familyRecords'
import { addChild, parentsCorner, setSelectedChild } from './records/parentsCorner'

vi.mock('@/platform/files', { spy: true })
afterEach(() => void vi.unstubAllGlobals())

/** Adds a profile, selects it and opens its insights. */
async function show(fields: Partial<ChildProfile>, chakraStatus?: ChakraStatus) {
  const child = (await addChild({ nickname: '米粒', ...fields }))!
  setSelectedChild(child.id)
  const screen = await render(
    <>
      <GrowthCentreDashboard profile={{ ...DEFAULT_USER_PROFILE, chakraStatus }} />
      <Notices />
    </>,
  )
  return { screen, child }
}

test('shows the loading page only once for each profile', async () => {
  const { screen, child } = await show({ birthDate: '2026-01-10' })
  const loading = screen.getByText('数据合成中...')
  const insights = screen.getByText('米粒')
  await expect.element(loading).toBeVisible()
  await expect.element(insights).toBeVisible()

  const [other] = parentsCorner.read().children
  setSelectedChild(other!.id)
  await expect.element(loading).toBeVisible()
  await expect.element(screen.getByText(other!.nickname)).toBeVisible()

  setSelectedChild(child.id)
  // Waits for the first of the two, as the loading page would soon be replaced by the insights.
  await vi.waitFor(() => expect(loading.query() ?? insights.query()).not.toBeNull())
  expect(loading.query()).toBeNull()
})

test('exports only saved data, and reports success only if the file was saved', async () => {
  const { screen } = await show({
    birthDate: '2026-01-10',
    growthRecords: [{ id: 'a', date: '2026-04-10', height_cm: 61.5, weight_kg: 6.2 }],
  })
  const exportReport = () => screen.getByRole('button', { name: '导出报告' }).click()
  vi.mocked(saveFile).mockResolvedValueOnce(false)
  await exportReport()
  await vi.waitFor(() => expect(saveFile).toHaveBeenCalledOnce())
  // The insights replace the loading page when the export has ended.
  await expect.element(screen.getByText('WHO 标准追踪')).toBeVisible()
  expect(screen.getByText('报告导出成功').elements()).toHaveLength(0)

  vi.mocked(saveFile).mockResolvedValueOnce(true)
  await exportReport()
  await expect.element(screen.getByText('报告导出成功')).toBeVisible()
  const report = vi.mocked(saveFile).mock.lastCall![1]
  expect(report).toContain('2026-04-10  身高 61.5 cm  体重 6.2 kg')
  // A sample milestone.
  expect(report).not.toContain('抬头')
})

test('never calls a completed milestone pending, even if its date is missing', async () => {
  const milestone = { id: 'm1', name: '抬头', status: 'completed', category: '大运动', description: '' } as const
  const { screen } = await show({ birthDate: '2026-01-10', extraConfig: { milestones: [milestone] } })
  await expect.element(screen.getByText('抬头')).toBeVisible()
  expect(screen.getByText('待完成').elements()).toHaveLength(0)
})

const createChakras = (score: number): ChakraStatus => ({
  root: score,
  sacral: score,
  solar: score,
  heart: score,
  throat: score,
  thirdEye: score,
  crown: score,
})

test.each([
  ['a sample energy, with a neutral state, before the first chakra test', undefined, '72', '状态: 平稳', false],
  // Chakras range from -100 to 100, and the energy from 0 to 100.
  ['the energy of measured chakras', createChakras(25), '63', '状态: 最佳', true],
  ['the lowest energy', createChakras(-100), '0', '状态: 平稳', true],
])('shows %s', async (_, chakras, energy, status, isMeasured) => {
  const { screen } = await show({ birthDate: '1990-01-10' }, chakras)
  await expect.element(screen.getByText(status)).toBeVisible()
  await expect.element(screen.getByText(energy, { exact: true })).toBeVisible()
  expect(screen.getByText('来自你的脉轮测评').elements()).toHaveLength(isMeasured ? 1 : 0)
})

test.each([
  ['the sample capabilities', undefined, '领导力', 1],
  ["no rank for the user's own capabilities", { 写作: 40 }, '写作', 0],
])('shows %s', async (_, adultCapabilities, capability, ranks) => {
  const { screen } = await show({ birthDate: '1990-01-10', extraConfig: { adultCapabilities } })
  await expect.element(screen.getByText(capability, { exact: true })).toBeVisible()
  expect(screen.getByText('前 10%').elements()).toHaveLength(ranks)
})

test('says that nothing was shared if the user closes the share sheet', async () => {
  const share = vi.fn(async () => Promise.reject(new DOMException('closed', 'AbortError')))
  vi.stubGlobal('navigator', Object.create(navigator, { share: { value: share } }))
  const { screen } = await show({ birthDate: '2016-01-10' })
  await expect.element(screen.getByText('学业脉搏')).toBeVisible()
  await screen.getByRole('button', { name: '分享' }).click()
  await expect.element(screen.getByText('分享已取消')).toBeVisible()
  expect(shareText).toHaveBeenCalledWith('米粒 的成长仪表 | Solvane', expect.stringContaining('米粒'), location.href)
})
