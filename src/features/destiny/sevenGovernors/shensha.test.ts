import { expect, test } from 'vitest'
import { mod } from '@/utils/numbers'
import { getMansionAngle, LUNAR_MANSIONS } from './SevenGovernorsWheel'
import { classifyShensha, SHENSHA_STARS } from './shensha'
import { WHEEL_BRANCH_ANGLES } from './starPlaces'

test('each star has a unique description of three short clauses', () => {
  const descriptions = Object.values(SHENSHA_STARS).map(({ description }) => description)
  expect(new Set(descriptions).size).toBe(26)
  const isWellFormed = (text: string) => text.length >= 14 && text.length <= 16 && text.split('，').length === 3
  expect(descriptions.filter((text) => !isWellFormed(text))).toEqual([])
})

test('classifies unknown stars by the characters in their names, inauspicious ones first', () => {
  const types = ['华盖', '灾煞', '月德贵人', '天乙', '红艳', '孤贵', 'constructor'].map(
    (name) => classifyShensha(name).type,
  )
  expect(types).toEqual(['neutral', 'inauspicious', 'auspicious', 'auspicious', 'neutral', 'inauspicious', 'neutral'])
})

test('places the lunar mansions next to their branches', () => {
  const distance = (mansion: string, branch: string) => {
    const angle = getMansionAngle(LUNAR_MANSIONS.findIndex(({ name }) => name === mansion))
    return Math.abs(mod(angle + WHEEL_BRANCH_ANGLES[branch]! + 180, 360) - 180)
  }
  for (const [mansion, branch] of ['房卯', '虚子', '昴酉', '星午'] as const) {
    expect(distance(mansion!, branch!)).toBeLessThan(1)
  }
  expect(Math.max(distance('角', '辰'), distance('亢', '辰'))).toBeLessThan(15)
})
