import { useEffectEvent, useLayoutEffect, useRef } from 'react'

/** Draws in layout pixels on a surface of that size. */
export type Paint = (context: CanvasRenderingContext2D, width: number, height: number) => void

export type Surface = {
  /** Paints anew. Answers whether there is anything to paint on. */
  draw: () => boolean
  close: () => void
}

/** A canvas that is as sharp as the screen, up to `maxDensity`, and paints itself anew when its size changes. */
export function openCanvas(canvas: HTMLCanvasElement, paint: Paint, maxDensity = Number.POSITIVE_INFINITY): Surface {
  const context = canvas.getContext('2d')
  const draw = () => {
    if (!context) return false
    const { clientWidth: width, clientHeight: height } = canvas
    const density = Math.min(devicePixelRatio || 1, maxDensity)
    const [across, down] = [Math.round(width * density), Math.round(height * density)]
    if (canvas.width !== across) canvas.width = across
    if (canvas.height !== down) canvas.height = down
    context.setTransform(density, 0, 0, density, 0, 0)
    context.clearRect(0, 0, width, height)
    if (width > 0 && height > 0) paint(context, width, height)
    return true
  }
  const size = new ResizeObserver(draw)
  size.observe(canvas)
  return { draw, close: () => size.disconnect() }
}

/** The same for a component: `ref` goes to its canvas, `draw` shows what has changed. */
export function useCanvas(paint: Paint) {
  const ref = useRef<HTMLCanvasElement>(null)
  const surface = useRef<Surface>(undefined)
  const onPaint = useEffectEvent(paint)
  useLayoutEffect(() => {
    const opened = openCanvas(ref.current!, (...place) => onPaint(...place))
    surface.current = opened
    return opened.close
  }, [])
  return { ref, draw: () => surface.current?.draw() ?? false }
}
