import { expect, test } from 'vitest'
import { getAnimalElement, getDayRelation, getZodiacDayElement, getZodiacTrend, seededDayJitter } from './animalDay'

const DAY = { year: 2026, month: 12, day: 19 }

test('finds the element of each animal, and 土 for an unknown one', () => {
  expect([...'鼠牛虎兔龙蛇马羊猴鸡狗猪'].map(getAnimalElement).join('')).toBe('水土木木土火火土金金土水')
  expect(getAnimalElement('猫')).toBe('土')
})

test('finds the element of a day', () => {
  const days = [DAY, { year: 2026, month: 1, day: 1 }, { year: 2000, month: 1, day: 1 }]
  expect(days.map(getZodiacDayElement)).toEqual(['土', '金', '火'])
})

test('rates a day by the relation of its element to that of the animal', () => {
  const ofWater = (['水', '木', '金', '火', '土'] as const).map((ofDay) => getDayRelation({ own: '水', ofDay }))
  expect(ofWater.map(({ type, energy }) => type + energy)).toEqual(['同旺85', '相生75', '被生90', '相克40', '被克30'])
})

test('the trend covers seven days up to the given one, with slightly varied scores', () => {
  expect(seededDayJitter(DAY, 'energy:鼠')).toBeCloseTo(-0.4373, 4)
  expect(seededDayJitter(DAY, 'money:鼠')).toBeCloseTo(0.3483, 4)
  const trend = getZodiacTrend('鼠', '2026-12-19')
  expect(trend.map(({ label }) => label)).toEqual(['12/13', '12/14', '12/15', '12/16', '12/17', '12/18', '12/19'])
  // A day of 土 has the scores 30 and 45 for 鼠; each varies by up to 6 points.
  expect(trend.at(-1)).toMatchObject({ energy: 27, money: 47 })
})
