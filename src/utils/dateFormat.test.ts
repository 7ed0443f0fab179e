import { afterEach, expect, test, vi } from 'vitest'
import { createDateFormat } from './dateFormat'

afterEach(() => void vi.unstubAllEnvs())

test('shows the local time also after a flight', () => {
  const format = createDateFormat('zh-CN', { timeStyle: 'short', hourCycle: 'h23' })
  const moment = new Date('2026-12-25T02:00:00Z')
  expect(format(moment)).toBe('10:00')
  vi.stubEnv('TZ', 'Europe/London')
  expect(format(moment)).toBe('02:00')
})
