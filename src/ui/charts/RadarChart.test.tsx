import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { RadarChart } from './RadarChart'

test('shows names of four characters in full', async () => {
  const names = ['心态活力', '语言表达', '情绪稳定', '认知深度']
  const screen = await render(<RadarChart label="心理年龄" axes={names.map((label) => ({ label, value: 60 }))} />)
  const drawing = screen.getByRole('img').element().getBoundingClientRect()
  for (const name of names) {
    const { left, right, top, bottom } = screen.getByText(name).element().getBoundingClientRect()
    expect(left).toBeGreaterThanOrEqual(drawing.left)
    expect(right).toBeLessThanOrEqual(drawing.right)
    expect(top).toBeGreaterThanOrEqual(drawing.top)
    expect(bottom).toBeLessThanOrEqual(drawing.bottom)
  }
})

test('renders nothing without axes', async () => {
  const screen = await render(<RadarChart label="心理年龄" axes={[]} />)
  expect(screen.container.childElementCount).toBe(0)
})

test.each([
  ['two names', ['写作', '英语']],
  ['nine names', Array.from({ length: 9 }, (_, index) => `能力${index + 1}`)],
  ['a long name', ['跨部门沟通与项目推进能力', '写作', '英语']],
])('shows %s as bars', async (_, names) => {
  const screen = await render(<RadarChart label="能力" axes={names.map((label) => ({ label, value: 60 }))} />)
  expect(screen.getByRole('listitem').elements()).toHaveLength(names.length)
  await expect.element(screen.getByText(names[0]!, { exact: true })).toBeVisible()
  expect(screen.container.querySelector('svg')).toBeNull()
})
