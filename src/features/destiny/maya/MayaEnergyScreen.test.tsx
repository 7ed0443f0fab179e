import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { MayaEnergyScreen } from './MayaEnergyScreen'

const ask = vi.spyOn(aiService, 'generateContentStream')

beforeEach(() => {
  installTestModel()
  ask.mockReset().mockImplementation(async () => `解读${ask.mock.calls.length}`)
})

const draw = (birthday: string, useAIInterpretation = true) => (
  <MayaEnergyScreen
    profile={{ ...DEFAULT_USER_PROFILE, birthday }}
    useAIInterpretation={useAIInterpretation}
    onUpdateProfile={() => {}}
    onBack={() => {}}
  />
)

test('all tabs share the latest reading, until it is cleared or the birthday changes', async () => {
  const screen = await render(draw('1992-03-04'))
  expect(ask).not.toHaveBeenCalled()
  await screen.getByRole('button', { name: '获取指引' }).click()
  await expect.element(screen.getByText('解读1')).toBeVisible()
  expect(ask.mock.calls[0]![0]).toMatch(/【解读对象】\n晨星\n\n【玛雅能量信息】\n.*KIN/)
  await screen.getByRole('tab', { name: '出生图' }).click()
  await expect.element(screen.getByText('解读1')).toBeVisible()
  await screen.getByRole('button', { name: 'AI解读' }).click()
  await expect.element(screen.getByText('解读2')).toBeVisible()
  await screen.getByRole('tab', { name: '今日能量' }).click()
  await screen.getByRole('button', { name: '重置解析内容' }).click()
  await expect.element(screen.getByText('解读2')).not.toBeInTheDocument()

  await screen.getByRole('button', { name: '获取指引' }).click()
  await expect.element(screen.getByText('解读3')).toBeVisible()
  await screen.rerender(draw('1993-03-04'))
  await expect.element(screen.getByText('解读3')).not.toBeInTheDocument()
  // Restoring the birthday doesn't repeat the request.
  await screen.rerender(draw('1992-03-04'))
  await expect.element(screen.getByRole('button', { name: '获取指引' })).toBeEnabled()
  expect(ask).toHaveBeenCalledTimes(3)
})

test('with AI interpretation off, the button shows a notice instead of asking the AI', async () => {
  const screen = await render(draw('1992-03-04', false))
  await screen.getByRole('button', { name: '获取指引' }).click()
  await expect.element(screen.getByText('已关闭 AI 解读。你可以在设置中开启“AI解读”。')).toBeVisible()
  expect(ask).not.toHaveBeenCalled()
})

test('marks the example chart, and never sends it to the AI', async () => {
  const screen = await render(draw('1990-02-03'))
  // This focus is only available with a valid birthday, which then becomes invalid: February has no 30th day.
  await screen.getByRole('tab', { name: 'AI解析' }).click()
  await screen.getByRole('radio', { name: '图腾网络' }).click()
  await screen.rerender(draw('1990-02-30'))
  await screen.getByRole('button', { name: '生成 AI 解析' }).click()
  await expect.element(screen.getByText('解读1')).toBeVisible()
  expect(ask.mock.calls[0]![0]).not.toContain('图腾网络：')

  await expect.element(screen.getByText('未设置有效生日，以 1991-01-01 为例')).toBeVisible()
  await screen.getByRole('tab', { name: '出生图' }).click()
  await expect.element(screen.getByText('出生 KIN 239')).toBeVisible()
  expect(screen.getByRole('button', { name: 'AI解读' }).elements()).toHaveLength(0)
})
