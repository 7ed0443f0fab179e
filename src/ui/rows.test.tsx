import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { LongRows, Row } from './rows'

test('renders only the visible part of 20,000 rows, wherever the user scrolls', async () => {
  const numbers = Array.from({ length: 20_000 }, (_, index) => index + 1)
  const screen = await render(
    <div className="overflow-y-auto" style={{ height: 400 }} data-testid="page">
      <LongRows
        items={numbers}
        draw={(number) => (
          <Row as="li" key={number} style={{ height: 72 }}>
            第 {number} 项
          </Row>
        )}
      />
    </div>,
  )
  const page = screen.getByTestId('page').element()
  await expect.element(screen.getByText('第 12 项', { exact: true })).toBeInTheDocument()
  page.scrollTop = page.scrollHeight
  await expect.element(screen.getByText('第 20000 项')).toBeVisible()
  expect(page.querySelectorAll('li').length).toBeLessThan(100)

  // The middle was skipped so far.
  page.scrollTop = page.scrollHeight / 2
  await expect.element(screen.getByText('第 10001 项')).toBeInTheDocument()
})
