/** Animates a move. The tiles are already in their new cells: they are pushed in the move's direction, and back. */

import { prefersReducedMotion } from '@/ui/reducedMotion'
import type { Game2048Move } from './game2048Controller'
import { DIRECTION_STEPS } from './game2048Rules'

/** How far a tile is pushed at most, in pixels, by the size of the board. */
const MAX_PUSH_PX: Readonly<Record<number, number>> = { 4: 12, 5: 10, 6: 8 }
/** How far a tile is pushed for each cell that it has moved, as a share of the maximum. */
const PUSH_PER_CELL = 0.4
/** How far the board is pushed by the weakest move, and how much further by the strongest. */
const MIN_SHAKE_PX = 2
const EXTRA_SHAKE_PX = 2.5

/** How much a tile grows and shrinks after it has moved, and after it has merged with another. Durations in ms. */
const MOVE_PULSE = { scale: 1.01, duration: 160 }
const MERGE_PULSE = { scale: 1.08, duration: 200 }
/** Nearly a spring of stiffness 260, damping 28 and mass 0.8. */
const SPRING = { duration: 400, easing: 'cubic-bezier(0.3, 0.4, 0.15, 0.95)' }

// Both animate `transform`, as Chromium 92 has no `translate` and `scale`.
const push = (element: Element, x: number, y: number, timing: KeyframeAnimationOptions) =>
  element.animate({ transform: [`translate(${x}px, ${y}px)`, 'none'] }, timing)

const pulse = (element: Element, scale: number, timing: KeyframeAnimationOptions) =>
  element.animate({ transform: ['none', `scale(${scale})`, 'none'] }, { easing: 'ease-in-out', ...timing })

/** For a tile that is also pushed. */
const pulseTile = (tile: Element, { scale, duration }: typeof MOVE_PULSE) =>
  pulse(tile, scale, { duration, composite: 'add' })

export function animate2048Move(board: HTMLElement, size: number, move: Game2048Move) {
  if (prefersReducedMotion()) return
  const [stepX, stepY] = DIRECTION_STEPS[move.direction]
  const shake = MIN_SHAKE_PX + EXTRA_SHAKE_PX * move.impact
  push(board, stepX * shake, stepY * shake, { duration: 140, easing: 'ease-out' })
  const findTile = (cell: string) => board.querySelector(`[data-cell="${cell}"]`)
  const maxPush = MAX_PUSH_PX[size]!
  const getPush = (cells: number) => Math.sign(cells) * Math.min(maxPush, PUSH_PER_CELL * maxPush * Math.abs(cells))
  for (const [cell, { dx, dy }] of Object.entries(move.movedCells)) {
    const tile = findTile(cell)
    if (!tile) continue
    push(tile, getPush(dx), getPush(dy), SPRING)
    if (!move.mergedCells[cell]) pulseTile(tile, MOVE_PULSE)
  }
  for (const cell of Object.keys(move.mergedCells)) {
    const tile = findTile(cell)
    if (tile) pulseTile(tile, MERGE_PULSE)
  }
}

export function animateScore(score: Element) {
  if (!prefersReducedMotion()) pulse(score, 1.2, { duration: 240 })
}
