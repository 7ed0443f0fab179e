import { expect, test } from 'vitest'
import {
  calculateBodyIndex,
  calculateDiabeticDiet,
  calculateIntake,
  getBasalRate,
  getBmiBand,
  getDietContraindication,
} from './calculators'

const person = (heightCm: number, weightKg: number, age: number, isMale: boolean) => ({
  heightCm,
  weightKg,
  age,
  isMale,
})

test.each([
  [person(180, 80, 45, true), 1705],
  [person(165, 62, 50, false), 1240],
])('computes the basal metabolic rate of %j', (body, rate) => {
  expect(Math.round(getBasalRate(body))).toBe(rate)
})

test.each([
  [person(175, 70, 30, true), 1.55, 'lose', [1649, 2556, 2172], { carbs: 217, protein: 163, fat: 72 }],
  [person(160, 55, 34, false), 1.2, 'maintain', [1219, 1463, 1463], { carbs: 183, protein: 73, fat: 49 }],
] as const)('computes the intake of %j', (body, activity, goal, [bmr, tdee, targetCalories], macros) => {
  expect(calculateIntake(body, activity, goal)).toEqual({ bmr, tdee, targetCalories, macros })
})

test.each([
  ['a girl of 15', 160, 38, 15, '18岁以前'],
  ['a heavy boy of 17', 170, 90, 17, '18岁以前'],
  ['a thin adult', 170, 53.4, 30, '体重已经偏轻'],
  ['any other adult', 170, 53.5, 18, undefined],
])('%s gets help with losing weight only if it is harmless', (_name, heightCm, weightKg, age, reason) => {
  const contraindication = getDietContraindication({ heightCm, weightKg }, age)
  if (reason) expect(contraindication).toContain(reason)
  else expect(contraindication).toBeUndefined()
})

test.each([
  [170, 65, 30, { idealWeight: 63.6, dailyCalories: 1907, exchangeUnits: 21 }, { grain: 11, meat: 4, oil: 2.5 }],
  [160, 70, 25, { idealWeight: 56.3, dailyCalories: 1126, exchangeUnits: 13 }, { grain: 6, meat: 2, oil: 1.5 }],
])('computes the diabetic diet at %s cm and %s kg', (heightCm, weightKg, intensity, totals, portions) => {
  const { distribution, ...plan } = calculateDiabeticDiet({ heightCm, weightKg }, intensity)
  expect(plan).toEqual(totals)
  expect(distribution).toEqual({ veg: 1, fruit: 1, milk: 1.5, ...portions })
})

test('a body too small for the formula gets no portions', () => {
  const { exchangeUnits, distribution } = calculateDiabeticDiet({ heightCm: 85, weightKg: 20 }, 30)
  expect([exchangeUnits, distribution]).toEqual([4, undefined])
})

test('computes the body indices; the waist-to-hip ratio needs both girths', () => {
  const indices = { bmi: 20.8, idealWeight: 63.6, bodyFat: 16.5, bmr: 1498 }
  const body = person(170, 60, 34, true)
  expect(calculateBodyIndex(body, { waist: 80, hip: 95 })).toEqual({ ...indices, whr: 0.84 })
  expect(calculateBodyIndex(body, { waist: 80 })).toEqual({ ...indices, whr: undefined })
})

test('rates the rounded BMI, as it is displayed', () => {
  // Unrounded, it is 23.98, which would be normal.
  const { bmi } = calculateBodyIndex(person(170, 69.3, 34, true), {})
  expect([bmi, getBmiBand(bmi).label]).toEqual([24, '超重'])
})
