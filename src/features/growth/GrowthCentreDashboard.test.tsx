import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { saveFile, shareText } from '@/platform/files'
import { type ChakraStatus, DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { Notices } from '@/ui/notices'
import { GrowthCentreDashboard } from './GrowthCentreDashboard'
import type { ChildProfile } from './records/familyRecords'
import { addChild, setSelectedChild } from './records/parentsCorner'

vi.mock('@/platform/files', { spy: true })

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

test('loads each profile once, and exports only its saved data', async () => {
  vi.mocked(saveFile).mockResolvedValue(true)
  const { screen, child } = await show({
    birthDate: '2026-01-10',
    growthRecords: [{ id: 'a', date: '2026-04-10', height_cm: 61.5, weight_kg: 6.2 }],
  })
  await expect.element(screen.getByText('数据合成中...')).toBeVisible()
  await expect.element(screen.getByText('WHO 标准追踪')).toBeVisible()
  setSelectedChild('')
  await expect.element(screen.getByText('数据合成中...')).toBeVisible()
  setSelectedChild(child.id)
  await expect.element(screen.getByText('米粒')).toBeVisible()

  const exportReport = () => screen.getByRole('button', { name: '导出报告' }).click()
  vi.mocked(saveFile).mockResolvedValueOnce(false)
  await exportReport()
  await vi.waitFor(() => expect(saveFile).toHaveBeenCalledOnce())
  await expect.element(screen.getByText('WHO 标准追踪')).toBeVisible()
  expect(screen.getByText('报告导出成功').elements()).toHaveLength(0)
  await exportReport()
  await expect.element(screen.getByText('报告导出成功')).toBeVisible()
  const report = vi.mocked(saveFile).mock.lastCall![1]
  expect(report).toContain('2026-04-10  身高 61.5 cm  体重 6.2 kg')
  expect(report).not.toContain('抬头')
})

test.each([
  ['no chakras', {} as ChakraStatus, '72', '状态: 平稳', false],
  [
    'measured chakras',
    { root: 25, sacral: 25, solar: 25, heart: 25, throat: 25, thirdEye: 25, crown: 25 },
    '63',
    '状态: 最佳',
    true,
  ],
])("with %s, shows whether the energy is the user's own", async (_, chakras, score, status, isOwn) => {
  const { screen } = await show({ birthDate: '1990-01-10', extraConfig: { adultCapabilities: { 写作: 40 } } }, chakras)
  await expect.element(screen.getByText(status)).toBeVisible()
  await expect.element(screen.getByText(score, { exact: true })).toBeVisible()
  expect(screen.getByText('来自你的脉轮测评').elements()).toHaveLength(isOwn ? 1 : 0)
  // Only the sample capabilities have a rank.
  await expect.element(screen.getByText('写作')).toBeVisible()
  expect(screen.getByText('前 10%').elements()).toHaveLength(0)
})

test('says that nothing was shared if the user closes the share sheet', async () => {
  const share = vi.fn(async () => Promise.reject(new DOMException('closed', 'AbortError')))
  vi.stubGlobal('navigator', Object.create(navigator, { share: { value: share } }))
  const { screen } = await show({ birthDate: '2016-01-10' })
  await expect.element(screen.getByText('学业脉搏')).toBeVisible()
  await screen.getByRole('button', { name: '分享' }).click()
  await expect.element(screen.getByText('分享已取消')).toBeVisible()
  expect(shareText).toHaveBeenCalledWith('米粒 的成长仪表 | Solvane', expect.stringContaining('米粒'), location.href)
  vi.unstubAllGlobals()
})
