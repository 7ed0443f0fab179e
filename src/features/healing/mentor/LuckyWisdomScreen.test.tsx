import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { LuckyWisdomScreen } from './LuckyWisdomScreen'
import { clearFinishedExchange, LUCKY_WISDOM_PRESET_QUESTIONS, luckyWisdomHistory, pickQuote } from './luckyWisdom'

const answerWith = (answer: string | Error) =>
  vi.spyOn(aiService, 'generateContentStream').mockImplementation(async () => {
    if (answer instanceof Error) throw answer
    return answer
  })
const open = () => render(<LuckyWisdomScreen nickname="" onBack={() => {}} />)
type Screen = Awaited<ReturnType<typeof open>>
const field = (screen: Screen) => screen.getByRole('textbox')
const ask = (screen: Screen) => screen.getByRole('button', { name: '获取拿幸指引' }).click()

beforeEach(() => {
  clearFinishedExchange()
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

test.each([
  ['2025-03-05', '远行、学艺'],
  // Both days are read as the number 2024115.
  ['2024-01-15', '恐惧不是路障'],
  ['2024-11-05', '恐惧不是路障'],
])('picks the quote of %s: %s', (day, beginning) => {
  expect(pickQuote(day)).toMatch(new RegExp(`^${beginning}`))
})

test('saves an answer in the history, where it can be added to the favourites and deleted', async () => {
  answerWith('- 现状拆解：先看清。')
  const screen = await open()
  await field(screen).fill(' 要不要辞职 ')
  await ask(screen)
  await expect.element(field(screen)).toHaveValue('')
  await screen.getByRole('button', { name: 'Q：要不要辞职' }).click()
  await screen.getByRole('button', { name: '收藏回答' }).click()
  await screen.getByRole('button', { name: '收藏', exact: true }).click()
  await expect.element(screen.getByRole('button', { name: '取消收藏' })).toBeVisible()
  expect(luckyWisdomHistory.read()).toMatchObject([{ question: '要不要辞职', isFavorite: true }])
  await screen.getByRole('button', { name: '删除记录' }).click()
  await expect.element(screen.getByText(/现状拆解/)).not.toBeInTheDocument()
  expect(luckyWisdomHistory.read()).toEqual([])
})

test('the prompt contains the rules for danger, a default nickname and the trimmed question', async () => {
  const request = answerWith('先停下来。')
  const screen = await open()
  await field(screen).fill(' 要不要辞职 ')
  await ask(screen)
  await expect.element(screen.getByText('先停下来。')).toBeVisible()
  expect(request.mock.lastCall![0]).toMatch(/12356[\s\S]*用户昵称：你\n用户问题：要不要辞职\n/)
})

test('asking a preset question keeps the text in the field', async () => {
  const preset = LUCKY_WISDOM_PRESET_QUESTIONS[0]!
  answerWith('先停下来。')
  const screen = await open()
  await field(screen).fill('还没写完')
  await screen.getByRole('button', { name: preset, exact: true }).click()
  await expect.element(screen.getByRole('button', { name: `Q：${preset}` })).toBeVisible()
  await expect.element(field(screen)).toHaveValue('还没写完')
})

test('shows emergency numbers as soon as the question mentions danger', async () => {
  const screen = await open()
  await field(screen).fill('我不想活了')
  await expect.element(screen.getByRole('link', { name: '110' })).toBeVisible()
})

test.each([
  ['a failure', new Error('没有网络'), '没有网络'],
  ['an empty answer', '', /先停一分钟，慢慢呼吸/],
])('after %s, shows a message, keeps the question and saves nothing', async (_name, answer, message) => {
  answerWith(answer)
  const screen = await open()
  await field(screen).fill('要不要辞职')
  await ask(screen)
  await expect.element(screen.getByText(message)).toBeVisible()
  await expect.element(field(screen)).toHaveValue('要不要辞职')
  expect(luckyWisdomHistory.read()).toEqual([])
})

test('stopping a request keeps the question, shows no error and allows the next request', async () => {
  /** A stopped request rejects only when the next one is already running. */
  const rejectionDelayMs = 50
  vi.spyOn(aiService, 'generateContentStream').mockImplementation(
    (_prompt, onPiece, _history, signal) =>
      new Promise((_, reject) => {
        onPiece('- 现状拆解：')
        signal!.addEventListener('abort', () => setTimeout(() => reject(signal!.reason), rejectionDelayMs))
      }),
  )
  const screen = await open()
  const stop = screen.getByRole('button', { name: '停止' })
  await field(screen).fill('要不要辞职')
  await ask(screen)
  await stop.click()
  await expect.element(stop).not.toBeInTheDocument()
  await expect.element(field(screen)).toHaveValue('要不要辞职')
  await ask(screen)
  await new Promise((resolve) => setTimeout(resolve, 2 * rejectionDelayMs))
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()
  // The next request is still running, as it can be stopped.
  await stop.click()
  expect(luckyWisdomHistory.read()).toEqual([])
})
