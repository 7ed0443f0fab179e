import { array, type InferOutput, number, object, pipe, startsWith, string, tuple } from 'valibot'
import { keepChange, storedList } from '@/platform/storedValue'

/** Drawings of a mood: the one on the surface, stroke by stroke, and the pictures that were saved. */

const StrokeSchema = object({
  colour: string(),
  width: number(),
  points: array(tuple([number(), number()])),
})
export type Stroke = InferOutput<typeof StrokeSchema>

/** What is on the surface. It outlives the panel, a turned phone and a restart. */
export const strokesOnSurface = storedList('tree_hollow_strokes_v1', StrokeSchema)

const DoodleSchema = object({
  id: string(),
  createdAt: string(),
  /** A PNG, never an address in the web, which would hear of each look at it. */
  dataUrl: pipe(string(), startsWith('data:image/')),
})
export type Doodle = InferOutput<typeof DoodleSchema>

/** The newest first. */
export const savedDoodles = storedList('tree_hollow_doodles_v1', DoodleSchema, { limit: 30 })

/** Answers whether the picture was kept; a refused one drives out no older one. */
export function saveDoodle(dataUrl: string): Promise<boolean> {
  const now = new Date()
  const doodle = { id: `doodle_${now.getTime()}`, createdAt: now.toISOString(), dataUrl }
  return keepChange(savedDoodles, (others) => [doodle, ...others])
}

/** How much smaller a drawing must be shown to lie within a surface that has become narrower or lower. */
export function fitStrokes(strokes: readonly Stroke[], width: number, height: number): number {
  let scale = 1
  for (const { points } of strokes) {
    for (const [x, y] of points) scale = Math.min(scale, width / Math.max(x, 1), height / Math.max(y, 1))
  }
  return scale
}

export function drawStroke(pen: CanvasRenderingContext2D, { colour, width, points }: Stroke) {
  const [first, ...others] = points
  if (!first) return
  pen.strokeStyle = colour
  pen.lineWidth = width
  pen.lineCap = 'round'
  pen.lineJoin = 'round'
  pen.beginPath()
  pen.moveTo(...first)
  // A tap leaves a dot, which a line without length would not.
  pen.lineTo(first[0] + 0.01, first[1])
  for (const point of others) pen.lineTo(...point)
  pen.stroke()
}
