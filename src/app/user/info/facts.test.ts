import { expect, test } from 'vitest'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { describeBody } from './facts'

test.each([
  [42, 40, '偏老2岁'],
  [38, 40, '年轻2岁'],
  [42, 0, undefined],
])('describes a physiological age of %i at the age of %i as %s', (physiologicalAge, age, comparison) => {
  expect(describeBody({ ...DEFAULT_USER_PROFILE, physiologicalAge, age }, {})[4]).toBe(comparison)
})
