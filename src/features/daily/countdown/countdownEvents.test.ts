import { expect, test } from 'vitest'
import { HOUR_MS } from '@/utils/days'
import { createCountdownEvent, sortCountdownEvents } from './countdownEvents'

test('sorts upcoming events before past ones, and those with an invalid time between them', () => {
  const now = new Date(2026, 0, 5, 21)
  const inHours = (hours: number) => createCountdownEvent(`${hours}`, new Date(now.getTime() + hours * HOUR_MS), now)
  const invalid = { ...inHours(0), title: '?', targetAt: '明天' }
  const events = [inHours(-1), invalid, inHours(-24), inHours(24), inHours(2)]
  expect(sortCountdownEvents(events, now).map(({ title }) => title)).toEqual(['2', '24', '?', '-24', '-1'])
})
