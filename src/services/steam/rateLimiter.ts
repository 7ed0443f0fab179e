import { MINUTE_MS } from '@/utils/days'
import { wait } from '@/utils/wait'

/** The Steam store blocks clients that send more than 200 requests in five minutes. */
const SPAN_MS = 5 * MINUTE_MS
const MAX_REQUESTS = 200
/** The limit for requests of a long sync. The rest is reserved for games that the user looks up. */
const MAX_BACKGROUND_REQUESTS = 150

/** Limits the requests to the Steam store. */
export function createRateLimiter() {
  let recentRequests: { at: number; background: boolean }[] = []
  let closedUntil = 0

  /** Milliseconds until the next request is allowed; 0 if it is allowed now. */
  const getDelay = (background: boolean) => {
    const now = Date.now()
    // Drops requests of the future, too: if the clock was set back, they would block others for too long.
    recentRequests = recentRequests.filter(({ at }) => at > now - SPAN_MS && at <= now)
    // The next request is allowed when the latest `limit` ones are no longer all within the time span.
    const getDelayAtLimit = (requests: typeof recentRequests, limit: number) => {
      const blocking = requests[requests.length - limit]
      return blocking ? blocking.at + SPAN_MS - now : 0
    }
    const backgroundRequests = recentRequests.filter((request) => request.background)
    return Math.max(
      closedUntil - now,
      getDelayAtLimit(recentRequests, MAX_REQUESTS),
      background ? getDelayAtLimit(backgroundRequests, MAX_BACKGROUND_REQUESTS) : 0,
    )
  }
  return {
    /** Call this before each request. At the limit, background requests wait, and others reject. */
    async take(background: boolean) {
      for (let delay = getDelay(background); delay > 0; delay = getDelay(background)) {
        if (!background) throw new Error('Too many requests to the Steam store')
        await wait(delay)
      }
      recentRequests.push({ at: Date.now(), background })
    },
    /** Blocks all requests for five minutes. Call this if the store has blocked one. */
    close() {
      closedUntil = Date.now() + SPAN_MS
    },
  }
}
