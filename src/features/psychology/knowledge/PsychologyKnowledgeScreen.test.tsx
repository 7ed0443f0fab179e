import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { PsychologyKnowledgeScreen } from './PsychologyKnowledgeScreen'

afterEach(() => void vi.restoreAllMocks())

test('scrolls to the top when the search or the category changes, but not if the same category is tapped', async () => {
  const screen = await render(
    <div style={{ height: 600 }}>
      <PsychologyKnowledgeScreen onBack={() => {}} />
    </div>,
  )
  const page = screen.getByRole('main').element()
  const scrollDown = () => {
    page.scrollTo(0, 300)
    expect(page.scrollTop).toBe(300)
  }
  scrollDown()
  await screen.getByLabelText('搜索概念').fill('效应')
  await vi.waitFor(() => expect(page.scrollTop).toBe(0))
  scrollDown()
  await screen.getByRole('radio', { name: '认知' }).click()
  await vi.waitFor(() => expect(page.scrollTop).toBe(0))
  scrollDown()
  await screen.getByRole('radio', { name: '认知' }).click()
  expect(page.scrollTop).toBe(300)
})

test('requests an explanation only once, and replaces the fallback after a retry', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const generate = vi.spyOn(aiService, 'generateContent').mockRejectedValueOnce(new Error('offline'))
  const screen = await render(<PsychologyKnowledgeScreen onBack={() => {}} />)
  const open = () => screen.getByRole('button', { name: /^晕轮效应/ }).click()
  const close = () => screen.getByRole('button', { name: '关闭' }).click()
  await open()
  await expect.element(screen.getByText('本地兜底')).toBeVisible()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('解析失败，请稍后重试')
  // Only the AI can explain the mechanism.
  expect(screen.getByText('形成机制').query()).toBeNull()
  await close()
  await open()
  await expect.element(screen.getByText('本地兜底')).toBeVisible()
  expect(generate).toHaveBeenCalledOnce()

  generate.mockResolvedValueOnce('{"summary":"由一点看全部","mechanism":"乙","example":"丙"}')
  await screen.getByRole('button', { name: '重试' }).click()
  await expect.element(screen.getByText('由一点看全部')).toBeVisible()
  await expect.element(screen.getByText('形成机制')).toBeVisible()
  await close()
  await open()
  await expect.element(screen.getByText('AI 生成')).toBeVisible()
  expect(generate).toHaveBeenCalledTimes(2)
})
