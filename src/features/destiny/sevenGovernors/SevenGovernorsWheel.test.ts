/*
 * Checks that the ring of lunar mansions is turned correctly against the ring of branches, which
 * gets its angles from another module.
 */
import { expect, test } from 'vitest'
import { mod } from '@/utils/numbers'
import { getMansionAngle, LUNAR_MANSIONS } from './SevenGovernorsWheel'
import { getBranchAngle } from './starPlaces'

/** In degrees. */
const HALF_SECTOR = 15

// The first four are in the middle of their branches.
test.each([
  ['房', '卯', 1],
  ['虚', '子', 1],
  ['昴', '酉', 1],
  ['星', '午', 1],
  ['角', '辰', HALF_SECTOR],
  ['亢', '辰', HALF_SECTOR],
])('the lunar mansion %s is next to the branch %s', (mansion, branch, maxDistance) => {
  const angle = getMansionAngle(LUNAR_MANSIONS.findIndex(({ name }) => name === mansion))
  // The shorter way round the circle: 359° and 1° are 2° apart, not 358°.
  const distance = Math.abs(mod(angle - getBranchAngle(branch) + 180, 360) - 180)
  expect(distance).toBeLessThan(maxDistance)
})
