import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { writeText } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { writeSetting } from '@/services/settings'
import { installTestModel } from '@/test/testModel'
import { HomeCookingScreen } from './HomeCookingScreen'
import { MENU_DISHES } from './homeDishes'

const ask = vi.spyOn(aiService, 'generateContentStream')
const listPrompts = () => ask.mock.calls.map(([prompt]) => prompt)
/** A new number of people is requested after it has not changed for this long. */
const DEBOUNCE_MS = 800

beforeEach(() => {
  ask.mockReset()
  installTestModel()
  // Two minutes before midnight.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date(2026, 11, 23, 23, 58) })
})

afterEach(() => void vi.useRealTimers())

const open = () =>
  render(
    <HomeCookingScreen
      profile={{ ...DEFAULT_USER_PROFILE, bodyType: 'qixu' }}
      onBack={() => {}}
      onOpenHealthyDiet={() => {}}
    />,
  )

test('debounces the number of people and ignores outdated menus', async () => {
  const answers = new Map<string, (menu: string) => void>()
  ask.mockImplementation(
    (prompt) => new Promise((resolve) => answers.set(/人数：(\d+)人/.exec(prompt as string)![1]!, resolve)),
  )
  const screen = await open()
  const more = screen.getByRole('button', { name: '增加一人' })
  await more.click()
  vi.advanceTimersByTime(DEBOUNCE_MS - 1)
  await more.click()
  vi.advanceTimersByTime(DEBOUNCE_MS - 1)
  // Only for the first number, 2.
  expect(ask).toHaveBeenCalledOnce()
  vi.advanceTimersByTime(1)
  await vi.waitFor(() => expect(answers.size).toBe(2))
  answers.get('2')!('两人的菜单')
  answers.get('4')!('四人的菜单')
  await expect.element(screen.getByText('四人的菜单')).toBeVisible()
  expect(screen.getByText('两人的菜单').query()).toBeNull()
})

test('the prompt has the number of dishes, the constitution, and a list of dishes with and without meat', async () => {
  ask.mockResolvedValue('今天的菜单')
  const screen = await open()
  const more = screen.getByRole('button', { name: '增加一人' })
  await more.click()
  await more.click()
  vi.advanceTimersByTime(DEBOUNCE_MS)
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(2))
  const prompt = listPrompts()[1]!
  expect(prompt).toContain('人数：4人')
  expect(prompt).toContain('建议菜量：5道菜 (3荤 2素)\n用户体质：气虚质')
  expect(prompt).toContain('回锅肉 (荤, 难度4), ')
  const meatCount = MENU_DISHES.filter(({ hasMeat }) => hasMeat).length
  expect(prompt.match(/\(荤, 难度/g)).toHaveLength(meatCount)
  expect(prompt.match(/\(素, 难度/g)).toHaveLength(MENU_DISHES.length - meatCount)
})

test('caches the menu for its day, and ignores an invalid one', async () => {
  // For two people, the number at first.
  void writeText('solvane_home_cooking_ai_cache_v1_2', '{"timestamp":')
  ask.mockResolvedValueOnce('冬至的菜单').mockResolvedValueOnce('次日的菜单')
  const first = await open()
  await expect.element(first.getByText('冬至的菜单')).toBeVisible()
  await first.unmount()
  const second = await open()
  await expect.element(second.getByText('冬至的菜单')).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
  vi.advanceTimersByTime(5 * 60_000)
  await expect.element(second.getByText('次日的菜单')).toBeVisible()
})

test('discards a menu that arrives after midnight', async () => {
  let answerLate = (_: string) => {}
  const late = new Promise<string>((resolve) => {
    answerLate = resolve
  })
  ask.mockReturnValueOnce(late).mockResolvedValueOnce('次日的菜单')
  const first = await open()
  await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce())
  vi.advanceTimersByTime(5 * 60_000)
  await expect.element(first.getByText('次日的菜单')).toBeVisible()
  answerLate('前一天的菜单')
  await first.unmount()
  await expect.element((await open()).getByText('次日的菜单')).toBeVisible()
})

test('finds dishes by their tags', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await open()
  await screen.getByRole('tab', { name: '家常菜大全' }).click()
  await screen.getByRole('textbox', { name: '搜索家常菜' }).fill('鸡蛋')
  await expect.element(screen.getByRole('button', { name: /农家一碗香/ })).toBeVisible()
  await expect.element(screen.getByRole('button', { name: /回锅肉/ })).not.toBeInTheDocument()
})

test('with AI interpretation off, requests only the recipe of a tapped dish, and can retry it', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await open()
  await expect.element(screen.getByText('点击“刷新今日灵感”获取 AI 推荐')).toBeVisible()
  await screen.getByRole('tab', { name: '家常菜大全' }).click()
  expect(ask).not.toHaveBeenCalled()
  ask.mockRejectedValueOnce(new Error('请先在设置里填写 API Key')).mockResolvedValueOnce('先打三个鸡蛋')
  await screen.getByRole('button', { name: /农家一碗香/ }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请先在设置里填写')
  await screen.getByRole('button', { name: '重试' }).click()
  await expect.element(screen.getByText('先打三个鸡蛋')).toBeVisible()
  expect(listPrompts()[1]).toContain('分类：荤菜\n口味：香辣\n难度：3/5')
})
