import { clamp } from '@/utils/numbers'

const SHALLOW = [96, 165, 250]
const DEEP = [8, 24, 47]
const DEEPEST_LEVEL = 15

/** The colour of a lake: the higher the level that it requires, the darker. */
export function getDepthColor(levelReq = 1, alpha = 1): string {
  const depth = (clamp(levelReq, 1, DEEPEST_LEVEL) - 1) / (DEEPEST_LEVEL - 1)
  const channels = SHALLOW.map((shallow, index) => Math.round(shallow - (shallow - DEEP[index]!) * depth))
  return `rgb(${channels.join(' ')} / ${alpha})`
}

/** The same hue, bright enough for text on a dark background. */
export const readable = (color: string) => `oklch(from ${color} max(l, 0.7) c h)`
