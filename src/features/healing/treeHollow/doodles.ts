/** The drawings: the current one as strokes, and the saved ones as images. */

import { array, type InferOutput, number, object, pipe, startsWith, string, tuple } from 'valibot'
import { saveChange, storedList } from '@/platform/storedValue'

const StrokeSchema = object({
  colour: string(),
  width: number(),
  points: array(tuple([number(), number()])),
})
export type Stroke = InferOutput<typeof StrokeSchema>

/** The current drawing. It survives closing the panel, turning the phone, and a restart. */
export const strokesOnSurface = storedList('tree_hollow_strokes_v1', StrokeSchema)

const DoodleSchema = object({
  id: string(),
  createdAt: string(),
  /** A PNG. Web URLs are rejected: one from a forged backup could track the user. */
  dataUrl: pipe(string(), startsWith('data:image/')),
})
export type Doodle = InferOutput<typeof DoodleSchema>

/** Newest first. */
export const savedDoodles = storedList('tree_hollow_doodles_v1', DoodleSchema, { limit: 30 })

/** Resolves to `false` if saving fails; the list is then unchanged, so its oldest drawing isn't dropped. */
export function saveDoodle(dataUrl: string): Promise<boolean> {
  const now = new Date()
  const doodle = { id: `doodle_${now.getTime()}`, createdAt: now.toISOString(), dataUrl }
  return saveChange(savedDoodles, (others) => [doodle, ...others])
}

/** The scale, at most 1, at which a drawing fits into a canvas that has become smaller. */
export function getFittingScale(strokes: readonly Stroke[], width: number, height: number): number {
  let scale = 1
  for (const { points } of strokes) {
    for (const [x, y] of points) scale = Math.min(scale, width / Math.max(x, 1), height / Math.max(y, 1))
  }
  return scale
}

export function drawStroke(context: CanvasRenderingContext2D, { colour, width, points }: Stroke) {
  const [first, ...others] = points
  if (!first) return
  context.strokeStyle = colour
  context.lineWidth = width
  context.lineCap = 'round'
  context.lineJoin = 'round'
  context.beginPath()
  context.moveTo(...first)
  // Makes a tap draw a dot: a line without length would be invisible.
  context.lineTo(first[0] + 0.01, first[1])
  for (const point of others) context.lineTo(...point)
  context.stroke()
}
