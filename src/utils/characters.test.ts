import { expect, test } from 'vitest'
import { firstCharacters } from './characters'

test('firstCharacters never splits an emoji', () => {
  expect(firstCharacters('想家👨‍👩‍👧‍👦了', 3)).toBe('想家👨‍👩‍👧‍👦')
  expect(firstCharacters('❤️❤️', 1)).toBe('❤️')
})
