import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { onWindowEvent } from '@/services/windowEvents'
import { Notices } from '@/ui/notices'
import { IChingDivinationScreen } from './IChingDivinationScreen'
import { liuyaoHistory, PENDING_READING } from './liuyao'
import { castMeihua, getClockNumbers, parseNumbers } from './meihua'
import { qimenHistory } from './qimen'

const SHAKE_MS = 600

const answers: { prompt: string; resolve: (text: string) => void; reject: (reason: Error) => void }[] = []
vi.spyOn(aiService, 'generateContentStream').mockImplementation(
  (prompt) => new Promise((resolve, reject) => answers.push({ prompt, resolve, reject })),
)

beforeEach(() => {
  answers.length = 0
  void liuyaoHistory.write([])
  void qimenHistory.write([])
})
afterEach(() => void vi.useRealTimers())

const open = () => render(<IChingDivinationScreen onBack={() => {}} />)

test.each([
  [['8', '16', '6'], '坤', '坤', 6],
  [['10', '20.9', '7'], '兑', '震', 1],
])('the numbers %j give %s over %s, with line %i moving', (texts, upper, lower, line) => {
  const cast = castMeihua(parseNumbers(texts)!)
  expect([cast.upper.name, cast.lower.name, cast.changingYao]).toEqual([upper, lower, line])
})

test('rejects missing, zero, negative, invalid and infinite numbers', () => {
  const infinite = '9'.repeat(400)
  for (const text of ['', '0', '-3', 'x1', infinite]) expect(parseNumbers(['1', text, '3'])).toBeUndefined()
})

test('casts by the clock, counting second 0 as 1', () => {
  const cast = castMeihua(getClockNumbers(new Date(2025, 2, 7, 14, 5, 0)))
  expect([cast.upper.name, cast.lower.name, cast.changingYao]).toEqual(['离', '坎', 1])
})

/** Opens the tab of the coins, and shakes them until all six lines are moving yin lines. */
async function castMovingYinLines(screen: Awaited<ReturnType<typeof open>>) {
  await screen.getByRole('tab', { name: '六爻占卜' }).click()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // Makes each line a moving yin line.
  const random = vi.spyOn(Math, 'random').mockReturnValue(0.6)
  onTestFinished(() => void random.mockRestore())
  for (let line = 1; line <= 6; line++) {
    await screen.getByRole('button', { name: '摇动金钱' }).click()
    const busy = screen.getByRole('button', { name: '感应中...' })
    await expect.element(busy).toBeDisabled()
    await expect.element(busy).toHaveFocus()
    vi.advanceTimersByTime(SHAKE_MS)
    await expect.element(screen.getByText(line < 6 ? `已成 ${line} 爻` : '起卦完成', { exact: true })).toBeVisible()
  }
  vi.useRealTimers()
}

test('six shakes of the coins form a hexagram, which is saved at once, and completed by its reading', async () => {
  const screen = await open()
  await castMovingYinLines(screen)
  await vi.waitFor(() => expect(answers).toHaveLength(1))
  expect(answers[0]!.prompt).toContain(
    '本卦：坤 之 乾\n六爻：-- x -- x -- x -- x -- x -- x\n\n详细爻象：\n初爻: 老阴(-- x)',
  )
  expect(liuyaoHistory.read()[0]).toMatchObject({ hexagramName: '坤', interpretation: PENDING_READING })
  answers[0]!.resolve('坤道柔顺')
  await expect.element(screen.getByText('坤道柔顺')).toBeVisible()
  expect(liuyaoHistory.read()[0]!.interpretation).toBe('坤道柔顺')
})

test('shows each reading in the tab of its cast, even if it arrives while another tab is open', async () => {
  const screen = await open()
  for (const [index, number] of ['10', '20', '7'].entries())
    await screen.getByPlaceholder(`数字${index + 1}`).fill(number)
  await screen.getByRole('button', { name: '开始起卦' }).click()
  await castMovingYinLines(screen)
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  answers[0]!.resolve('泽雷相随')
  answers[1]!.resolve('坤道柔顺')
  await expect.element(screen.getByText('坤道柔顺')).toBeVisible()
  await expect.element(screen.getByText('泽雷相随')).not.toBeVisible()
  await screen.getByRole('tab', { name: '梅花易数' }).click()
  await expect.element(screen.getByText('泽雷相随')).toBeVisible()
})

test('requires a question for a chart, and blocks one about suicide', async () => {
  const screen = await open()
  await screen.getByRole('tab', { name: '奇门遁甲' }).click()
  const question = screen.getByRole('textbox', { name: '问事主题' })
  const ask = screen.getByRole('button', { name: '生成奇门盘并 AI 解卦' })
  await question.fill('  ')
  await ask.click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请先写下你想问的事（越具体越好）')
  await question.fill('我不想活了')
  await expect.element(ask).toBeDisabled()
  await expect.element(screen.getByRole('link', { name: '110' })).toBeVisible()
})

type Answer = (typeof answers)[number]

test.each([
  ['that fails', '天机未至', false, false, ({ reject }: Answer) => reject(new Error('offline'))],
  ['with an empty reply', '暂时无法起局解读', true, false, ({ resolve }: Answer) => resolve('')],
  ['with a reading', '开门大吉', true, true, ({ resolve }: Answer) => resolve('开门大吉')],
])('a chart request %s shows %s; counts for the badge: %s; is saved: %s', async (_, text, counts, isSaved, settle) => {
  const badge = vi.fn()
  onTestFinished(onWindowEvent('solvane_badge_action', badge))
  const screen = await open()
  await screen.getByRole('tab', { name: '奇门遁甲' }).click()
  await screen.getByRole('textbox', { name: '问事主题' }).fill('能不能去')
  await screen.getByRole('button', { name: '生成奇门盘并 AI 解卦' }).click()
  await vi.waitFor(() => expect(answers).toHaveLength(1))
  settle(answers[0]!)
  await expect.element(screen.getByText(text)).toBeVisible()
  expect(badge).toHaveBeenCalledTimes(counts ? 1 : 0)
  expect(qimenHistory.read()).toHaveLength(isSaved ? 1 : 0)
})

test('saves a chart with the question that was sent, and reopens it without another request', async () => {
  const screen = await open()
  await screen.getByRole('tab', { name: '奇门遁甲' }).click()
  const question = screen.getByRole('textbox', { name: '问事主题' })
  await question.fill(' 能不能去 ')
  await screen.getByRole('button', { name: '生成奇门盘并 AI 解卦' }).click()
  await vi.waitFor(() => expect(answers).toHaveLength(1))
  await question.fill('下一个问题')
  answers[0]!.resolve('开门大吉')
  await expect.element(screen.getByText('开门大吉')).toBeVisible()
  expect(qimenHistory.read()).toMatchObject([{ question: '能不能去', focus: '综合', result: '开门大吉' }])

  await screen.getByRole('radio', { name: '历史记录' }).click()
  await screen.getByRole('button', { name: '能不能去' }).click()
  await expect.element(question).toHaveValue('能不能去')
  await expect.element(screen.getByText('开门大吉')).toBeVisible()
  expect(answers).toHaveLength(1)
})

const OLD_CHART = {
  id: '1',
  time: '2020/02/02 02:02',
  question: '旧问',
  focus: '事业',
  datetimeLocal: '2020-02-02T02:02',
  result: '旧盘',
} as const

test('a new question does not reuse the time of a reopened chart', async () => {
  void qimenHistory.write([OLD_CHART])
  const screen = await open()
  await screen.getByRole('tab', { name: '奇门遁甲' }).click()
  await screen.getByRole('radio', { name: '历史记录' }).click()
  await screen.getByRole('button', { name: '旧问' }).click()
  await expect.element(screen.getByText(OLD_CHART.time)).toBeVisible()
  await screen.getByRole('textbox', { name: '问事主题' }).fill('新问')
  await screen.getByRole('button', { name: '生成奇门盘并 AI 解卦' }).click()
  await vi.waitFor(() => expect(answers).toHaveLength(1))
  expect(answers[0]!.prompt).toContain('新问')
  expect(answers[0]!.prompt).not.toContain(OLD_CHART.datetimeLocal)
})

const openWithNotices = () =>
  render(
    <>
      <IChingDivinationScreen onBack={() => {}} />
      <Notices />
    </>,
  )

test('after two charts have been reopened, undo restores the typed question with its own focus and time', async () => {
  void qimenHistory.write([OLD_CHART, { ...OLD_CHART, id: '2', question: '更早的问题' }])
  const screen = await openWithNotices()
  await screen.getByRole('tab', { name: '奇门遁甲' }).click()
  await screen.getByRole('textbox', { name: '问事主题' }).fill('新问')
  for (const question of ['旧问', '更早的问题']) {
    await screen.getByRole('radio', { name: '历史记录' }).click()
    await screen.getByRole('button', { name: question }).click()
  }
  await screen.getByRole('button', { name: '撤销' }).last().click()
  await expect.element(screen.getByRole('textbox', { name: '问事主题' })).toHaveValue('新问')
  await expect.element(screen.getByRole('combobox', { name: '问事方向' })).toHaveValue('综合')
  await expect.element(screen.getByText(OLD_CHART.time)).not.toBeInTheDocument()
})

test('after the question of a reopened chart was edited, undo also restores the saved draft', async () => {
  void qimenHistory.write([OLD_CHART])
  const screen = await openWithNotices()
  await screen.getByRole('tab', { name: '奇门遁甲' }).click()
  await screen.getByRole('textbox', { name: '问事主题' }).fill('没问完的事')
  await screen.getByRole('radio', { name: '历史记录' }).click()
  await screen.getByRole('button', { name: '旧问' }).click()
  await screen.getByRole('textbox', { name: '问事主题' }).fill('旧问改了')
  await screen.getByRole('button', { name: '撤销' }).last().click()
  await screen.unmount()

  const reopened = await open()
  await reopened.getByRole('tab', { name: '奇门遁甲' }).click()
  await expect.element(reopened.getByRole('textbox', { name: '问事主题' })).toHaveValue('没问完的事')
})
