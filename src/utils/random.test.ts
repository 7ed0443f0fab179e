import { expect, test } from 'vitest'
import { fnv1a32, hash31, mulberry32, pickByHash } from './random'

test('hashes and draws follow their published definitions', () => {
  expect(fnv1a32('foobar')).toBe(3214735720)
  expect(fnv1a32('abc')).toBe(440920331)
  expect(hash31('abc')).toBe(96354)
  const draw = mulberry32(1)
  expect([draw(), draw()]).toEqual([0.6270739405881613, 0.002735721180215478])
  expect(pickByHash(['a', 'b', 'c'], 4294967295 + 37)).toBe('b')
})
