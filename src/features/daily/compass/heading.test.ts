import { expect, test } from 'vitest'
import { nameDirection, readHeading, turnTo } from './heading'

test('prefers the heading of iPhones, even if it is 0, and converts the absolute angle of other phones', () => {
  expect(readHeading({ alpha: 90, absolute: false, webkitCompassHeading: 0 })).toBe(0)
  expect(readHeading({ alpha: 90, absolute: true })).toBe(270)
})

test('returns `undefined` for events without an absolute heading', () => {
  expect(readHeading({ alpha: null, absolute: true })).toBeUndefined()
  expect(readHeading({ alpha: 90, absolute: false })).toBeUndefined()
})

test.each([
  [22.4, '正北', '北'],
  [22.5, '北偏东', '东北'],
  [270, '正西', '西'],
  [337.5, '正北', '北'],
  [360, '正北', '北'],
])('%d° is %s', (heading, long, short) => {
  expect(nameDirection(heading)).toEqual({ long, short })
})

test('the dial takes the short way past north', () => {
  // It turns against the heading.
  const at359 = turnTo(0, 359)
  expect(at359).toBe(1)
  expect(turnTo(at359, 1)).toBe(-1)
})
