import { expect, test } from 'vitest'
import { getMonthlyLuck } from './monthlyLuck'

test('takes the element from the day of birth, and returns a placeholder for the month', () => {
  const luck = getMonthlyLuck(['庚午', '辛巳', '丙寅', '壬辰'])
  expect(luck).toMatchObject({ dayMaster: '丙', masterElement: '火', monthGanzhi: '丙子' })
})
