import { clamp, sum } from '@/utils/numbers'

/** The size of the drawing, which is stretched to the width of the page. */
export const CHART = { width: 320, height: 130 }

const POINT_COUNT = 19
/** Of the four waves, from the bottom to the top. They differ, so that the waves don't run in parallel. */
const AMPLITUDES = [6, 7, 8, 9]
const PHASES = [0, 0.9, 1.7, 2.6]

/** The SVG path of the area below one full sine wave. */
export function buildWaveAreaPath(
  width: number,
  height: number,
  baseline: number,
  amplitude: number,
  phase: number,
): string {
  const last = POINT_COUNT - 1
  const wave = Array.from({ length: POINT_COUNT }, (_, index) => {
    const y = baseline + Math.sin((index / last) * 2 * Math.PI + phase) * amplitude
    // The left edge is written as "0", like the corners.
    const x = index === 0 ? 0 : ((index * width) / last).toFixed(2)
    return `L ${x} ${y.toFixed(2)}`
  })
  return ['M 0', height, ...wave, 'L', width, height, 'Z'].join(' ')
}

/** Stacks shares, in percent, as waves; the first one is at the bottom. */
export const stackWaves = (shares: readonly number[]) =>
  shares.map((_, band) => {
    const top = CHART.height * (1 - sum(shares.slice(0, band + 1)) / 100)
    const amplitude = AMPLITUDES[band]!
    const baseline = clamp(top + amplitude, 0, CHART.height)
    return { baseline, path: buildWaveAreaPath(CHART.width, CHART.height, baseline, amplitude, PHASES[band]!) }
  })
