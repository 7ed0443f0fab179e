import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { EnneagramResultScreen } from './enneagram/EnneagramResultScreen'
import { TemperamentResultScreen } from './temperament/TemperamentResultScreen'

const ways = { onBack: () => {}, onRetest: () => {} }

test.each([
  ['a close second', { 胆汁质: 1, 多血质: 5, 粘液质: -10, 抑郁质: 3 }, '多血质', '兼具 抑郁质 特质'],
  ['a second three behind', { 胆汁质: 1, 多血质: 5, 粘液质: 2, 抑郁质: 2 }, '多血质', undefined],
  ['a map without all four', { 抑郁质: 9, constructor: 3 }, '胆汁质', '兼具 多血质 特质'],
])('temperament: %s', async (_, scores, dominant, alsoHas) => {
  const screen = await render(<TemperamentResultScreen scores={scores} {...ways} />)
  await expect.element(screen.getByRole('heading', { name: dominant })).toBeVisible()
  expect(screen.getByText(/^兼具/).query()?.textContent).toBe(alsoHas)
  expect(screen.getByText('还没有测评数据').query() === null).toBe('胆汁质' in scores)
})

test('enneagram: the lower number wins a tie, and a second type counts while it is at most two behind', async () => {
  const scores = { 1: 0, 2: 1, 3: 9, 4: 4, 5: 9, 6: 4, 7: 3, 8: 3, 9: 3 }
  const screen = await render(<EnneagramResultScreen scores={scores} {...ways} />)
  await expect.element(screen.getByRole('heading', { name: '第三型：成就型' })).toBeVisible()
  await expect.element(screen.getByText(/你的第二高分 第五型：理智型 与主导类型/)).toBeVisible()
  await screen.rerender(<EnneagramResultScreen scores={{ ...scores, 5: 6 }} {...ways} />)
  expect(screen.getByText(/你的第二高分/).query()).toBeNull()
})
