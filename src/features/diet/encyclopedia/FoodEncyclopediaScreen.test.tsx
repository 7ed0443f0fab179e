/*
 * Runs the encyclopedia screen in a browser with a mocked AI service and a fixed date. The tests
 * cover answers that arrive out of order, malformed pairings, and the path from a manual request
 * through a failure to a retry. They share one spy, which is reset before each test so that calls
 * can be counted from zero.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { writeSetting } from '@/services/settings'
import { installTestModel } from '@/test/testModel'
import { FoodEncyclopediaScreen } from './FoodEncyclopediaScreen'

const ask = vi.spyOn(aiService, 'generateContent')

beforeEach(() => {
  ask.mockReset()
  installTestModel()
  // Only `Date` is faked: the polling of `waitFor` and `expect.element` needs real timers. Month
  // 11 is December, which the first test expects as 12月.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 12) })
})

afterEach(() => void vi.useRealTimers())

const open = () => render(<FoodEncyclopediaScreen onBack={() => {}} />)

test('starts with the foods of the month, and shows only the answer for the selected category', async () => {
  // Holds one resolver per request, in the order of the requests, so that the test decides when
  // each answer arrives.
  const answers: ((answer: object) => void)[] = []
  ask.mockImplementation(() => new Promise((resolve) => answers.push((answer) => resolve(JSON.stringify(answer)))))
  const screen = await open()
  await vi.waitFor(() => expect(ask.mock.lastCall![0]).toContain('“当月果蔬（12月）”'))
  await screen.getByRole('tab', { name: '搭配' }).click()
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  // The second request is answered first. The answer for the tab that was left comes last and must
  // not replace the pairings.
  answers[1]!({ pairings: [{ foods: ['菠菜', '豆腐'], isHarmful: true }] })
  answers[0]!({ items: [{ name: '冬笋' }] })
  await expect.element(screen.getByText('菠菜 + 豆腐')).toBeVisible()
  await expect.element(screen.getByText('冬笋')).not.toBeInTheDocument()
  await screen.getByRole('tab', { name: '分类' }).click()
  await expect.element(screen.getByText('冬笋')).toBeVisible()
  // Going back to the first tab shows its late answer without a third request.
  expect(ask).toHaveBeenCalledTimes(2)
})

test('omits pairings of fewer than two foods', async () => {
  // One food only, a string in place of a list, and no object at all: just the last pairing is
  // usable, hence one list item.
  const pairings = [{ foods: ['柿子'] }, { foods: '柿子' }, null, { foods: ['菠菜', '豆腐'] }]
  ask.mockResolvedValue(JSON.stringify({ pairings }))
  const screen = await open()
  await screen.getByRole('tab', { name: '搭配' }).click()
  await expect.element(screen.getByText('菠菜 + 豆腐')).toBeVisible()
  expect(screen.getByRole('listitem').elements()).toHaveLength(1)
})

test('with AI interpretation off, tapping the selected category requests it, and shows why that failed', async () => {
  void writeSetting('useAIInterpretation', false)
  // The first request fails, and the second succeeds with an empty list, which has to show the
  // empty state rather than another failure.
  ask.mockRejectedValueOnce(new Error('请先在设置里填写 API Key')).mockResolvedValueOnce('{"items":[]}')
  const screen = await open()
  const category = screen.getByRole('radio', { name: '当月果蔬' })
  await expect.element(category).toBeChecked()
  expect(ask).not.toHaveBeenCalled()
  // The category is already checked, so this tap changes no selection; it only triggers the
  // request.
  await category.click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请先在设置里填写')
  await screen.getByRole('button', { name: '重试' }).click()
  await expect.element(screen.getByText('暂无相关数据')).toBeVisible()
})
