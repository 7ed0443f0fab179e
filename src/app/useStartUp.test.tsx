import { afterEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { bodyMetrics } from '@/services/wellness/bodyMetrics'
import { weightTrendStore } from '@/services/wellness/weightTrend'
import { useWeightUpdates } from './useStartUp'

afterEach(() => void vi.useRealTimers())

test('copies the newest weight from the diary, and a weight entered for tomorrow when that day begins', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-01T23:59:50') })
  await bodyMetrics.write({ weight: '65' })
  await weightTrendStore.add({ weightKg: 70.2 })
  await weightTrendStore.add({ weightKg: 69, dateKey: '2026-03-02' })
  await renderHook(useWeightUpdates)
  await expect.poll(() => bodyMetrics.read().weight).toBe('70.2')
  // The app checks the date every second.
  vi.setSystemTime(new Date('2026-03-02T00:00:10'))
  await expect.poll(() => bodyMetrics.read().weight).toBe('69')
})
