import { useEffectEvent, useLayoutEffect, useRef } from 'react'

/** Draws on a canvas of this size, in CSS pixels. */
export type Paint = (context: CanvasRenderingContext2D, width: number, height: number) => void

export type Surface = {
  /** Repaints. Returns `false` if the canvas has no 2D context. */
  draw: () => boolean
  close: () => void
}

/** Gives a canvas the resolution of the screen, up to `maxDensity`, and repaints it whenever its size changes. */
export function openCanvas(canvas: HTMLCanvasElement, paint: Paint, maxDensity = Number.POSITIVE_INFINITY): Surface {
  const context = canvas.getContext('2d')
  const draw = () => {
    if (!context) return false
    const { clientWidth: width, clientHeight: height } = canvas
    const density = Math.min(devicePixelRatio || 1, maxDensity)
    const [pixelWidth, pixelHeight] = [Math.round(width * density), Math.round(height * density)]
    if (canvas.width !== pixelWidth) canvas.width = pixelWidth
    if (canvas.height !== pixelHeight) canvas.height = pixelHeight
    context.setTransform(density, 0, 0, density, 0, 0)
    context.clearRect(0, 0, width, height)
    if (width > 0 && height > 0) paint(context, width, height)
    return true
  }
  const observer = new ResizeObserver(draw)
  observer.observe(canvas)
  return { draw, close: () => observer.disconnect() }
}

/** `openCanvas` as a hook: pass `ref` to the canvas, and call `draw` to repaint it. */
export function useCanvas(paint: Paint) {
  const ref = useRef<HTMLCanvasElement>(null)
  const surface = useRef<Surface>(undefined)
  const onPaint = useEffectEvent(paint)
  useLayoutEffect(() => {
    const opened = openCanvas(ref.current!, (...parameters) => onPaint(...parameters))
    surface.current = opened
    return opened.close
  }, [])
  return { ref, draw: () => surface.current?.draw() ?? false }
}
