/**
 * Ignores stale async results, such as an engine's late move. Call `begin` with each request, and apply the result only
 * if the function that it returned still returns `true`: no other request has begun, and `cancel` wasn't called.
 */
export function latestRequest() {
  let latest = 0
  return {
    begin() {
      const number = ++latest
      return () => number === latest
    },
    cancel() {
      latest++
    },
  }
}
