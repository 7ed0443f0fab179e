import { MINUTE_MS } from '@/utils/days'
import { wait } from '@/utils/wait'

/** The Steam store locks out whoever asks more than 200 times in five minutes. */
const SPAN_MS = 5 * MINUTE_MS
const REQUESTS = 200
/** The rest is left to what the person looks up meanwhile. */
const PATIENT_REQUESTS = 150

/** Lets no more requests through than the store stands. */
export function createRateLimiter() {
  let passed: { at: number; patient: boolean }[] = []
  let closedUntil = 0

  /** How long until a request may pass. */
  const getDelay = (patient: boolean) => {
    const now = Date.now()
    passed = passed.filter(({ at }) => at > now - SPAN_MS && at <= now)
    const freedBy = (requests: typeof passed, limit: number) => {
      const blocking = requests[requests.length - limit]
      return blocking ? blocking.at + SPAN_MS - now : 0
    }
    const patientOnes = passed.filter((request) => request.patient)
    return Math.max(closedUntil - now, freedBy(passed, REQUESTS), patient ? freedBy(patientOnes, PATIENT_REQUESTS) : 0)
  }
  return {
    /** A patient request waits for its turn; any other fails at once when it has none. */
    async take(patient: boolean) {
      for (let delay = getDelay(patient); delay > 0; delay = getDelay(patient)) {
        if (!patient) throw new Error('The Steam store was asked too often')
        await wait(delay)
      }
      passed.push({ at: Date.now(), patient })
    },
    /** The store has refused someone who asks too much. */
    close() {
      closedUntil = Date.now() + SPAN_MS
    },
  }
}
