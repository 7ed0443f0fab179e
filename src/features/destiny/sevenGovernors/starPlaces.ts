import type { SevenGovernorsReading } from '@/services/prompts/sevenGovernors'
import { pointAt } from '../Wheel'

type Star = SevenGovernorsReading['chart']['stars'][number]
type Box = { x: number; y: number; halfWidth: number; halfHeight: number }
type StarPlace = { angle: number; radius: number; nameRadius: number }
type MeasuredPlace = { place: StarPlace; box: Box }

/** In degrees clockwise from the right, so 子 is at the bottom. */
const WHEEL_BRANCH_ANGLES: Readonly<Record<string, number>> = {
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

/** The angle for `pointAt`, which counts anticlockwise. An invalid branch is on the right, so that its stars show. */
export const getBranchAngle = (branch: string) => -(WHEEL_BRANCH_ANGLES[branch] ?? 0)

// All sizes are in SVG units. Stars are on the outer radius, or further in if they would overlap.
export const SMALL_FONT_SIZE = 12.5
const OUTER_STAR_RADIUS = 108
const INNER_STAR_RADIUS = 52
const RADIUS_STEP = 4
export const DOT_RADIUS = 3
/** Between a dot and its name. */
const NAME_GAP = 3
/** On either side of a name. */
const NAME_MARGIN = 1
/** Chinese characters are as wide as high. */
const HALF_CHARACTER = SMALL_FONT_SIZE / 2
/** The area of the user's name and birthday. */
const MIDDLE: Box = { x: 0, y: 0, halfWidth: 36, halfHeight: 19 }

const overlap = (a: Box, b: Box) =>
  Math.abs(a.x - b.x) < a.halfWidth + b.halfWidth && Math.abs(a.y - b.y) < a.halfHeight + b.halfHeight

/** A star's name is between its dot and the centre; the box contains both. */
function measureStar(angle: number, radius: number, nameLength: number): MeasuredPlace {
  const direction = pointAt(angle, 1)
  const halfName = nameLength * HALF_CHARACTER + NAME_MARGIN
  const widthTowardsCentre = Math.abs(direction.x) * halfName
  const heightTowardsCentre = Math.abs(direction.y) * HALF_CHARACTER
  const nameRadius = radius - DOT_RADIUS - NAME_GAP - widthTowardsCentre - heightTowardsCentre
  const dot = pointAt(angle, radius)
  const name = pointAt(angle, nameRadius)
  const left = Math.min(dot.x - DOT_RADIUS, name.x - halfName)
  const right = Math.max(dot.x + DOT_RADIUS, name.x + halfName)
  const top = Math.min(dot.y - DOT_RADIUS, name.y - HALF_CHARACTER)
  const bottom = Math.max(dot.y + DOT_RADIUS, name.y + HALF_CHARACTER)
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

/** In degrees to either side of a branch, whose sector is 30 degrees wide. */
const SHIFT_WITHIN_SECTOR = 12
const MAX_SHIFT = 40

/** Angles to try, in degrees: from `reach` to `-reach` in steps of 2. */
const listShifts = (reach: number) => Array.from({ length: reach + 1 }, (_, index) => reach - 2 * index)
const SHIFTS_WITHIN_SECTOR = listShifts(SHIFT_WITHIN_SECTOR)
const SHIFTS_BEYOND_SECTOR = listShifts(MAX_SHIFT)

/** Places each star at its branch, or at the nearest free position if it would overlap another. */
export function placeStars(stars: readonly Star[]): StarPlace[] {
  const taken = [MIDDLE]
  const isFree = ({ box }: MeasuredPlace) => !taken.some((takenBox) => overlap(box, takenBox))
  return stars.map(({ name, palace }, index) => {
    const branchAngle = getBranchAngle(palace)
    // By 12, 0 and -12 degrees in turn, so that fewer stars of one branch overlap.
    const preferredShift = (1 - (index % 3)) * SHIFT_WITHIN_SECTOR
    const preferred = measureStar(branchAngle + preferredShift, OUTER_STAR_RADIUS, name.length)
    const findNearest = (shifts: readonly number[]) => {
      const free: MeasuredPlace[] = []
      for (let radius = OUTER_STAR_RADIUS; radius >= INNER_STAR_RADIUS; radius -= RADIUS_STEP) {
        const candidates = shifts.map((shift) => measureStar(branchAngle + shift, radius, name.length))
        free.push(...candidates.filter(isFree))
      }
      return free.sort((a, b) => getDistance(preferred, a) - getDistance(preferred, b))[0]
    }
    const found = isFree(preferred)
      ? preferred
      : (findNearest(SHIFTS_WITHIN_SECTOR) ?? findNearest(SHIFTS_BEYOND_SECTOR) ?? preferred)
    taken.push(found.box)
    return found.place
  })
}

function getDistance(a: MeasuredPlace, b: MeasuredPlace) {
  const from = pointAt(a.place.angle, a.place.radius)
  const to = pointAt(b.place.angle, b.place.radius)
  return Math.hypot(from.x - to.x, from.y - to.y)
}
