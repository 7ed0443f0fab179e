import { expect, test } from 'vitest'
import { formatFileSize } from './fileSize'

test('formats a size in the largest unit in which it is at least 1', () => {
  expect([0, 1023, 1536, 1048576].map((size) => formatFileSize(size, 1))).toEqual(['0 B', '1023 B', '1.5 KB', '1 MB'])
})
