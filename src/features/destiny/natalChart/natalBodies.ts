import type { NatalChartData } from '@/services/prompts/natalChart'
import { getSignElement } from '@/utils/calendar/moon'
import { WESTERN_ZODIAC_SIGNS } from '@/utils/calendar/zodiacSigns'
import { mod } from '@/utils/numbers'

type NatalPlanet = NatalChartData['planets'][number]
type ZodiacPosition = Pick<NatalPlanet, 'sign' | 'degree' | 'minutes'>
export type NatalBody = NatalPlanet & { longitude: number }

const ZODIAC_SIGNS: readonly string[] = WESTERN_ZODIAC_SIGNS.map(({ name }) => name)

/** Degrees from the beginning of 白羊座; `undefined` for an unknown sign. */
export function getLongitude({ sign, degree, minutes }: ZodiacPosition): number | undefined {
  const index = ZODIAC_SIGNS.indexOf(sign)
  return index < 0 ? undefined : mod(index * 30 + degree + minutes / 60, 360)
}

/** Ascendant and midheaven: the AI lists them with the planets, or only as the beginnings of houses 1 and 10. */
export const AXIS_POINTS = [
  { name: '上升点', abbreviation: 'ASC', house: 1 },
  { name: '中天', abbreviation: 'MC', house: 10 },
]

/** The bodies on the wheel: planets, ascendant and midheaven. */
export function buildNatalBodies({ planets, houses }: NatalChartData): NatalBody[] {
  const missingPoints = AXIS_POINTS.flatMap(({ name, abbreviation, house }) => {
    const cusp = houses.find(({ number }) => number === house)
    const isListed = planets.some((planet) => planet.name === name || planet.name === abbreviation)
    return cusp && !isListed ? [{ ...cusp, name, house, isRetrograde: false }] : []
  })
  return [...planets, ...missingPoints].flatMap((body) => {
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

/** In percent. Ascendant and midheaven count only if the AI lists them with the planets. */
export const getElementShares = ({ planets }: NatalChartData) =>
  ELEMENTS.map((element) => ({
    ...element,
    percent: (planets.filter(({ sign }) => getSignElement(sign) === element.name).length / planets.length) * 100,
  }))

/** Smaller overlaps, in degrees, are invisible. */
const MIN_OVERLAP = 0.01
const MAX_ROUNDS = 200

/** Returns the same angles, with overlapping neighbours moved apart. All are in degrees. */
export function spreadAngles(angles: readonly number[], widths: readonly number[]): number[] {
  const placed = [...angles]
  const order = [...angles.keys()].sort((a, b) => angles[a]! - angles[b]!)
  const pushApart = (body: number, position: number) => {
    const next = order[(position + 1) % order.length]!
    const distance = placed[next]! - placed[body]! + (position === order.length - 1 ? 360 : 0)
    const overlap = (widths[body]! + widths[next]!) / 2 - distance
    if (overlap < MIN_OVERLAP) return false
    placed[body]! -= overlap / 2
    placed[next]! += overlap / 2
    return true
  }
  for (let round = 0; round < MAX_ROUNDS; round++) {
    // Not `some`, which would stop at the first overlap.
    const hasMoved = order.map(pushApart).includes(true)
    if (!hasMoved) break
  }
  return placed
}
