import { expect, test } from 'vitest'
import type { NatalChartData } from '@/services/prompts/natalChart'
import { getGlyph } from './NatalWheel'
import { buildNatalBodies, getElementShares, getHouseMiddle, getWheelRotation, spreadAngles } from './natalBodies'

const at = (sign: string, degree = 0, minutes = 0) => ({ sign, degree, minutes })
const planet = (name: string, sign: string) => ({ name, ...at(sign), house: 1, isRetrograde: false })
const chartOf = (chart: Partial<NatalChartData>): NatalChartData => ({
  planets: [],
  houses: [],
  aspects: [],
  ascendant: '',
  midheaven: '',
  ...chart,
})

const houses = [
  { number: 10, ...at('巨蟹座') },
  { number: 1, ...at('天秤座', 15, 30) },
]

test('rotates the wheel so that the ascendant is on the left or, if it is unknown, the beginning of 白羊座', () => {
  // The ascendant is the beginning of house 1: 15.5° into the seventh sign.
  expect(getWheelRotation(chartOf({ houses }))).toBe(-15.5)
  expect(getWheelRotation(chartOf({}))).toBe(180)
})

test('adds ascendant and midheaven only if the planets lack them, and omits planets in unknown signs', () => {
  const planets = [planet('ASC', '天秤座'), planet('太阳', '无名座')]
  const bodies = buildNatalBodies(chartOf({ planets, houses }))
  expect(bodies.map(({ name, longitude }) => [name, longitude])).toEqual([
    ['ASC', 180],
    ['中天', 90],
  ])
})

test('shows the ascendant and midheaven alike, whether an answer abbreviates them or not', () => {
  expect(['上升点', 'ASC', '中天', 'MC'].map(getGlyph)).toEqual(['ASC', 'ASC', 'MC', 'MC'])
})

test('finds the middle of a house that spans 0°', () => {
  expect(getHouseMiddle(350, 20)).toBe(5)
})

test('returns the percentage of planets in each element: fire, earth, air and water', () => {
  const signs = ['白羊座', '狮子座', '射手座', '白羊座', '金牛座', '处女座', '摩羯座', '双子座', '水瓶座', '巨蟹座']
  const chart = chartOf({ planets: signs.map((sign, index) => planet(String(index), sign)) })
  expect(getElementShares(chart).map(({ percent }) => percent)).toEqual([40, 30, 20, 10])
})

test('moves only overlapping neighbours apart, even across 0°', () => {
  const spread = spreadAngles([359, 1, 90], [8, 8, 8])
  expect(spread.map(Math.round)).toEqual([356, 4, 90])
})
