import { clamp } from '@/utils/numbers'

const SHALLOW_RGB = [96, 165, 250]
const DEEP_RGB = [8, 24, 47]
const DEEPEST_LEVEL = 15

/** The colour of a lake: the higher the level that it requires, the darker. */
export function getDepthColor(levelReq = 1, alpha = 1): string {
  const depth = (clamp(levelReq, 1, DEEPEST_LEVEL) - 1) / (DEEPEST_LEVEL - 1)
  const channels = SHALLOW_RGB.map((shallow, index) => Math.round(shallow - (shallow - DEEP_RGB[index]!) * depth))
  return `rgb(${channels.join(' ')} / ${alpha})`
}

type Channels = [number, number, number]

const READABLE_LIGHTNESS = 0.7
/** Approximates the transfer function of sRGB. */
const GAMMA = 2.2

/**
 * The same hue, bright enough for text on a dark background. `color` has the form `#60a5fa`. This is
 * `oklch(from ${color} max(l, 0.7) c h)`, which browsers have since Chromium 119.
 */
export function toReadableColor(color: string): string {
  const [r, g, b] = [1, 3, 5].map((start) => (parseInt(color.slice(start, start + 2), 16) / 255) ** GAMMA) as Channels
  // Cube roots of how strongly the three kinds of cones in the eye respond. Raising all by the same amount changes only
  // the lightness.
  const long = Math.cbrt(0.4122 * r + 0.5363 * g + 0.0515 * b)
  const middle = Math.cbrt(0.2119 * r + 0.6807 * g + 0.1074 * b)
  const short = Math.cbrt(0.0883 * r + 0.2817 * g + 0.63 * b)
  const lightness = 0.2105 * long + 0.7936 * middle - 0.0041 * short
  const missing = Math.max(0, READABLE_LIGHTNESS - lightness)
  const [l, m, s] = [long, middle, short].map((cone) => (cone + missing) ** 3) as Channels
  const channels = [
    4.0767 * l - 3.3077 * m + 0.231 * s,
    -1.2684 * l + 2.6098 * m - 0.3413 * s,
    -0.0042 * l - 0.7034 * m + 1.7076 * s,
  ]
  return `rgb(${channels.map((light) => Math.round(255 * clamp(light, 0, 1) ** (1 / GAMMA))).join(' ')})`
}
