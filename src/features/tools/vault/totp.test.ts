import { expect, test } from 'vitest'
import { getPeriod, getSecondsLeft, isBase32Secret, makeCode, NO_CODE } from './totp'

/** This secret and its codes are the examples of RFC 4226 and RFC 6238. */
const SECRET = 'GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ'

test.each([
  [0, 30, '755224'],
  [59, 1, '287082'],
  [60, 30, '359152'],
  [1111111109, 1, '081804'],
  [1234567890, 30, '005924'],
])('at second %i, %i s before the next code, the code is %s', (second, left, code) => {
  const lastMillisecond = 999
  const now = new Date(second * 1000 + lastMillisecond)
  expect([getSecondsLeft(now), makeCode(SECRET, getPeriod(now))]).toEqual([left, code])
})

test.each([
  ['gezd gnbv gy3t qojq\ngezd gnbv gy3t qojq==', '755224'],
  ['GEZD=GNB', NO_CODE],
  ['GEZD1GNB', NO_CODE],
  [' \n ', NO_CODE],
  ['=', NO_CODE],
])('the key %j gives %s', (secret, code) => {
  expect(makeCode(secret, 0)).toBe(code)
  expect(isBase32Secret(secret)).toBe(code !== NO_CODE)
})
