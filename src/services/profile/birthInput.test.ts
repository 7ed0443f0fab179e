import { expect, test } from 'vitest'
import { readLongitudeField, readTimeField } from './birthInput'

test('clamps times and longitudes, and replaces invalid ones by a default', () => {
  expect(['7', '７', '99', '一', ''].map((text) => readTimeField(text, 23))).toEqual([7, 7, 23, 0, 0])
  expect(['116.4', '0', 'x', '1214'].map(readLongitudeField)).toEqual([116.4, 120, 120, 180])
})
