import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { writeSetting } from '@/services/settings'
import { installTestModel } from '@/test/testModel'
import { FoodToolScreen } from './FoodToolScreen'

const ask = vi.spyOn(aiService, 'generateContent')
const logError = vi.spyOn(console, 'error')
const answerWith = (answer: object) => ask.mockResolvedValueOnce(JSON.stringify(answer))

beforeEach(() => {
  ask.mockReset()
  ask.mockRejectedValue(new TypeError('Failed to fetch'))
  // Each failed request is logged.
  logError.mockImplementation(() => {})
  installTestModel()
})

afterAll(() => logError.mockRestore())

const open = (initialTool: 'query' | 'pk' | 'leaderboard') =>
  render(<FoodToolScreen profile={DEFAULT_USER_PROFILE} onBack={() => {}} initialTool={initialTool} />)

const CONNECTION_FAILURE = '连接不上服务，请检查网络。'

const MILK = { name: '牛奶', caloriesPer100g: 61, proteinPer100g: 3.2, fatPer100g: 3.6, carbsPer100g: 4.8 }

test('shows the tags of an analysis without advice', async () => {
  answerWith({ ...MILK, tags: ['早餐'] })
  const screen = await open('query')
  await screen.getByLabelText('食物名称').fill('牛奶')
  await screen.getByRole('button', { name: '查询', exact: true }).click()
  await expect.element(screen.getByRole('heading', { name: '牛奶' })).toBeVisible()
  expect(screen.container.querySelector('.ai')).toHaveTextContent(/^AI 深度点评早餐$/)
})

test('keeps an analysis until the next one arrives; if that fails, shows the reason instead', async () => {
  answerWith(MILK)
  const screen = await open('query')
  await screen.getByLabelText('食物名称').fill('牛奶')
  const send = screen.getByRole('button', { name: '查询', exact: true })
  await send.click()
  await expect.element(screen.getByRole('heading', { name: '牛奶' })).toBeVisible()

  let fail = (_: Error) => {}
  ask.mockReturnValueOnce(
    new Promise((_, reject) => {
      fail = reject
    }),
  )
  await screen.getByLabelText('食物名称').fill('石头')
  await send.click()
  await expect.element(screen.getByText('正在分析营养成分...')).toBeVisible()
  await expect.element(screen.getByRole('heading', { name: '牛奶' })).toBeVisible()
  fail(new TypeError('Failed to fetch'))
  await expect.element(screen.getByText(CONNECTION_FAILURE)).toBeVisible()
  await expect.element(screen.getByText('输入食物名称开始探索')).toBeVisible()
})

test('does not request a ranking again when the user returns to it', async () => {
  answerWith({ items: [{ name: '鸡胸肉' }] })
  const screen = await open('leaderboard')
  await expect.element(screen.getByRole('heading', { name: '增肌推荐排行榜' })).toBeVisible()
  await screen.getByRole('tab', { name: '营养PK' }).click()
  await screen.getByRole('tab', { name: '营养排行' }).click()
  await expect.element(screen.getByRole('heading', { name: '增肌推荐排行榜' })).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
})

test('retries a failed ranking once, and only if it replaces another one', async () => {
  answerWith({ items: [{ name: '鸡胸肉' }] })
  const screen = await open('leaderboard')
  await expect.element(screen.getByRole('heading', { name: '增肌推荐排行榜' })).toBeVisible()
  ask.mockClear()
  await screen.getByRole('radio', { name: '营养分析' }).click()
  await expect.element(screen.getByText(CONNECTION_FAILURE)).toBeVisible()
  // The request and its retry.
  expect(ask).toHaveBeenCalledTimes(2)
  // Now no ranking is shown.
  ask.mockClear()
  await screen.getByRole('button', { name: '重试' }).click()
  await expect.element(screen.getByText(CONNECTION_FAILURE)).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
})

test('ranks foods by a nutrient that is listed only after expanding', async () => {
  answerWith({ items: [{ name: '鸡胸肉' }] })
  const screen = await open('leaderboard')
  await screen.getByRole('radio', { name: '营养分析' }).click()
  await expect.element(screen.getByRole('radio', { name: '嘌呤' })).not.toBeInTheDocument()
  answerWith({ items: [{ name: '猪肝' }] })
  await screen.getByRole('button', { name: '展开更多' }).click()
  await screen.getByRole('radio', { name: '嘌呤' }).click()
  await expect.element(screen.getByRole('heading', { name: '嘌呤排行榜', exact: true })).toBeVisible()
})

test('with AI interpretation off, requests a ranking only after a tap', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await open('leaderboard')
  await expect.element(screen.getByText('暂无排行数据')).toBeVisible()
  expect(ask).not.toHaveBeenCalled()
  answerWith({ items: [{ name: '鸡胸肉' }] })
  await screen.getByRole('radio', { name: '增肌' }).click()
  await expect.element(screen.getByRole('heading', { name: '鸡胸肉' })).toBeVisible()
})

test('suggests rivals when the filled first field gets the focus, and hides them if its food changes', async () => {
  ask.mockResolvedValueOnce('["豆浆","酸奶"]')
  const screen = await open('pk')
  const first = screen.getByLabelText('食物 A')
  const second = screen.getByLabelText('食物 B')
  await first.fill('牛奶')
  await second.click()
  expect(ask).not.toHaveBeenCalled()
  await first.click()
  await screen.getByRole('button', { name: '豆浆' }).click()
  await expect.element(second).toHaveValue('豆浆')
  await first.fill('牛肉')
  await expect.element(screen.getByRole('button', { name: '酸奶' })).not.toBeInTheDocument()
})
