/**
 * The hexagram of a month from the lowest line up, true for a whole one. From 子月 on, which is 0, a whole line grows
 * from below each month until all six are whole, then a broken one does.
 */
export const getMonthHexagram = (month: number): boolean[] =>
  Array.from({ length: 6 }, (_, line) => line <= month % 6 === month < 6)
