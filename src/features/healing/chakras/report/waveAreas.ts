import { clamp, sum } from '@/utils/numbers'

/** The size of the drawing, which is stretched to the width of the page. */
export const CHART = { width: 320, height: 130 }

/** Straight lines that make up a wave. */
const STEP_COUNT = 18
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
  const getX = (step: number) => ((step * width) / STEP_COUNT).toFixed(2)
  const getY = (step: number) => (baseline + Math.sin((step / STEP_COUNT) * 2 * Math.PI + phase) * amplitude).toFixed(2)
  const steps = Array.from({ length: STEP_COUNT }, (_, index) => index + 1)
  const wave = steps.map((step) => `L ${getX(step)} ${getY(step)}`)
  return `M 0 ${height} L 0 ${getY(0)} ${wave.join(' ')} L ${width} ${height} Z`
}

/** Stacks shares, in percent, as waves; the first one is at the bottom. */
export const stackWaves = (shares: readonly number[]) =>
  shares.map((_, band) => {
    const top = CHART.height * (1 - sum(shares.slice(0, band + 1)) / 100)
    const amplitude = AMPLITUDES[band]!
    const baseline = clamp(top + amplitude, 0, CHART.height)
    return { baseline, path: buildWaveAreaPath(CHART.width, CHART.height, baseline, amplitude, PHASES[band]!) }
  })
