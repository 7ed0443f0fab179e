import type { NatalChartData } from '@/services/prompts/natalChart'
import { getSignElement } from '@/utils/calendar/moon'
import { WESTERN_ZODIAC_SIGNS } from '@/utils/calendar/zodiacSigns'
import { mod } from '@/utils/numbers'

type NatalPlanet = NatalChartData['planets'][number]
type Place = Pick<NatalPlanet, 'sign' | 'degree' | 'minutes'>
type NatalBody = NatalPlanet & { longitude: number }

const ZODIAC_SIGNS: readonly string[] = WESTERN_ZODIAC_SIGNS.map(({ name }) => name)

/** Degrees from the beginning of 白羊座; `undefined` for an unknown sign. */
export function getLongitude({ sign, degree, minutes }: Place): number | undefined {
  const index = ZODIAC_SIGNS.indexOf(sign)
  return index < 0 ? undefined : mod(index * 30 + degree + minutes / 60, 360)
}

/** Ascendant and midheaven: the AI lists them with the planets, or only as the beginnings of houses 1 and 10. */
const ANGLES = [
  { name: '上升点', otherName: 'ASC', house: 1 },
  { name: '中天', otherName: 'MC', house: 10 },
]

/** The bodies on the wheel: planets, ascendant and midheaven. */
export function buildNatalBodies({ planets, houses }: NatalChartData): NatalBody[] {
  const angles = ANGLES.flatMap(({ name, otherName, house }) => {
    const cusp = houses.find(({ number }) => number === house)
    const isListed = planets.some((planet) => planet.name === name || planet.name === otherName)
    return cusp && !isListed ? [{ ...cusp, name, house, isRetrograde: false }] : []
  })
  return [...planets, ...angles].flatMap((body) => {
    const longitude = getLongitude(body)
    return longitude === undefined ? [] : [{ ...body, longitude }]
  })
}

/** The rotation of the wheel that puts the ascendant on the left. */
export function getWheelRotation({ houses }: NatalChartData) {
  const ascendant = houses.find(({ number }) => number === 1)
  return 180 - ((ascendant && getLongitude(ascendant)) ?? 0)
}

/** The angle halfway between a cusp and the next, even across 0°. */
export const getHouseMiddle = (cusp: number, next: number) => mod(cusp + mod(next - cusp, 360) / 2, 360)

const ELEMENTS = [
  { name: '火象', icon: '🔥', tint: 'fire' },
  { name: '土象', icon: '⛰️', tint: 'earth' },
  { name: '风象', icon: '💨', tint: 'azure' },
  { name: '水象', icon: '💧', tint: 'water' },
] as const

/** The shares of the elements among the planets, in percent. */
export const getElementShares = ({ planets }: NatalChartData) =>
  ELEMENTS.map((element) => ({
    ...element,
    percent: (planets.filter(({ sign }) => getSignElement(sign) === element.name).length / planets.length) * 100,
  }))

/** Returns the same angles, with overlapping neighbours moved apart. */
export function spreadAngles(angles: readonly number[], widths: readonly number[]): number[] {
  const placed = [...angles]
  const order = [...angles.keys()].sort((a, b) => angles[a]! - angles[b]!)
  const pushApart = (from: number, place: number) => {
    const to = order[(place + 1) % order.length]!
    const distance = placed[to]! - placed[from]! + (place === order.length - 1 ? 360 : 0)
    const lack = (widths[from]! + widths[to]!) / 2 - distance
    if (lack < 0.01) return false
    placed[from]! -= lack / 2
    placed[to]! += lack / 2
    return true
  }
  for (let round = 0; round < 200; round++) {
    if (!order.map(pushApart).includes(true)) break
  }
  return placed
}
