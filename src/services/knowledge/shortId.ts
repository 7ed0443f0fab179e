const TAIL_LENGTH = 5
const TAILS = 36 ** TAIL_LENGTH

let newest = { time: 0, tail: 0 }

/** The id of a record whose order is that of its storing: the ids of one millisecond count up. */
export function createShortId(): string {
  const time = Math.max(Date.now(), newest.time)
  // Half of the tails are left to count up from wherever chance begins.
  const tail = time === newest.time ? newest.tail + 1 : Math.floor((Math.random() * TAILS) / 2)
  newest = { time, tail }
  return time.toString(36) + tail.toString(36).padStart(TAIL_LENGTH, '0')
}
