import { MINUTE_MS } from '@/utils/days'
import { wait } from '@/utils/wait'

/** The Steam store blocks clients that send more than 200 requests in five minutes. */
const SPAN_MS = 5 * MINUTE_MS
const REQUESTS = 200
/** The limit for patient requests, those of a long sync. The rest is reserved for games that the user looks up. */
const PATIENT_REQUESTS = 150

/** Limits the requests to the Steam store. */
export function createRateLimiter() {
  let passed: { at: number; patient: boolean }[] = []
  let closedUntil = 0

  /** Milliseconds until the next request is allowed; 0 if it is allowed now. */
  const getDelay = (patient: boolean) => {
    const now = Date.now()
    passed = passed.filter(({ at }) => at > now - SPAN_MS && at <= now)
    // The next request is allowed when the latest `limit` ones are no longer all within the time span.
    const freedBy = (requests: typeof passed, limit: number) => {
      const blocking = requests[requests.length - limit]
      return blocking ? blocking.at + SPAN_MS - now : 0
    }
    const patientOnes = passed.filter((request) => request.patient)
    return Math.max(closedUntil - now, freedBy(passed, REQUESTS), patient ? freedBy(patientOnes, PATIENT_REQUESTS) : 0)
  }
  return {
    /** Call this before each request. At the limit, patient requests wait, and others reject. */
    async take(patient: boolean) {
      for (let delay = getDelay(patient); delay > 0; delay = getDelay(patient)) {
        if (!patient) throw new Error('Too many requests to the Steam store')
        await wait(delay)
      }
      passed.push({ at: Date.now(), patient })
    },
    /** Blocks all requests for five minutes. Call this if the store has blocked one. */
    close() {
      closedUntil = Date.now() + SPAN_MS
    },
  }
}
