/** The particles behind the day's pillars. Each circles, drifts to the vertical centre line, and starts again. */

import { BRANCH_ELEMENTS, ELEMENT_COLORS, type FiveElement, STEM_ELEMENTS } from '@/utils/calendar/elements'

export type FiveElementParticle = {
  x: number
  y: number
  color: string
  size: number
  angle: number
  opacity: number
  /** Duration of each cycle, in frames. */
  maxLife: number
  /** Frames left in this cycle. */
  life: number
}

const PARTICLE_COUNT = 40
const FULL_TURN = 2 * Math.PI
/** In radians. */
const TURN_PER_FRAME = 0.015
/** Of the orbits, as shares of the canvas's width and height. */
const HORIZONTAL_RADIUS = 0.4
const VERTICAL_RADIUS = 0.35

/** The elements of each pillar's stem and branch. */
export const listPillarElements = (pillars: readonly string[]): FiveElement[] =>
  pillars.flatMap(([stem = '', branch = '']) =>
    [STEM_ELEMENTS[stem], BRANCH_ELEMENTS[branch]].filter((element) => element !== undefined),
  )

export function createParticles(elements: readonly FiveElement[]): FiveElementParticle[] {
  return Array.from({ length: PARTICLE_COUNT }, (_, index) => {
    // Without pillars, all are earth.
    const element = elements[index % elements.length] ?? '土'
    const maxLife = 50 + Math.random() * 100
    return {
      x: 0,
      y: 0,
      color: ELEMENT_COLORS[element],
      size: 0.5 + Math.random() * 2,
      angle: Math.random() * FULL_TURN,
      opacity: 0.3 + Math.random() * 0.5,
      maxLife,
      life: maxLife,
    }
  })
}

/** Moves a particle by one frame. */
export function moveParticle(particle: FiveElementParticle, width: number, height: number) {
  particle.angle += TURN_PER_FRAME
  particle.x = width / 2 + Math.cos(particle.angle) * HORIZONTAL_RADIUS * width * (particle.life / particle.maxLife)
  particle.y = height / 2 + Math.sin(particle.angle) * VERTICAL_RADIUS * height
  particle.life -= 1
  if (particle.life >= 0) return
  particle.life = particle.maxLife
  particle.angle = Math.random() * FULL_TURN
}
