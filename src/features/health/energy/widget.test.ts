import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { updateWidget } from '@/platform/widgetBridge'
import { buildWidgetPayload, syncWidgetData } from './widget'

vi.mock('@/platform/widgetBridge', () => ({ updateWidget: vi.fn(async () => {}) }))

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 11, 19, 9) }))
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const build = (physical: number) =>
  buildWidgetPayload({ physical, mental: 70, emotional: 58, spiritual: 67, totalIndex: 69 }, new Date())
const listSent = () => vi.mocked(updateWidget).mock.calls.map(([data]) => JSON.parse(data).biorhythm.physical)

test('builds the JSON that the widget expects', () => {
  expect(JSON.stringify(build(79))).toBe(
    '{"score":69,"yi":["深度沟通","户外运动","整理办公环境"],"ji":["冲动消费","深夜熬夜","过度纠结细节"],' +
      '"date":"12月19日周六","lunar":"冬月十一","element":"火",' +
      '"biorhythm":{"total":69,"physical":79,"mental":70,"emotional":58,"spiritual":67}}',
  )
})

test('sends only changed data, at most every five seconds, and again after a failure', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const warning = vi.spyOn(console, 'warn').mockImplementation(() => {})
  for (const physical of [79, 79, 80, 81]) syncWidgetData(build(physical))
  expect(listSent()).toEqual([79])
  await vi.advanceTimersByTimeAsync(5000)
  expect(listSent()).toEqual([79, 81])
  // Unchanged data is not sent again, however much later.
  await vi.advanceTimersByTimeAsync(60_000)
  syncWidgetData(build(81))
  expect(listSent()).toEqual([79, 81])

  vi.mocked(updateWidget).mockRejectedValueOnce(new Error('busy'))
  syncWidgetData(build(82))
  await vi.advanceTimersByTimeAsync(5000)
  expect(warning).toHaveBeenCalledOnce()
  syncWidgetData(build(82))
  expect(listSent()).toEqual([79, 81, 82, 82])
})
