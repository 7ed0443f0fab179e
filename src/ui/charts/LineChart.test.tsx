import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { LineChart } from './LineChart'

const points = [6, 8, 5.5, 7].map((value, day) => ({ label: `12-0${day + 1}`, value }))

test('the line starts at the left edge, and the label of a limit is where it hides no value', async () => {
  const screen = await render(
    <LineChart
      label="血糖"
      series={[{ name: '血糖', tint: 'jade', points }]}
      limits={[{ value: 5.8, label: '空腹上限5.8' }]}
    />,
  )
  const first = screen.container.querySelector('circle')!.getBoundingClientRect()
  expect(first.left - screen.getByRole('img').element().getBoundingClientRect().left).toBeLessThan(4)
  expect(screen.getByText('空腹上限5.8').element().getBoundingClientRect().top).toBeGreaterThanOrEqual(first.bottom)
})

test('the labels of two close limits overlap neither each other nor the line', async () => {
  const screen = await render(
    <LineChart
      label="血糖"
      series={[{ name: '血糖', tint: 'jade', points }]}
      limits={[
        { value: 6.1, label: '空腹上限6.1' },
        { value: 7.8, label: '餐后上限7.8' },
      ]}
      // So large a range that the limits are only a few pixels apart.
      domain={[0, 40]}
      height={206}
    />,
  )
  const measure = (name: string) => screen.getByText(name).element().getBoundingClientRect()
  const [lower, upper] = [measure('空腹上限6.1'), measure('餐后上限7.8')]
  expect(upper.bottom).toBeLessThanOrEqual(lower.top)
  const line = screen.container.querySelector('path[stroke-linecap]')!.getBoundingClientRect()
  expect(line.left).toBeGreaterThanOrEqual(Math.max(lower.right, upper.right))
})

test('a series without values moves no label of the others', async () => {
  const known = { name: '空腹', tint: 'jade', points: [{ label: '12-01', value: 0 }] } as const
  const empty = { name: '餐后', tint: 'azure', points: [{ label: '12-01', value: undefined }] } as const
  const readLabelY = async (...series: Parameters<typeof LineChart>[0]['series']) => {
    const screen = await render(<LineChart label="血糖" series={series} domain={[0, 10]} />)
    const y = screen.getByText('0', { exact: true }).element().getAttribute('y')
    await screen.unmount()
    return y
  }
  expect(await readLabelY(empty, known)).toBe(await readLabelY(known))
})

test('a line breaks at missing values, unless its series bridges them', async () => {
  const gaps = [
    { label: '0', value: 50 },
    { label: '3', value: undefined },
    { label: '6', value: 66 },
  ]
  for (const [bridges, lines] of [
    [true, 1],
    [false, 2],
  ] as const) {
    const screen = await render(
      <LineChart label="身高" series={[{ name: '身高', tint: 'azure', points: gaps, bridges }]} />,
    )
    const path = screen.container.querySelector('path[stroke-linecap]')!.getAttribute('d')!
    expect(path.match(/M/g)).toHaveLength(lines)
    await screen.unmount()
  }
})
