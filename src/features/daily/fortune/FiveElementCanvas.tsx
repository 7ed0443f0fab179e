import { useEffect, useRef } from 'react'
import { openCanvas, type Paint } from '@/ui/hooks/useCanvas'
import { prefersReducedMotion } from '@/ui/reducedMotion'
import { ELEMENT_COLORS, getPillarElements } from '@/utils/calendar/elements'
import { createParticles, type FiveElementParticle, listPillarElements, moveParticle } from './particles'

/** Distance that the glow of a particle extends beyond it, in pixels. */
const GLOW_WIDTH = 8
/** Limits the resolution of the canvas, in device pixels per CSS pixel. */
const MAX_DENSITY = 2

type FiveElementCanvasProps = { pillars: readonly string[]; className?: string }

/** The pillars of year, month and day over particles in the colours of their elements. */
export function FiveElementCanvas({ pillars, className = '' }: FiveElementCanvasProps) {
  const canvas = useRef<HTMLCanvasElement>(null)
  // A text, as `pillars` is a new array in each render, which would restart the animation.
  const key = pillars.join('|')
  useEffect(() => (canvas.current ? animate(canvas.current, key.split('|')) : undefined), [key])
  return (
    <span className={`relative block ${className}`}>
      <canvas ref={canvas} className="absolute inset-x-0 -top-4 h-full w-full" aria-hidden />
      <span className="relative flex flex-wrap items-end justify-between gap-y-3 pt-3">
        {pillars.map((pillar, index) => (
          <PillarText
            key={pillar + String(index)}
            pillar={pillar}
            className={PILLAR_STYLES[index] ?? PILLAR_STYLES[0]!}
            isLast={index === pillars.length - 1}
          />
        ))}
      </span>
    </span>
  )
}

/** For year, month and day. */
const PILLAR_STYLES = ['text-year text-soft', 'text-month text-soft', 'text-day text-gold']

function PillarText({ pillar, className, isLast }: { pillar: string; className: string; isLast: boolean }) {
  const { stemElement, branchElement } = getPillarElements(pillar)
  return (
    <>
      <span className="flex flex-col items-center">
        <span className={`whitespace-nowrap font-display font-medium leading-none ${className}`}>{pillar}</span>
        <span className="mt-3 flex w-full justify-around gap-1.5 text-micro text-soft">
          {[stemElement, branchElement].map((element, index) => (
            <span key={index} className="flex items-center justify-center gap-1">
              <i className="size-1.5 rounded-full" style={{ background: element && ELEMENT_COLORS[element] }} />
              {element}
            </span>
          ))}
        </span>
      </span>
      {!isLast && <i className="mb-7 h-8 w-px bg-line-strong" />}
    </>
  )
}

/** Animates the particles while they are in view, until the returned function is called. Static with reduced motion. */
function animate(canvas: HTMLCanvasElement, pillars: string[]) {
  const particles = createParticles(listPillarElements(pillars))
  const colors = [...new Set(particles.map(({ color }) => color))]
  const glows = new Map(colors.map((color) => [color, drawGlow(color)]))
  const paint: Paint = (context, width, height) => {
    for (const particle of particles) {
      moveParticle(particle, width, height)
      drawParticle(context, particle, glows.get(particle.color)!)
    }
  }
  const { draw, close } = openCanvas(canvas, paint, MAX_DENSITY)
  let frame = 0
  const run = () => {
    draw()
    frame = requestAnimationFrame(run)
  }
  const observer = new IntersectionObserver((changes) => {
    cancelAnimationFrame(frame)
    if (changes.at(-1)?.isIntersecting) frame = requestAnimationFrame(run)
  })
  if (!prefersReducedMotion()) observer.observe(canvas)
  return () => {
    cancelAnimationFrame(frame)
    observer.disconnect()
    close()
  }
}

function drawParticle(context: CanvasRenderingContext2D, particle: FiveElementParticle, glow: HTMLCanvasElement) {
  const { x, y, size, life, maxLife, opacity } = particle
  const radius = size + GLOW_WIDTH
  context.globalAlpha = (life / maxLife) * opacity
  context.drawImage(glow, x - radius, y - radius, radius * 2, radius * 2)
  context.fillStyle = particle.color
  context.beginPath()
  context.arc(x, y, size, 0, 2 * Math.PI)
  context.fill()
}

/** Renders a colour's glow once: a blurred shadow for each particle and frame is too slow on cheap phones. */
function drawGlow(color: string): HTMLCanvasElement {
  const size = 32
  const centre = size / 2
  const glow = document.createElement('canvas')
  glow.width = size
  glow.height = size
  const context = glow.getContext('2d')!
  const gradient = context.createRadialGradient(centre, centre, 0, centre, centre, centre)
  gradient.addColorStop(0, `${color}99`)
  gradient.addColorStop(0.4, `${color}22`)
  gradient.addColorStop(1, `${color}00`)
  context.fillStyle = gradient
  context.fillRect(0, 0, size, size)
  return glow
}
