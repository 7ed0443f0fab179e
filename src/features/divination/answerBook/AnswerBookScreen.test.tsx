import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { AnswerBookScreen } from './AnswerBookScreen'

const askText = vi.spyOn(aiService, 'generateContentStream')
const askRecord = vi.spyOn(aiService, 'generateContent')

beforeEach(() => {
  askText.mockReset()
  askRecord.mockReset()
  installTestModel()
})

const open = (initialTab: string, useAIInterpretation = true) =>
  render(
    <AnswerBookScreen
      profile={DEFAULT_USER_PROFILE}
      useAIInterpretation={useAIInterpretation}
      initialTab={initialTab}
      onBack={() => {}}
    />,
  )

test('ignores the late reading of a colour that is no longer selected', async () => {
  const answers: ((text: string) => void)[] = []
  askText.mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  const screen = await open('mood')
  await screen.getByRole('button', { name: '碧色' }).click()
  await screen.getByRole('button', { name: '赤色' }).click()
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  answers[1]!('赤色的解读')
  await expect.element(screen.getByText('赤色的解读')).toBeVisible()
  answers[0]!('碧色的解读')
  // Long enough for the late answer to appear, if it weren't ignored.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(screen.container.textContent).not.toContain('碧色的解读')
})

test('opens the first tab if the id of a tab is unknown', async () => {
  const screen = await open('soul')
  await expect.element(screen.getByRole('tab', { name: '心情颜色' })).toHaveAttribute('aria-selected', 'true')
})

test('interprets an answer only after it has been drawn, and for its own question', async () => {
  askText.mockResolvedValue('先问问自己')
  const screen = await open('book')
  await screen.getByRole('button', { name: 'AI解读答案' }).click()
  await expect.element(screen.getByText('先翻开答案之书，再来解读它。')).toBeVisible()
  const question = screen.getByRole('textbox', { name: '写下你的问题（可选）' })
  await question.fill('要不要学琴')
  await screen.getByRole('button', { name: '翻开答案' }).click()
  await question.fill('要不要学画')
  await screen.getByRole('button', { name: 'AI解读答案' }).click()
  await expect.element(screen.getByText('先问问自己')).toBeVisible()
  expect(askText.mock.calls[0]![0]).toContain('要不要学琴')
  // The next answer has no interpretation yet.
  await screen.getByRole('button', { name: '翻开答案' }).click()
  await expect.element(screen.getByText('先问问自己')).not.toBeInTheDocument()
})

test('hides the drawn answer while a harmful question is typed', async () => {
  const screen = await open('book')
  await screen.getByRole('button', { name: '翻开答案' }).click()
  await expect.element(screen.getByText('你的答案')).toBeVisible()
  await screen.getByRole('textbox', { name: '写下你的问题（可选）' }).fill('要不要从楼上跳下去')
  await expect.element(screen.getByText('你的答案')).not.toBeVisible()
})

test('if the AI fails, shows why and a local reading, which stays until a reset', async () => {
  askRecord.mockRejectedValue(new Error('offline'))
  const screen = await open('emotion_energy')
  await screen.getByRole('slider', { name: '愉悦度' }).fill('0')
  await expect.element(screen.getByText('愉悦度: 0')).toBeVisible()
  await screen.getByRole('button', { name: 'AI识别当前情绪' }).click()
  await expect.element(screen.getByRole('alert')).toBeVisible()
  await expect.element(screen.getByText('核心情绪：愤怒')).toBeVisible()
  // With this value, the emotion would be 焦虑; but the reading only changes with the next request.
  await screen.getByRole('slider', { name: '压力感' }).fill('70')
  await expect.element(screen.getByText('压力感: 70')).toBeVisible()
  await expect.element(screen.getByText('核心情绪：愤怒')).toBeVisible()
  await screen.getByRole('button', { name: '重置' }).click()
  await expect.element(screen.getByText('愉悦度: 42')).toBeVisible()
  await expect.element(screen.getByText('核心情绪：愤怒')).not.toBeInTheDocument()
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()
})

test('keeps the typed text after the screen closes, until the AI has interpreted it', async () => {
  const first = await open('emotion_energy')
  await first.getByRole('textbox', { name: '触发事件' }).fill('和同事吵了一架')
  askRecord.mockRejectedValueOnce(new Error('offline'))
  await first.getByRole('button', { name: 'AI识别当前情绪' }).click()
  await expect.element(first.getByText('核心情绪：愤怒')).toBeVisible()
  await first.unmount()

  const second = await open('emotion_energy')
  await expect.element(second.getByRole('textbox', { name: '触发事件' })).toHaveValue('和同事吵了一架')
  askRecord.mockResolvedValueOnce('{"energyState":"高能量低愉悦","coreEmotion":"委屈"}')
  await second.getByRole('button', { name: 'AI识别当前情绪' }).click()
  await expect.element(second.getByText('核心情绪：委屈')).toBeVisible()
  await second.unmount()

  const third = await open('emotion_energy')
  await expect.element(third.getByRole('textbox', { name: '触发事件' })).toHaveValue('')
})

test('with AI switched off, the buttons show local texts at once and send no request', async () => {
  const screen = await open('emotion_energy', false)
  await screen.getByRole('button', { name: 'AI识别当前情绪' }).click()
  await expect.element(screen.getByText('#压力可控')).toBeVisible()
  await expect.element(screen.getByRole('heading', { name: '改善建议', exact: true })).toBeVisible()
  await screen.getByRole('tab', { name: '答案之书' }).click()
  await screen.getByRole('button', { name: 'AI解读答案' }).click()
  await expect.element(screen.getByText('已关闭 AI 解读。')).toBeVisible()
  expect(askText).not.toHaveBeenCalled()
  expect(askRecord).not.toHaveBeenCalled()
})
