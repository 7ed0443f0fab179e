import { expect, test } from 'vitest'
import { type Cups, judgeCups } from './cupThrows'

// The faces of the cups: 0 is flat, 1 convex, 2 standing.
test.each<[string, Cups[]]>([
  [
    '圣杯',
    [
      [0, 1, 1],
      [0, 0, 1],
      [1, 0, 1],
    ],
  ],
  ['笑杯', [[0, 0, 0]]],
  ['阴杯', [[1, 1, 1]]],
  [
    '立杯',
    [
      [0, 1, 2],
      [2, 2, 2],
      [1, 1, 2],
    ],
  ],
])('judges cups as %s', (verdict, throws) => expect(throws.map(judgeCups)).toEqual(throws.map(() => verdict)))
