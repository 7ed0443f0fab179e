import { expect, test } from 'vitest'
import { findCards } from './findCards'

test('finds cards by any of their texts, within both filters', () => {
  expect(findCards('', 'all', 'cups')).toHaveLength(14)
  expect(findCards('', 'major', 'cups')).toEqual([])
  expect(findCards('  QUEEN of ', 'all', 'all').map(({ name }) => name)).toEqual([
    '权杖王后',
    '圣杯王后',
    '宝剑王后',
    '星币王后',
  ])
  expect(findCards('四角的活物', 'all', 'all').map(({ name }) => name)).toEqual(['命运之轮', '世界'])
})
