/*
 * Compares `computeNumerology` with three worked birthdays. One of them completes no line, and one
 * is in the year 2000, which adds 0 to the innate number: 0 + 12 + 31 = 43, then 4 + 3 = 7.
 */
import { expect, test } from 'vitest'
import { computeNumerology } from './birthNumbers'

test.each([
  {
    birthday: '1990-05-01',
    expected: { lifeNumber: 7, birthdayNumber: 1, innateNumber: 6, talentNumbers: [19, 5, 1], lines: ['成功开拓线'] },
    counts: { 1: 3, 5: 1, 6: 1, 7: 1, 9: 2 },
  },
  {
    birthday: '1999-01-09',
    expected: { lifeNumber: 2, birthdayNumber: 9, innateNumber: 1, talentNumbers: [28, 1, 9], lines: [] },
    counts: { 1: 3, 2: 1, 9: 5 },
  },
  {
    birthday: '2000-12-31',
    expected: {
      lifeNumber: 9,
      birthdayNumber: 4,
      innateNumber: 7,
      talentNumbers: [2, 3, 4],
      lines: ['美觉艺术线', '物质充裕线'],
    },
    counts: { 1: 2, 2: 2, 3: 1, 4: 1, 7: 1, 9: 1 },
  },
])('finds the numbers of $birthday', ({ birthday, expected, counts }) => {
  const numbers = computeNumerology(birthday)!
  expect(numbers).toMatchObject(expected)
  // Compares the whole grid, so an extra entry, such as one for the digit 0, would fail.
  expect(Object.fromEntries(numbers.counts)).toEqual(counts)
})
