/*
 * Renders the result screens in a browser and checks what the user sees for given scores: the
 * dominant type, a close second one, the sample shown in place of missing data, and the comparison
 * of ages. The AI service is replaced by a spy in the one test that opens the analysis, so no real
 * request is made there.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { EnneagramResultScreen } from './enneagram/EnneagramResultScreen'
import { MentalAgeResultScreen } from './mentalAge/MentalAgeResultScreen'
import { TemperamentResultScreen } from './temperament/TemperamentResultScreen'

// Undoes the spies on the AI service and on `console.error`, which would otherwise stay in place
// for later tests.
afterEach(() => void vi.restoreAllMocks())

const callbacks = { onBack: () => {}, onRetest: () => {} }

// The two rows lie on either side of the margin: 5 - 3 = 2 is close enough, 5 - 2 = 3 is not.
test.each([
  ['a close second', { 胆汁质: 1, 多血质: 5, 粘液质: -10, 抑郁质: 3 }, '多血质', '兼具 抑郁质 特质'],
  ['a second three points behind', { 胆汁质: 1, 多血质: 5, 粘液质: 2, 抑郁质: 2 }, '多血质', undefined],
])('shows the dominant temperament, and a second one if it is close: %s', async (_, scores, dominant, secondary) => {
  const screen = await render(<TemperamentResultScreen scores={scores} {...callbacks} />)
  await expect.element(screen.getByRole('heading', { name: dominant })).toBeVisible()
  // Without the chip, `query` finds nothing and `?.` gives `undefined`, the value expected in the
  // second row.
  expect(screen.getByText(/^兼具/).query()?.textContent).toBe(secondary)
  expect(screen.getByText('还没有测评数据').query()).toBeNull()
})

test('shows a sample result if the temperament scores are incomplete', async () => {
  const screen = await render(<TemperamentResultScreen scores={{ 抑郁质: 9 }} {...callbacks} />)
  await expect.element(screen.getByText('还没有测评数据')).toBeVisible()
  // The heading comes from the sample scores, not from the single score passed in.
  await expect.element(screen.getByRole('heading', { name: '胆汁质' })).toBeVisible()
})

test('the lower enneagram type wins a tie, and a second one is mentioned up to two points behind', async () => {
  // Types 3 and 5 are tied at 9.
  const scores = { 1: 0, 2: 1, 3: 9, 4: 4, 5: 9, 6: 4, 7: 3, 8: 3, 9: 3 }
  const screen = await render(<EnneagramResultScreen scores={scores} {...callbacks} />)
  await expect.element(screen.getByRole('heading', { name: '第三型：成就型' })).toBeVisible()
  await expect.element(screen.getByText(/你的第二高分 第五型：理智型 与主导类型/)).toBeVisible()
  // Type 5 is now three points behind, just too far to be mentioned.
  await screen.rerender(<EnneagramResultScreen scores={{ ...scores, 5: 6 }} {...callbacks} />)
  expect(screen.getByText(/你的第二高分/).query()).toBeNull()
})

const mentalAgeScores = { vitality: 63, responsibility: 85, stability: 85, cognition: 86, maturity: 84 }

const openMentalAge = () =>
  render(
    <MentalAgeResultScreen
      result={{ age: 33, scores: mentalAgeScores, lastUpdated: '' }}
      profile={{ ...DEFAULT_USER_PROFILE, birthday: '', age: 0 }}
      onUpdateProfile={() => {}}
      {...callbacks}
    />,
  )

// The result has age 33, so the difference is 33 - 25 = 8 years.
test('compares the mental age with 25 if the age is unknown', async () => {
  const screen = await openMentalAge()
  await expect.element(screen.getByText('还没有填写生日，暂按 25 岁比较')).toBeVisible()
  await expect.element(screen.getByText('实际年龄 25 岁， 心理年龄比实际年龄大 8 岁。')).toBeVisible()
})

test('requests the AI analysis again after a failure, then caches it', async () => {
  const ask = vi.spyOn(aiService, 'generateContentStream')
  // Only the first call fails; each later one gets the text.
  ask.mockRejectedValueOnce(new Error('offline')).mockResolvedValue('【现状解析】沉稳')
  // Keeps the expected error out of the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const screen = await openMentalAge()
  // Opens the analysis three times.
  for (const text of [/^未能生成深度解析/, /沉稳/, /沉稳/]) {
    await screen.getByRole('button', { name: 'AI 解析' }).click()
    await expect.element(screen.getByText(text)).toBeVisible()
    await screen.getByRole('button', { name: '收下这份指引' }).click()
  }
  // The first opening fails and the second asks again; the third shows the stored text without a
  // call.
  expect(ask).toHaveBeenCalledTimes(2)
})
