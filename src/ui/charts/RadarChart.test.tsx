import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { RadarChart } from './RadarChart'

test('names of four characters stand there whole, and without axes there is nothing', async () => {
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
  await screen.rerender(<RadarChart label="心理年龄" axes={[]} />)
  await expect.element(screen.getByRole('img')).not.toBeInTheDocument()
})
