import type { SevenGovernorsReading } from '@/services/prompts/sevenGovernors'
import { pointAt } from '../Wheel'

type Star = SevenGovernorsReading['chart']['stars'][number]
type Box = { x: number; y: number; halfWidth: number; halfHeight: number }
type StarPlace = { angle: number; radius: number; nameRadius: number }

/** In degrees clockwise from the right, so 子 is at the bottom. The lunar mansions run anticlockwise. */
export const WHEEL_BRANCH_ANGLES: Readonly<Record<string, number>> = {
  酉: 0,
  戌: 30,
  亥: 60,
  子: 90,
  丑: 120,
  寅: 150,
  卯: 180,
  辰: 210,
  巳: 240,
  午: 270,
  未: 300,
  申: 330,
}

export const SMALL_FONT_SIZE = 12.5
const STARS = 108
const NEAREST = 52
const DOT = 3
/** The area of the user's name and birthday. */
const MIDDLE: Box = { x: 0, y: 0, halfWidth: 36, halfHeight: 19 }
const LETTER = SMALL_FONT_SIZE / 2

const overlap = (a: Box, b: Box) =>
  Math.abs(a.x - b.x) < a.halfWidth + b.halfWidth && Math.abs(a.y - b.y) < a.halfHeight + b.halfHeight

/** A star's name is between its dot and the centre; the box contains both. */
function measure(angle: number, radius: number, letters: number): { place: StarPlace; box: Box } {
  const { x: across, y: up } = pointAt(angle, 1)
  const halfName = letters * LETTER + 1
  const nameRadius = radius - DOT - 3 - Math.abs(across) * halfName - Math.abs(up) * LETTER
  const [dot, name] = [pointAt(angle, radius), pointAt(angle, nameRadius)]
  const [left, right] = [Math.min(dot.x - DOT, name.x - halfName), Math.max(dot.x + DOT, name.x + halfName)]
  const [top, bottom] = [Math.min(dot.y - DOT, name.y - LETTER), Math.max(dot.y + DOT, name.y + LETTER)]
  return {
    place: { angle, radius, nameRadius },
    box: {
      x: (left + right) / 2,
      y: (top + bottom) / 2,
      halfWidth: (right - left) / 2,
      halfHeight: (bottom - top) / 2,
    },
  }
}

/** Angles to try, in degrees: within the star's sector first, and only then beyond it. */
const SHIFTS = [12, 40].map((reach) => Array.from({ length: reach + 1 }, (_, index) => 2 * index - reach))

/** Places each star at its branch, or at the nearest free position if it would overlap another. */
export function placeStars(stars: readonly Star[]): StarPlace[] {
  const taken = [MIDDLE]
  return stars.map(({ name, palace }, index) => {
    const branch = WHEEL_BRANCH_ANGLES[palace] ?? 0
    const shift = ((index % 3) - 1) * 12
    const own = measure(-branch - shift, STARS, name.length)
    const isFree = ({ box }: typeof own) => !taken.some((other) => overlap(box, other))
    const distance = ({ place }: typeof own) => {
      const [from, to] = [pointAt(own.place.angle, STARS), pointAt(place.angle, place.radius)]
      return Math.hypot(from.x - to.x, from.y - to.y)
    }
    const findNearest = (shifts: readonly number[]) => {
      const free = []
      for (let radius = STARS; radius >= NEAREST; radius -= 4) {
        free.push(...shifts.map((other) => measure(-branch - other, radius, name.length)).filter(isFree))
      }
      return free.sort((a, b) => distance(a) - distance(b))[0]
    }
    const found = isFree(own) ? own : (findNearest(SHIFTS[0]!) ?? findNearest(SHIFTS[1]!) ?? own)
    taken.push(found.box)
    return found.place
  })
}
