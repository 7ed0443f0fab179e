import { fallback, type InferOutput, minLength, object, optional, pipe, string, trim } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { randomCharacters } from '@/utils/ids'

const given = pipe(string(), trim(), minLength(1))
const CountdownEventSchema = object({
  id: given,
  title: given,
  /** An instant, as an ISO text. */
  targetAt: given,
  createdAt: fallback(optional(string(), ''), ''),
})
export type CountdownEvent = InferOutput<typeof CountdownEventSchema>

/** The person's own countdowns, in the order in which they were added. */
export const countdownEvents = storedList('solvane_countdown_events', CountdownEventSchema)

export function createCountdownEvent(title: string, target: Date, now = new Date()): CountdownEvent {
  return {
    id: `${now.getTime()}_${randomCharacters(6)}`,
    title,
    targetAt: target.toISOString(),
    createdAt: now.toISOString(),
  }
}

/** An event whose time can't be read counts as arrived, and comes last. */
export const getTimeLeft = ({ targetAt }: CountdownEvent, now: Date) => {
  const target = Date.parse(targetAt)
  return Number.isNaN(target) ? Number.NEGATIVE_INFINITY : target - now.getTime()
}

/** Coming events first, the nearest on top; then those that have arrived, the oldest on top. */
export function sortCountdownEvents(events: readonly CountdownEvent[], now: Date): CountdownEvent[] {
  const hasArrived = (event: CountdownEvent) => getTimeLeft(event, now) <= 0
  return [...events].sort(
    (a, b) => Number(hasArrived(a)) - Number(hasArrived(b)) || Date.parse(a.targetAt) - Date.parse(b.targetAt) || 0,
  )
}

/** `YYYY-MM-DDTHH:MM` on the device's clock, as a date-and-time field holds it. */
export function toLocalMinute(date: Date): string {
  const offset = date.getTimezoneOffset() * 60_000
  return new Date(date.getTime() - offset).toISOString().slice(0, 16)
}
