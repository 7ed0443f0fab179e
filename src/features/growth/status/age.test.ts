import { expect, test } from 'vitest'
import { describeAge } from './age'

test.each([
  ['2025-01-31', '2025-02-01', '0岁 1个月'],
  ['2024-03-15', '2025-02-20', '0岁 11个月'],
  ['2022-02-10', '2025-02-01', '2岁 11个月'],
  ['2022-02-10', '2025-02-10', '3岁 0个月'],
  ['', '2025-02-01', '日期待定'],
  ['2025-02-30', '2025-03-01', '日期待定'],
])('born on "%s", the age on %s is %s', (birthDate, today, age) => {
  expect(describeAge(birthDate, today)).toBe(age)
})
