import { expect, test } from 'vitest'
import { MINUTE_MS } from './days'
import { formatMmSs } from './durations'

test.each([
  [25 * MINUTE_MS, '25:00'],
  [240 * MINUTE_MS, '240:00'],
  [999, '00:00'],
])('formats %d ms as %s', (milliseconds, text) => {
  expect(formatMmSs(milliseconds)).toBe(text)
})
