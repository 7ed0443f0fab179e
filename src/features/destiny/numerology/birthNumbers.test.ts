import { expect, test } from 'vitest'
import { computeNumerology } from './birthNumbers'

test.each([
  ['1990-05-01', [7, 1, 6], [19, 5, 1], { 1: 3, 5: 1, 6: 1, 7: 1, 9: 2 }, ['成功开拓线']],
  ['1999-01-09', [2, 9, 1], [28, 1, 9], { 1: 3, 2: 1, 9: 5 }, []],
  ['2000-12-31', [9, 4, 7], [2, 3, 4], { 1: 2, 2: 2, 3: 1, 4: 1, 7: 1, 9: 1 }, ['美觉艺术线', '物质充裕线']],
])('finds the numbers of %s', (birthday, [lifeNumber, birthdayNumber, innateNumber], talentNumbers, counts, lines) => {
  const numbers = computeNumerology(birthday)!
  expect(numbers).toMatchObject({ lifeNumber, birthdayNumber, innateNumber, talentNumbers, lines })
  expect(Object.fromEntries(numbers.counts)).toEqual(counts)
})
