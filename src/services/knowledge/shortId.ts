const TAIL_LENGTH = 5
const TAIL_COUNT = 36 ** TAIL_LENGTH

let newest = { time: 0, tail: 0 }

/** Returns a unique id. Ids sort by creation, even within a millisecond. */
export function createShortId(): string {
  const time = Math.max(Date.now(), newest.time)
  // Starts in the lower half of the range, to leave room for counting up.
  const tail = time === newest.time ? newest.tail + 1 : Math.floor((Math.random() * TAIL_COUNT) / 2)
  newest = { time, tail }
  return time.toString(36) + tail.toString(36).padStart(TAIL_LENGTH, '0')
}
