import { expect, test } from 'vitest'
import { SimpleBaziCalculator } from '@/utils/calendar/simpleBaziCalculator'
import { computeAnnualLuck, computeLifeCurve, computeLifeEnergyData, parseBirthday } from './lifeEnergy'

const today = new Date('2026-06-01T12:00')
const born = (birthday: string) => ({ birthday, birthTime: '', gender: 'male' as const })

test.each([
  ['1990-05-12', { year: 1990, month: 5, day: 12 }],
  ['1990/5/12', { year: 1990, month: 5, day: 12 }],
  ['12 May 1990', { year: 1990, month: 5, day: 12 }],
  ['1990-02-30', undefined],
  ['春天', undefined],
])('parses the birthday %s if it is valid', (text, day) => expect(parseBirthday(text)).toEqual(day))

test('throws different errors for a missing and an invalid birthday', () => {
  expect(() => computeLifeEnergyData(born(''), today)).toThrow('用户数据不完整')
  expect(() => computeLifeEnergyData(born('春天'), today)).toThrow('无效的生日格式: 春天')
})

// Year 庚午, month 辛巳: a man's luck pillars run forwards, from 壬午 at the age of 5 to 己丑 at 75.
const bazi = SimpleBaziCalculator.calculateBazi(1990, 5, 12, 12)

test('scores each decade by the elements of its luck pillar, with the same result each time', () => {
  const curve = computeLifeCurve(bazi, 'male')
  expect(curve).toEqual(computeLifeCurve(bazi, 'male'))
  // Metal and water are favourable for this birth, wood and fire are not.
  const scores = { 壬午: 65, 癸未: 75, 甲申: 65, 乙酉: 65, 丙戌: 50, 丁亥: 65, 戊子: 75, 己丑: 60 }
  // There are no more luck pillars for the ages of 90 and 100, which keep the last one.
  const lowest = [...Object.values(scores), scores.己丑, scores.己丑]
  for (const [index, { score }] of curve.entries()) {
    // The rest is random.
    expect(score).toBeGreaterThanOrEqual(lowest[index]!)
    expect(score).toBeLessThan(lowest[index]! + 10)
  }
})

test.each([
  [36, 2026, '丙午', '乙酉', 70],
  [37, 2027, '丁未', '乙酉', 70],
  [38, 2028, '戊申', '乙酉', 80],
  // Before the first luck pillar, and after the last one.
  [2, 2026, '丙午', '壬午', 70],
  [96, 2026, '丙午', '己丑', 70],
])('at the age of %i, finds the luck pillar and score of %i', (age, year, pillar, daYunPillar, overallScore) => {
  const luck = computeAnnualLuck(bazi, 'male', year - age, year)
  expect(luck).toMatchObject({ year, pillar, daYunPillar, overallScore })
})

test('the areas of life score close to the year, with the same result each time', () => {
  const luck = computeAnnualLuck(bazi, 'male', 1990, 2026)
  expect(luck).toEqual(computeAnnualLuck(bazi, 'male', 1990, 2026))
  for (const { value } of luck.radarData) {
    expect(value).toBeGreaterThanOrEqual(luck.overallScore - 15)
    expect(value).toBeLessThanOrEqual(luck.overallScore + 10)
  }
})
