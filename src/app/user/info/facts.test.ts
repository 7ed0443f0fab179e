import { expect, test } from 'vitest'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { describeBody } from './facts'

test.each([
  [42, 40, '偏老2岁'],
  [38, 40, '年轻2岁'],
  // An unknown age.
  [42, 0, undefined],
])('describes a physiological age of %i at the age of %i as %s', (physiologicalAge, age, comparison) => {
  const [_bloodType, _height, _weight, _physiologicalAge, shown] = describeBody(
    { ...DEFAULT_USER_PROFILE, physiologicalAge, age },
    {},
  )
  expect(shown).toBe(comparison)
})
