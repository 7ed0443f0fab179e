import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { writeSetting } from '@/services/settings'
import { installTestModel } from '@/test/testModel'
import { TarotReadingScreen } from './TarotReadingScreen'

const ask = vi.spyOn(aiService, 'generateContentStream')

beforeEach(() => {
  ask.mockReset()
  installTestModel()
})

const open = (useAIInterpretation: boolean) => {
  void writeSetting('useAIInterpretation', useAIInterpretation)
  return render(<TarotReadingScreen profile={DEFAULT_USER_PROFILE} onUpdateProfile={vi.fn()} onBack={() => {}} />)
}

async function turnAll(screen: Awaited<ReturnType<typeof open>>) {
  for (const place of ['过去', '现在', '未来']) await screen.getByRole('button', { name: `翻开${place}` }).click()
}

test('requests the reading when the last card is turned over, and ignores a late one of an earlier deal', async () => {
  const answers: ((text: string) => void)[] = []
  ask.mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  const screen = await open(true)
  await screen.getByRole('textbox').fill('要不要搬家')
  await screen.getByRole('button', { name: '开始三张牌' }).click()
  await expect.element(screen.getByText('命运解读')).not.toBeInTheDocument()
  await turnAll(screen)
  await vi.waitFor(() => expect(answers).toHaveLength(1))
  // The profile is that of the sample person, whose sign and type are left out.
  expect(ask.mock.lastCall![0]).toMatch(
    /星座 未知，MBTI 未知。\n用户问题：要不要搬家\n牌阵：三张牌（[\s\S]+今日月亮参考：/,
  )

  // Removes the dealt cards, although this spread is already selected.
  await screen.getByRole('radio', { name: '三张牌' }).click()
  await screen.getByRole('button', { name: '开始三张牌' }).click()
  await turnAll(screen)
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  answers[0]!('旧的回答')
  answers[1]!('新的回答')
  await expect.element(screen.getByText('新的回答')).toBeVisible()
  expect(screen.container.textContent).not.toContain('旧的回答')
})

test('without AI, shows the local reading after a short pause, and then deals again on request', async () => {
  const screen = await open(false)
  await screen.getByRole('button', { name: '开始三张牌' }).click()
  await turnAll(screen)
  await expect.element(screen.getByText('正在解析牌阵与正逆位含义...')).toBeVisible()
  await expect.element(screen.getByText(/未来趋势由.+引导/)).toBeVisible()
  await screen.getByRole('button', { name: '重新抽卡' }).click()
  await expect.element(screen.getByRole('button', { name: '翻开过去' })).toBeVisible()
  expect(ask).not.toHaveBeenCalled()
})

test('hides even dealt cards while the question is about suicide, and shows emergency numbers', async () => {
  const screen = await open(true)
  await screen.getByRole('button', { name: '开始三张牌' }).click()
  await screen.getByRole('button', { name: '翻开过去' }).click()
  await expect.element(screen.getByRole('heading', { name: '过去' })).toBeVisible()
  await screen.getByRole('textbox').fill('我不想活了')
  await expect.element(screen.getByRole('link', { name: '110' })).toBeVisible()
  await expect.element(screen.getByRole('heading', { name: '过去' })).not.toBeInTheDocument()
  await expect.element(screen.getByRole('button', { name: '翻开现在' })).not.toBeInTheDocument()
  await expect.element(screen.getByText(/不交给运气/)).toBeVisible()
  await screen.getByRole('textbox').fill('要不要搬家')
  await expect.element(screen.getByRole('heading', { name: '过去' })).toBeVisible()
  await expect.element(screen.getByRole('button', { name: '翻开现在' })).toBeEnabled()
})
