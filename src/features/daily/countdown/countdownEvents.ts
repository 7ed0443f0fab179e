import { fallback, type InferOutput, minLength, object, optional, pipe, string, trim } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { randomCharacters } from '@/utils/ids'

const RequiredText = pipe(string(), trim(), minLength(1))
const CountdownEventSchema = object({
  /** Any unique text. New events have the time of creation and six random characters: 1767225600000_k3x9ab */
  id: RequiredText,
  title: RequiredText,
  /** An ISO timestamp. */
  targetAt: RequiredText,
  createdAt: fallback(optional(string(), ''), ''),
})
export type CountdownEvent = InferOutput<typeof CountdownEventSchema>

/** The user's countdowns, in the order in which they were added. */
export const countdownEvents = storedList('solvane_countdown_events', CountdownEventSchema)

export function createCountdownEvent(title: string, target: Date, now = new Date()): CountdownEvent {
  return {
    id: `${now.getTime()}_${randomCharacters(6)}`,
    title,
    targetAt: target.toISOString(),
    createdAt: now.toISOString(),
  }
}

/** In milliseconds. An event with an invalid time counts as past. */
export const getTimeLeft = ({ targetAt }: CountdownEvent, now: Date) => {
  const target = Date.parse(targetAt)
  return Number.isNaN(target) ? Number.NEGATIVE_INFINITY : target - now.getTime()
}

/** Upcoming events first, then past ones, both from the earliest to the latest. */
export function sortCountdownEvents(events: readonly CountdownEvent[], now: Date): CountdownEvent[] {
  const hasArrived = (event: CountdownEvent) => getTimeLeft(event, now) <= 0
  // The final 0 replaces `NaN`, the difference of two invalid times.
  return [...events].sort(
    (a, b) => Number(hasArrived(a)) - Number(hasArrived(b)) || getTimeLeft(a, now) - getTimeLeft(b, now) || 0,
  )
}
