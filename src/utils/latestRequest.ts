/**
 * Numbers what is asked of an engine or a model, so that a late answer changes nothing. Each request makes those
 * before it void; `begin` answers a function that tells, at any later time, whether its request still counts.
 */
export function latestRequest() {
  let latest = 0
  return {
    begin() {
      const number = ++latest
      return () => number === latest
    },
    cancel: () => void latest++,
  }
}
