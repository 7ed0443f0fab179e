import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { getProfile, updateProfile } from '@/services/profile/profileStore'
import { writeSetting } from '@/services/settings'
import { CrystalHealingScreen } from './CrystalHealingScreen'

const openScreen = () =>
  render(
    <CrystalHealingScreen
      profile={getProfile()}
      onUpdateProfile={updateProfile}
      onBack={() => {}}
      onOpenCrystal={() => {}}
    />,
  )

test('what is typed for a day waits there, also a usual word that goes on', async () => {
  const screen = await openScreen()
  await screen.getByRole('tab', { name: '水晶日记' }).click()
  await screen.getByRole('radio', { name: '粉水晶' }).click()
  const before = screen.getByPlaceholder('输入你的情绪...')
  await before.fill('焦虑')
  await before.fill('焦虑不安')
  await screen.getByPlaceholder('输入转换后的情绪...').fill('想笑')
  await screen.getByRole('button', { name: '前一天' }).click()
  await expect.element(before).toHaveValue('')
  await screen.getByRole('button', { name: '后一天' }).click()
  await screen.getByRole('button', { name: '保存日记' }).click()
  await expect.element(screen.getByText('我的情绪从焦虑不安转向了想笑')).toBeVisible()
})

test('with the AI switched off the test picks by itself, keeps its crystal, and shows it', async () => {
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
