import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { createSampleFamily } from '../records/sampleFamily'
import { GrowthStatusPage } from './GrowthStatusPage'

test('shows the last measurement added on the newest day', async () => {
  const growthRecords = [
    { id: 'a', date: '2026-03-05', height_cm: 96, weight_kg: 51 },
    { id: 'b', date: '2026-03-05', height_cm: 96, weight_kg: 15 },
    { id: 'c', date: '2026-02-01', height_cm: 95, weight_kg: 14.2 },
  ]
  const child = { ...createSampleFamily().children[0]!, growthRecords }
  const screen = await render(<GrowthStatusPage child={child} />)
  await expect.element(screen.getByText('当前体重').element().parentElement).toHaveTextContent('15')
})
