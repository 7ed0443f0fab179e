import { expect, test } from 'vitest'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { describeBody, describeChakras } from './facts'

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

test.each([
  ['2026-01-05T04:00:00.000Z', '更新：2026/1/5'],
  // From an edited backup.
  ['unreadable', '更新：—'],
  [undefined, '未测评（默认值）'],
])('shows the time of the last chakra test %s as %s', (chakraLastUpdated, updated) => {
  expect(describeChakras({ ...DEFAULT_USER_PROFILE, chakraLastUpdated })).toMatchObject({ updated })
})
