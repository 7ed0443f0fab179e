import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { getProfile, updateProfile } from '@/services/profile/profileStore'
import { writeSetting } from '@/services/settings'
import { getDateKey } from '@/utils/days'
import { CrystalHealingScreen } from './CrystalHealingScreen'
import { crystalLogs, saveCrystalLog } from './crystalDiary'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const openScreen = () =>
  render(
    <CrystalHealingScreen
      profile={getProfile()}
      onUpdateProfile={updateProfile}
      onBack={() => {}}
      onOpenCrystal={() => {}}
    />,
  )

test('keeps the draft of a day while another is shown, and a custom emotion that begins with a preset', async () => {
  const screen = await openScreen()
  await screen.getByRole('tab', { name: '水晶日记' }).click()
  await screen.getByRole('radio', { name: '粉水晶' }).click()
  const before = screen.getByPlaceholder('输入你的情绪...')
  // This preset is also the beginning of the next text. Its text field must stay.
  await before.fill('焦虑')
  await before.fill('焦虑不安')
  await screen.getByPlaceholder('输入转换后的情绪...').fill('想笑')
  await screen.getByRole('button', { name: '前一天' }).click()
  await expect.element(before).toHaveValue('')
  await screen.getByRole('button', { name: '后一天' }).click()
  await screen.getByRole('button', { name: '保存日记' }).click()
  await expect.element(screen.getByText('我的情绪从焦虑不安转向了想笑')).toBeVisible()
})

test('with AI switched off, the test picks and saves a crystal, and shows it instead of a browsed one', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await openScreen()
  await screen.getByRole('tab', { name: '水晶之缘' }).click()
  await screen.getByRole('radiogroup', { name: '第一眼最有感觉' }).getByText('月光石').click()
  await screen.getByRole('radiogroup', { name: '其他水晶' }).getByText('橄榄石').click()
  await expect.element(screen.getByRole('button', { name: '返回缘分水晶' })).toBeVisible()
  await screen.getByRole('button', { name: '开始缘分测试' }).click()
  await expect.element(screen.getByText('你第一眼选择了月光石')).toBeVisible()
  expect(getProfile().crystalAffinity).toMatchObject({ crystalId: 'moonstone', firstSightCrystalId: 'moonstone' })
})

test('the diary moves on to the new day at midnight, unless it has unsaved changes', async () => {
  const passMidnight = (day: number) => {
    vi.setSystemTime(new Date(2026, 0, day, 0, 1))
    // Updates the date at once, not only with the next second.
    document.dispatchEvent(new Event('visibilitychange'))
  }
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 0, 5, 23, 59) })
  const screen = await openScreen()
  await screen.getByRole('tab', { name: '水晶日记' }).click()
  passMidnight(6)
  await expect.element(screen.getByText('2026年1月6日')).toBeVisible()
  const note = screen.getByPlaceholder('记录任何浮现的念头或感受...')
  await note.fill('还没睡')
  passMidnight(7)
  await expect.element(screen.getByText('今天', { exact: true })).not.toBeInTheDocument()
  await expect.element(note).toHaveValue('还没睡')
})

test('shows AI guidance that arrives after its entry was edited', async () => {
  let answer = (_: string) => {}
  const arriving = new Promise<string>((resolve) => {
    answer = resolve
  })
  vi.spyOn(aiService, 'generateContentStream').mockReturnValue(arriving)
  await saveCrystalLog(getDateKey(), { crystalId: 'garnet', beforeEmotion: '疲惫', afterEmotion: '充能', note: '' })
  const screen = await openScreen()
  await screen.getByRole('tab', { name: '水晶日记' }).click()
  await screen.getByRole('button', { name: '请求心灵指引' }).click()
  await screen.getByRole('button', { name: '修改' }).click()
  await screen.getByPlaceholder('记录任何浮现的念头或感受...').fill('晨练以后')
  await screen.getByRole('button', { name: '保存日记' }).click()
  answer('慢慢来')
  await expect.element(screen.getByText('慢慢来')).toBeVisible()
})

test('always shows the crisis line in the diary form, but on a saved entry only if it mentions danger', async () => {
  const screen = await openScreen()
  await screen.getByRole('tab', { name: '水晶日记' }).click()
  await expect.element(screen.getByRole('link', { name: '12356' })).toBeVisible()
  const write = (note: string) =>
    saveCrystalLog(getDateKey(), { crystalId: 'garnet', beforeEmotion: '疲惫', afterEmotion: '充能', note })
  await write('晨练以后')
  await expect.element(screen.getByText('“晨练以后”')).toBeVisible()
  expect(screen.getByRole('link', { name: '12356' }).query()).toBeNull()
  await write('我不想活了')
  await expect.element(screen.getByRole('link', { name: '12356' })).toBeVisible()
})

test('keeps a diary entry in its form if it could not be saved', async () => {
  const screen = await openScreen()
  await screen.getByRole('tab', { name: '水晶日记' }).click()
  await screen.getByRole('radio', { name: '粉水晶' }).click()
  await screen.getByPlaceholder('输入你的情绪...').fill('焦虑')
  await screen.getByPlaceholder('输入转换后的情绪...').fill('想笑')
  const note = screen.getByPlaceholder('记录任何浮现的念头或感受...')
  await note.fill('晨练以后')
  const save = vi.spyOn(crystalLogs, 'change').mockResolvedValueOnce(false)
  await screen.getByRole('button', { name: '保存日记' }).click()
  await expect.poll(() => save.mock.calls.length).toBe(1)
  await expect.element(note).toHaveValue('晨练以后')
})
