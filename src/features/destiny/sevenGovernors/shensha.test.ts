import { expect, test } from 'vitest'
import { classifyShensha, SHENSHA_STARS } from './shensha'

test('each star has a unique description of three short clauses', () => {
  const descriptions = Object.values(SHENSHA_STARS).map(({ description }) => description)
  expect(new Set(descriptions).size).toBe(26)
  const isWellFormed = (text: string) => text.length >= 14 && text.length <= 16 && text.split('，').length === 3
  expect(descriptions.filter((text) => !isWellFormed(text))).toEqual([])
})

test.each([
  ['华盖', 'neutral'],
  ['灾煞', 'inauspicious'],
  ['月德贵人', 'auspicious'],
  ['天乙', 'auspicious'],
  ['红艳', 'neutral'],
  // 孤 is inauspicious and 贵 auspicious; the inauspicious character takes precedence.
  ['孤贵', 'inauspicious'],
  // Not a star, although every object has this property.
  ['constructor', 'neutral'],
])('classifies %s as %s', (name, type) => {
  expect(classifyShensha(name).type).toBe(type)
})
