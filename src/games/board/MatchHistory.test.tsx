import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { MatchHistory } from './MatchHistory'

test('shows a dash instead of an invalid date', async () => {
  const match = { id: 'old', outcome: 'win', difficulty: '入门', date: 'yesterday', facts: {} } as const
  const screen = await render(
    <MatchHistory title="战绩记录" summary="" matches={[match]} onClear={vi.fn()} onClose={vi.fn()} />,
  )
  await expect.element(screen.getByRole('listitem')).toHaveTextContent(/—/)
})
