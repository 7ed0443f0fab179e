import { expect, test } from 'vitest'
import { readPalette } from './hues'

test.each([
  ['from-yellow-400 to-orange-500', ['yellow-400', 'orange-500']],
  [' from-white to-pink-100', ['white', 'pink-100']],
  ['from-yellow-400', undefined],
  ['from-yellow-400 to-beige-100', undefined],
  ['from-constructor to-pink-100', undefined],
  ['url(https://example.org)', undefined],
])('readPalette accepts only two known colours: %j', (text, colours) => {
  expect(readPalette(text)).toEqual(colours)
})
