import { Activity } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { IncompleteAnswerError, MissingApiKeyError } from '@/services/ai/requests'
import { standIn } from '@/services/prompts/answers'
import { writeSetting } from '@/services/settings'
import { installTestModel, removeTestModel } from '@/test/testModel'
import { Notices } from '@/ui/notices'
import { AiPanel } from './AiPanel'
import { useAiAnswer } from './useAiAnswer'

/** A model whose requests wait until the test resolves or rejects them. */
function createModel() {
  const waiting: { id: string; resolve: (answer: string) => void; reject: (reason?: Error) => void }[] = []
  const ask = (id: string) => new Promise<string>((resolve, reject) => waiting.push({ id, resolve, reject }))
  return { waiting, ask: vi.fn(ask) }
}
const saved = new Map<string, string>()

beforeEach(() => {
  saved.clear()
  installTestModel()
})
afterEach(() => void vi.useRealTimers())

type ReadingProps = { id: string; model: ReturnType<typeof createModel>; auto?: boolean; copiesLocal?: boolean }

function Reading({ id, model, auto = true, copiesLocal }: ReadingProps) {
  const reading = useAiAnswer({
    id,
    ask: () => model.ask(id),
    read: () => saved.get(id),
    keep: (answer) => saved.set(id, answer),
    auto,
  })
  return <AiPanel title="今日解读" reading={reading} local="静心片刻" copiesLocal={copiesLocal} waiting="正在解读" />
}

test('saves an answer to an earlier question, but does not show it', async () => {
  const model = createModel()
  const screen = await render(<Reading id="monday" model={model} />)
  await expect.element(screen.getByText('正在解读')).toBeVisible()
  await screen.rerender(<Reading id="tuesday" model={model} />)
  model.waiting[0]!.resolve('周一宜静')
  model.waiting[1]!.resolve('周二宜动')
  await expect.element(screen.getByText('周二宜动')).toBeVisible()
  expect(screen.container.textContent).not.toContain('周一宜静')
  expect(saved.get('monday')).toBe('周一宜静')
})

test('shows that it is waiting if the user returns to a question whose request still runs', async () => {
  saved.set('answered', '早有答案')
  const model = createModel()
  const screen = await render(<Reading id="running" model={model} />)
  await screen.rerender(<Reading id="answered" model={model} />)
  await expect.element(screen.getByText('早有答案')).toBeVisible()
  await screen.rerender(<Reading id="running" model={model} />)
  await expect.element(screen.getByText('正在解读')).toBeVisible()
  model.waiting[0]!.resolve('刚刚答完')
  await expect.element(screen.getByText('刚刚答完')).toBeVisible()
  expect(model.ask).toHaveBeenCalledOnce()
})

test('if the request fails, shows the local text, saves nothing and offers to retry', async () => {
  const model = createModel()
  const screen = await render(<Reading id="friday" model={model} />)
  await vi.waitFor(() => expect(model.waiting).toHaveLength(1))
  model.waiting[0]!.reject()
  await expect.element(screen.getByText('静心片刻')).toBeVisible()
  expect(saved.size).toBe(0)
  // The first tap replaces this button with a stop button, which the second tap must not hit.
  await screen.getByRole('button', { name: '重试' }).dblClick()
  model.waiting[1]!.resolve('**平顺**的一天')
  await expect.element(screen.getByText('平顺')).toBeVisible()
})

test('the local text can be copied only with `copiesLocal`, and not while a request runs', async () => {
  const model = createModel()
  const screen = await render(<Reading id="copied" model={model} copiesLocal />)
  const copy = screen.getByRole('button', { name: '复制' })
  await vi.waitFor(() => expect(model.waiting).toHaveLength(1))
  await expect.element(copy).not.toBeInTheDocument()
  model.waiting[0]!.reject()
  await expect.element(copy).toBeVisible()
  await screen.rerender(<Reading id="copied" model={model} />)
  await expect.element(copy).not.toBeInTheDocument()
})

test('if regenerating fails, the earlier answer stays and can still be copied', async () => {
  saved.set('regenerated', '早有答案')
  const model = createModel()
  const screen = await render(<Reading id="regenerated" model={model} />)
  await screen.getByRole('button', { name: '重新生成' }).click()
  model.waiting[0]!.reject()
  await expect.element(screen.getByRole('button', { name: '重试' })).toBeVisible()
  await expect.element(screen.getByText('早有答案')).toBeVisible()
  await expect.element(screen.getByRole('button', { name: '复制' })).toBeVisible()
})

test('asks only after a tap if AI interpretation is switched off', async () => {
  void writeSetting('useAIInterpretation', false)
  const model = createModel()
  const screen = await render(<Reading id="sunday" model={model} />)
  await expect.element(screen.getByText('静心片刻')).toBeVisible()
  expect(model.ask).not.toHaveBeenCalled()
  await screen.getByRole('button', { name: '生成 AI 解读' }).click()
  expect(model.ask).toHaveBeenCalledOnce()
})

test('without an API key, asks only after a tap, and then says that the key is missing', async () => {
  removeTestModel()
  const model = createModel()
  const screen = await render(<Reading id="holiday" model={model} />)
  await screen.getByRole('button', { name: '生成 AI 解读' }).click()
  expect(model.ask).toHaveBeenCalledOnce()
  model.waiting[0]!.reject(new MissingApiKeyError('请先在设置里填写 Kimi K2.5 的 API Key'))
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请先在设置里填写')
  await expect.element(screen.getByRole('button', { name: '去设置' })).toBeVisible()
})

test('shows a stand-in without saving it, and treats `null` as a failure', async () => {
  const silent = standIn('卦象深奥，需静心体悟。')
  const model = createModel()
  const screen = await render(<Reading id="cast" model={model} />)
  await vi.waitFor(() => expect(model.waiting).toHaveLength(1))
  model.waiting[0]!.resolve(silent)
  await expect.element(screen.getByText(silent)).toBeVisible()
  await screen.getByRole('button', { name: '重试' }).click()
  model.waiting[1]!.resolve(null as never)
  await expect.element(screen.getByText('静心片刻')).toBeVisible()
  expect(saved.size).toBe(0)
})

test('shows a cut-off answer without saving it, and leaves it in place during a retry', async () => {
  const model = createModel()
  const screen = await render(<Reading id="half" model={model} />)
  await vi.waitFor(() => expect(model.waiting).toHaveLength(1))
  model.waiting[0]!.reject(new IncompleteAnswerError('今天宜', 'length'))
  await expect.element(screen.getByText('今天宜')).toBeVisible()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('没有说完')
  expect(saved.size).toBe(0)
  const { height } = screen.container.getBoundingClientRect()
  await screen.getByRole('button', { name: '重试' }).click()
  await expect.element(screen.getByRole('button', { name: '停止' })).toBeVisible()
  await expect.element(screen.getByText('今天宜')).toBeVisible()
  expect(screen.container.getBoundingClientRect().height).toBe(height)
})

test('a reopened screen continues the running request; after a stop, a tap sends a new one', async () => {
  const model = createModel()
  const first = await render(<Reading id="return" model={model} />)
  await vi.waitFor(() => expect(model.waiting).toHaveLength(1))
  await first.unmount()
  const screen = await render(<Reading id="return" model={model} />)
  await screen.getByRole('button', { name: '停止' }).click()
  await screen.getByRole('button', { name: '生成 AI 解读' }).click()
  expect(model.ask).toHaveBeenCalledTimes(2)
  model.waiting[1]!.resolve('第二次')
  await expect.element(screen.getByText('第二次')).toBeVisible()
})

test('a stopped request is not sent again when a screen that covered it closes', async () => {
  const model = createModel()
  const readingIn = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <Reading id="covered" model={model} />
    </Activity>
  )
  const screen = await render(readingIn('visible'))
  await screen.getByRole('button', { name: '停止' }).click()
  await screen.rerender(readingIn('hidden'))
  await screen.rerender(readingIn('visible'))
  await expect.element(screen.getByRole('button', { name: '生成 AI 解读' })).toBeVisible()
  expect(model.ask).toHaveBeenCalledOnce()
})

test('a stopped request is sent again when its tab reopens', async () => {
  const model = createModel()
  const screen = await render(<Reading id="tab" model={model} />)
  await screen.getByRole('button', { name: '停止' }).click()
  // While its tab is closed, a reading doesn't ask automatically.
  await screen.rerender(<Reading id="tab" model={model} auto={false} />)
  expect(model.ask).toHaveBeenCalledOnce()
  await screen.rerender(<Reading id="tab" model={model} />)
  await expect.element(screen.getByRole('button', { name: '停止' })).toBeVisible()
  expect(model.ask).toHaveBeenCalledTimes(2)
})

test('shows the local text after 15 seconds without an answer, and a late answer when it arrives', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] })
  const model = createModel()
  const screen = await render(<Reading id="hanging" model={model} />)
  expect(screen.getByText('静心片刻').element().closest('[aria-hidden]')).not.toBeNull()
  await vi.advanceTimersByTimeAsync(15_000)
  vi.useRealTimers()
  await expect.element(screen.getByText('静心片刻')).toBeVisible()
  model.waiting[0]!.resolve('迟来的解读')
  await expect.element(screen.getByText('迟来的解读')).toBeVisible()
})

test('reads out a requested answer once, also if it arrives while another screen is open, but no automatic one', async () => {
  const model = createModel()
  const readingIn = (mode: 'visible' | 'hidden') => (
    <>
      <Activity mode={mode}>
        <Reading id="spoken" model={model} />
      </Activity>
      <Notices />
    </>
  )
  const screen = await render(readingIn('visible'))
  const announced: string[] = []
  const region = screen.container.querySelector('[aria-live]')!
  new MutationObserver(() => announced.push(region.textContent ?? '')).observe(region, { childList: true })
  await vi.waitFor(() => expect(model.waiting).toHaveLength(1))
  model.waiting[0]!.resolve('自动的解读')
  await expect.element(screen.getByText('自动的解读')).toBeVisible()
  await screen.getByRole('button', { name: '重新生成' }).click()
  await screen.rerender(readingIn('hidden'))
  model.waiting[1]!.resolve('点出来的解读')
  await screen.rerender(readingIn('visible'))
  await vi.waitFor(() => expect(announced).toEqual(['点出来的解读']))
  await screen.rerender(readingIn('hidden'))
  await screen.rerender(readingIn('visible'))
  await vi.waitFor(() => expect(announced).toEqual(['点出来的解读', '']), { timeout: 3000 })
})
