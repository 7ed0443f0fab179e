/**
 * The hexagram of a month (0 is 子月), from the lowest line up; `true` is an unbroken line. From 子月 to 巳月, each
 * month adds an unbroken line from below, and from 午月 to 亥月 a broken one.
 */
export const getMonthHexagram = (month: number): boolean[] =>
  Array.from({ length: 6 }, (_, line) => {
    const hasChanged = line <= month % 6
    const changesToUnbroken = month < 6
    return hasChanged === changesToUnbroken
  })
