import { expect, test } from 'vitest'
import { fnv1a32, hash31, mulberry32, pickByHash, pickUniqueBySeed } from './random'

test('hashes and random numbers match their published definitions', () => {
  expect(fnv1a32('foobar')).toBe(3214735720)
  expect(fnv1a32('abc')).toBe(440920331)
  expect(hash31('abc')).toBe(96354)
  const draw = mulberry32(1)
  expect([draw(), draw()]).toEqual([0.6270739405881613, 0.002735721180215478])
})

test('pickByHash accepts negative hashes, and those above 32 bits', () => {
  expect(pickByHash(['a', 'b', 'c'], -4)).toBe('b')
  expect(pickByHash(['a', 'b', 'c'], 2 ** 32)).toBe('b')
})

test('pickUniqueBySeed moves in steps of 17, and returns no duplicates', () => {
  const list = Array.from({ length: 20 }, (_, index) => index)
  expect(pickUniqueBySeed(list, 4, 14)).toEqual([14, 11, 8, 5])
  expect(pickUniqueBySeed([3, 3, 1], 2, 7)).toEqual([3, 1])
})

test('pickUniqueBySeed also picks from 17 items, where steps of 17 would always reach the same one', () => {
  const list = Array.from({ length: 17 }, (_, index) => index)
  expect(pickUniqueBySeed(list, 3, 16)).toEqual([16, 0, 1])
})
