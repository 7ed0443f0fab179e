import { expect, test } from 'vitest'
import { findBranch } from './branches'

test.each([
  ['子宫', '子'],
  ['命宫在未', '未'],
  ['未知', undefined],
])('the branch in “%s” is %s', (text, branch) => expect(findBranch(text)).toBe(branch))
