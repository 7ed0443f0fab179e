import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { writeSetting } from '@/services/settings'
import { installTestModel } from '@/test/testModel'
import { DrinkGuideScreen } from './DrinkGuideScreen'

const ask = vi.spyOn(aiService, 'generateContent')

beforeEach(() => {
  ask.mockReset()
  installTestModel()
})

const open = (bodyType: string, age = 30) =>
  render(<DrinkGuideScreen profile={{ ...DEFAULT_USER_PROFILE, bodyType, age }} onBack={() => {}} />)

test('caches the drink of the day until the constitution changes, but not the local text after a failure', async () => {
  ask.mockRejectedValueOnce(new Error('offline'))
  const failed = await open('yangxu')
  await expect.element(failed.getByText('阳虚质适合饮用此款茶饮')).toBeVisible()
  await failed.unmount()
  // Careless, as AI answers are: text before the JSON, and no list of tips.
  ask.mockImplementation(async () => `好的：{"reason":"第${ask.mock.calls.length}次","healthTips":"慢慢喝"}`)
  const first = await open('yangxu')
  await expect.element(first.getByText('第2次')).toBeVisible()
  await first.unmount()
  const second = await open('yangxu')
  await expect.element(second.getByText('第2次')).toBeVisible()
  await second.unmount()
  await expect.element((await open('qixu')).getByText('第3次')).toBeVisible()
})

/** Without AI interpretation, only the tap on the button sends a request, and none is sent for the drink of the day. */
async function openRecipes() {
  void writeSetting('useAIInterpretation', false)
  const screen = await open('')
  await screen.getByRole('tab', { name: '自制指南' }).click()
  return { screen, generate: screen.getByRole('button', { name: '生成我的定制饮品' }) }
}

test('the recipe without AI matches the wishes at the time of the failed request', async () => {
  const { screen, generate } = await openRecipes()
  let fail = (_: Error) => {}
  ask.mockReturnValueOnce(
    new Promise((_, reject) => {
      fail = reject
    }),
  )
  await generate.click()
  await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce())
  await screen.getByLabelText('温度').fill('热')
  fail(new Error('offline'))
  await expect.element(screen.getByRole('heading', { name: '冰三分甜奶茶' })).toBeVisible()
  await expect.element(screen.getByText('AI 生成失败，已切换到基础配方建议。')).toBeVisible()
})

test('a recipe has at most six steps, and survives a change of tabs', async () => {
  const { screen, generate } = await openRecipes()
  const steps = Array.from({ length: 8 }, (_, index) => `做法${index + 1}`)
  ask.mockResolvedValueOnce(JSON.stringify({ name: '桂花热奶', steps }))
  await generate.click()
  await expect.element(screen.getByRole('heading', { name: '桂花热奶' })).toBeVisible()
  await screen.getByRole('tab', { name: '饮品指南' }).click()
  await screen.getByRole('tab', { name: '自制指南' }).click()
  await expect.element(screen.getByText('6. 做法6')).toBeVisible()
  expect(screen.container.textContent).not.toContain('做法7')
})

test('a new recipe can be requested after a slow request was stopped', async () => {
  const { screen, generate } = await openRecipes()
  ask.mockReturnValueOnce(new Promise(() => {}))
  await generate.click()
  await screen.getByRole('button', { name: '停止' }).click()
  await screen.getByLabelText('温度').fill('热')
  ask.mockResolvedValueOnce('{"name":"桂花热奶"}')
  await generate.click()
  await expect.element(screen.getByRole('heading', { name: '桂花热奶' })).toBeVisible()
  expect(ask.mock.lastCall?.[0]).toContain('- 温度：热\n')
})

test('the recipe without AI uses the chosen base, and a tea without caffeine if the user wants none', async () => {
  const { screen, generate } = await openRecipes()
  await screen.getByLabelText('基底').fill('燕麦奶')
  await screen.getByLabelText('咖啡因').fill('无咖啡因')
  ask.mockRejectedValueOnce(new Error('offline'))
  await generate.click()
  await expect.element(screen.getByText('• 燕麦奶 220ml')).toBeVisible()
  await expect.element(screen.getByText('2. 杯里先倒燕麦奶，再慢慢倒入路易波士茶。')).toBeVisible()
})

test('adds general steps to an AI recipe without a list of steps', async () => {
  const { screen, generate } = await openRecipes()
  ask.mockResolvedValueOnce('{"name":"燕麦可可","ingredients":["燕麦奶 250ml","可可粉 8g"],"steps":"搅匀"}')
  await generate.click()
  await expect.element(screen.getByText('1. 加入液体基底')).toBeVisible()
})

test.each(['', 'qixu'])(
  'warns a child of drinks that may exceed the daily caffeine limit, with the constitution "%s"',
  async (bodyType) => {
    void writeSetting('useAIInterpretation', false)
    const screen = await open(bodyType, 12)
    const details = screen.getByRole('dialog')
    // Up to 200 mg, and an unknown amount.
    for (const name of ['冷萃', '奶茶']) {
      await screen.getByRole('button', { name }).click()
      await expect.element(details.getByText('超过你一天 100 mg 的上限')).toBeVisible()
      await details.getByRole('button', { name: '关闭' }).click()
    }
    await screen.getByRole('button', { name: '绿茶' }).click()
    expect(details.element().textContent).not.toContain('上限')
  },
)
