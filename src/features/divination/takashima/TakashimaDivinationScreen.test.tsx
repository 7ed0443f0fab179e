import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { installTestModel } from '@/test/testModel'
import { TakashimaDivinationScreen } from './TakashimaDivinationScreen'
import { LOCAL_READING, takashimaHistory } from './takashimaCasts'

/** A line is drawn in each interval; the result follows one interval after the sixth. */
const LINE_MS = 1000

const ask = vi.spyOn(aiService, 'generateContentStream')
const random = vi.spyOn(Math, 'random')

beforeEach(() => {
  ask.mockClear()
  random.mockReset()
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] })
  installTestModel()
  void takashimaHistory.write([])
})
afterEach(() => void vi.useRealTimers())

const open = (useAIInterpretation: boolean) =>
  render(<TakashimaDivinationScreen onBack={() => {}} useAIInterpretation={useAIInterpretation} />)

/** Random numbers that make all six lines moving yin, resting yin or moving yang. */
const OLD_YIN = 0
const YOUNG_YIN = 0.5
const OLD_YANG = 0.99

async function cast(screen: Awaited<ReturnType<typeof open>>, question: string, line: number) {
  random.mockReturnValue(line)
  await screen.getByRole('textbox').fill(question)
  await screen.getByRole('button', { name: '开始占卜' }).click()
  await expect.element(screen.getByRole('button', { name: '演算中...' })).toBeDisabled()
  // Each line must be rendered before the next one is drawn.
  for (const name of ['初', '二', '三', '四', '五', '上']) {
    vi.advanceTimersByTime(LINE_MS)
    await expect.element(screen.getByText(`第${name}爻：`)).toBeVisible()
  }
  vi.advanceTimersByTime(LINE_MS)
  await expect.element(screen.getByRole('button', { name: '重新占卜' })).toBeVisible()
}

test('saves a late reading with its own cast, and offers to request a failed one again', async () => {
  const answers: { resolve: (text: string) => void; reject: (reason: Error) => void }[] = []
  ask.mockImplementation(() => new Promise((resolve, reject) => answers.push({ resolve, reject })))
  const screen = await open(true)
  await cast(screen, '要不要搬家', OLD_YIN)
  await screen.getByRole('button', { name: '重新占卜' }).click()
  await cast(screen, '要不要换工作', YOUNG_YIN)
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  expect(ask.mock.calls[0]![0]).toContain('所问之事：要不要搬家\n得卦：坤\n变卦：乾')
  answers[0]!.resolve('搬家宜缓')
  answers[1]!.reject(new Error('offline'))
  await vi.waitFor(() =>
    expect(takashimaHistory.read()).toMatchObject([
      { question: '要不要换工作', hexagramName: '坤', changingHexagramName: null, analysis: '' },
      { question: '要不要搬家', hexagramName: '坤', changingHexagramName: '乾', analysis: '搬家宜缓' },
    ]),
  )
  await expect.element(screen.getByText('占卜结果已出')).toBeVisible()
  expect(screen.container.textContent).not.toContain('搬家宜缓')

  await screen.getByRole('button', { name: '要不要搬家' }).click()
  await expect.element(screen.getByText('搬家宜缓')).toBeVisible()
  await expect.element(screen.getByRole('heading', { name: '变卦' })).toBeVisible()
  await screen.getByRole('button', { name: '要不要换工作' }).click()
  await expect.element(screen.getByRole('heading', { name: '变卦' })).not.toBeInTheDocument()
  expect(answers).toHaveLength(2)
  await screen.getByRole('button', { name: '获取洞察' }).click()
  await vi.waitFor(() => expect(answers).toHaveLength(3))
})

test('without AI, saves the fixed text as the reading; the seventh cast replaces the oldest', async () => {
  const old = (id: number) => ({
    id: `${id}`,
    question: `旧问${id}`,
    hexagramName: '泰',
    changingHexagramName: null,
    analysis: LOCAL_READING,
    time: '03/07 14:05',
    symbol: '䷊',
  })
  void takashimaHistory.write([6, 5, 4, 3, 2, 1].map(old))
  const screen = await open(false)
  await cast(screen, ' 问新事 ', OLD_YANG)
  expect(takashimaHistory.read().map(({ question }) => question)).toEqual([
    ' 问新事 ',
    ...[6, 5, 4, 3, 2].map((id) => `旧问${id}`),
  ])
  expect(takashimaHistory.read()[0]).toMatchObject({
    hexagramName: '乾',
    changingHexagramName: '坤',
    analysis: LOCAL_READING,
  })
  expect(ask).not.toHaveBeenCalled()
})

test('blocks a question about suicide, and shows emergency numbers', async () => {
  const screen = await open(true)
  await screen.getByRole('textbox').fill('我不想活了')
  await expect.element(screen.getByRole('link', { name: '110' })).toBeVisible()
  await expect.element(screen.getByRole('button', { name: '开始占卜' })).toBeDisabled()
})
