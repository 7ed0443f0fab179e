import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { AI_CONFIG } from '@/services/ai/models'
import { writeSetting } from '@/services/settings'
import { AiPanel } from './AiPanel'
import { useAiAnswer } from './useAiAnswer'

/** A model whose answers the test gives one by one. */
function createModel() {
  const waiting: { id: string; resolve: (answer: string) => void; reject: () => void }[] = []
  const ask = (id: string) => new Promise<string>((resolve, reject) => waiting.push({ id, resolve, reject }))
  return { waiting, ask: vi.fn(ask) }
}
const kept = new Map<string, string>()

beforeEach(() => {
  kept.clear()
  void writeSetting('selectedAIModelId', 'own_model')
})

function Reading({ id, model }: { id: string; model: ReturnType<typeof createModel> }) {
  const reading = useAiAnswer({
    id,
    ask: () => model.ask(id),
    read: () => kept.get(id),
    keep: (answer) => kept.set(id, answer),
    auto: true,
  })
  return <AiPanel title="今日解读" reading={reading} local="静心片刻" waiting="正在解读" />
}

test('an answer that arrives for an earlier question is kept and not shown', async () => {
  const model = createModel()
  const screen = await render(<Reading id="monday" model={model} />)
  await expect.element(screen.getByText('正在解读')).toBeVisible()
  await screen.rerender(<Reading id="tuesday" model={model} />)
  model.waiting[0]!.resolve('周一宜静')
  model.waiting[1]!.resolve('周二宜动')
  await expect.element(screen.getByText('周二宜动')).toBeVisible()
  expect(screen.container.textContent).not.toContain('周一宜静')
  expect(kept.get('monday')).toBe('周一宜静')
})

test('a failure shows the local text, keeps nothing, and offers another try', async () => {
  const model = createModel()
  const screen = await render(<Reading id="friday" model={model} />)
  await vi.waitFor(() => expect(model.waiting).toHaveLength(1))
  model.waiting[0]!.reject()
  await expect.element(screen.getByText('静心片刻')).toBeVisible()
  expect(kept.size).toBe(0)
  await screen.getByRole('button', { name: '重试' }).click()
  model.waiting[1]!.resolve('**平顺**的一天')
  await expect.element(screen.getByText('平顺')).toBeVisible()
})

test('with AI interpretation off only a tap asks', async () => {
  void writeSetting('useAIInterpretation', false)
  const model = createModel()
  const screen = await render(<Reading id="sunday" model={model} />)
  await expect.element(screen.getByText('静心片刻')).toBeVisible()
  expect(model.ask).not.toHaveBeenCalled()
  await screen.getByRole('button', { name: '生成 AI 解读' }).click()
  expect(model.ask).toHaveBeenCalledOnce()
})

test('a model without a key is asked only by a tap, and the panel says what is missing', async () => {
  void writeSetting('selectedAIModelId', AI_CONFIG.DEFAULT_MODEL_ID)
  void writeSetting('useAIInterpretation', true)
  const model = createModel()
  const screen = await render(<Reading id="holiday" model={model} />)
  await screen.getByRole('button', { name: '生成 AI 解读' }).click()
  expect(model.ask).toHaveBeenCalledOnce()
  model.waiting[0]!.reject()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('还没有密钥')
})
