import { DAY_MS } from '../days'
import { mod } from '../numbers'

/** In radians. */
export const DEGREE = Math.PI / 180
const CENTURY_MS = 36_525 * DAY_MS
const J2000 = Date.UTC(2000, 0, 1, 12)

/** Delta T: seconds by which uniform (dynamical) time is ahead of clocks, every ten years from 1900. */
const DELTA_T_SECONDS = [-3, 10, 21, 24, 24, 29, 33, 40, 51, 57, 64, 66, 69, 71, 74, 78]

/** Interpolates between the two nearest values. */
function getDeltaT(instant: number) {
  // Ends just before the last value, as the interpolation needs one after `from`.
  const decades = Math.min(Math.max((instant - J2000) / CENTURY_MS + 1, 0) * 10, DELTA_T_SECONDS.length - 1.001)
  const from = Math.floor(decades)
  return DELTA_T_SECONDS[from]! + (DELTA_T_SECONDS[from + 1]! - DELTA_T_SECONDS[from]!) * (decades - from)
}

/** Julian centuries of dynamical time since noon on 2000-01-01 (J2000). */
export const getCenturies = (instant: number) => (instant + getDeltaT(instant) * 1000 - J2000) / CENTURY_MS

/**
 * The earth's longitude by the planetary theory VSOP87: each term with its amplitude in 1e-8 radians, its phase, and
 * its frequency per thousand years. The omitted terms add up to less than half a minute of time.
 */
const WAVES: readonly (readonly [height: number, phase: number, speed: number])[] = [
  [3341656, 4.6692568, 6283.07585],
  [34894, 4.6261, 12566.1517],
  [3497, 2.7441, 5753.3849],
  [3418, 2.8289, 3.5231],
  [3136, 3.6277, 77713.7715],
  [2676, 4.4181, 7860.4194],
  [2343, 6.1352, 3930.2097],
  [1324, 0.7425, 11506.7698],
  [1273, 2.0371, 529.691],
  [1199, 1.1096, 1577.3435],
  [990, 5.233, 5884.927],
  [902, 2.045, 26.298],
  [857, 3.508, 398.149],
  [780, 1.179, 5223.694],
  [753, 2.533, 5507.553],
  [505, 4.583, 18849.228],
  [492, 4.205, 775.523],
  [357, 2.92, 0.067],
  [317, 5.849, 11790.629],
  [284, 1.899, 796.298],
  [271, 0.315, 10977.079],
  [243, 0.345, 5486.778],
  [206, 4.806, 2544.314],
  [205, 1.869, 5573.143],
  [202, 2.458, 6069.777],
  [156, 0.833, 213.299],
  [132, 3.411, 2942.463],
  [126, 1.083, 20.775],
  [115, 0.645, 0.98],
  [103, 0.636, 4694.003],
  [102, 0.976, 15720.839],
  [102, 4.267, 7.114],
  [99, 6.21, 2146.165],
  [98, 0.681, 155.42],
  [86, 5.983, 161000.686],
  [85, 1.299, 6275.962],
  [85, 3.671, 71430.696],
  [80, 1.808, 17260.155],
  [79, 3.037, 12036.461],
  [75, 1.755, 5088.629],
  [74, 3.503, 3154.687],
  [74, 4.679, 801.821],
  [70, 0.833, 9437.763],
  [62, 3.978, 8827.39],
  [61, 1.818, 7084.897],
  [57, 2.784, 6286.599],
  [56, 4.387, 14143.495],
  [56, 3.47, 6279.553],
  [52, 0.189, 12139.554],
  [52, 1.333, 1748.016],
  [51, 0.283, 5856.478],
  [49, 0.487, 1194.447],
]
/** Terms whose amplitude grows in proportion to the time since 2000. */
const GROWING_WAVES: typeof WAVES = [
  [206059, 2.678235, 6283.07585],
  [4303, 2.6351, 12566.1517],
  [425, 1.59, 3.523],
]

const sumWaves = (waves: typeof WAVES, time: number) =>
  waves.reduce((sum, [height, phase, speed]) => sum + height * Math.cos(phase + speed * time), 0)

/** The sun's apparent ecliptic longitude in degrees: 0 at the spring equinox, 90 at the summer solstice. */
export function getSunLongitude(instant: number): number {
  const centuries = getCenturies(instant)
  const time = centuries / 10
  const steady = 175347046 + 628331966747 * time + 52919 * time ** 2
  const heliocentric = (steady + sumWaves(WAVES, time) + time * sumWaves(GROWING_WAVES, time)) / 1e8
  const node = (125.04452 - 1934.136261 * centuries) * DEGREE
  const sun = (280.4665 + 36000.7698 * centuries) * DEGREE
  const moon = (218.3165 + 481267.8813 * centuries) * DEGREE
  const nutation =
    (-17.2 * Math.sin(node) - 1.32 * Math.sin(2 * sun) - 0.23 * Math.sin(2 * moon) + 0.21 * Math.sin(2 * node)) / 3600
  const anomaly = (357.5291 + 35999.0503 * centuries) * DEGREE
  const aberration = (-20.58 - 0.34 * Math.cos(anomaly)) / 3600
  return mod(heliocentric / DEGREE + 180 + nutation + aberration, 360)
}
