import { clamp } from '@/utils/numbers'
import type { AircraftBattleState, AircraftDrop, Field } from './aircraftRules'

const GRID = { step: 30, colour: 'rgba(255, 255, 255, 0.03)' }
const BULLET_COLOURS = { player: '#22d3ee', enemy: '#fb7185' }
const FLASH_COLOURS = { hit: '#ffffff', explosion: '#fb923c' }
const PLAYER_PLANE = '✈\uFE0F'
const ENEMY_PLANE = '🛩\uFE0F'
/** The plane's opacity changes this many times a second after a hit. */
const BLINKS_PER_SEC = 10
const BLINK_OPACITY = 0.3
/** The radius at which every flash disappears, in pixels, and how much it grows in a second until then. */
const FLASH_END_RADIUS = 30.4
const FLASH_GROWTH = 32
/** How much of its opacity a flash loses in a second. */
const FLASH_FADING = 2.2
const DROPS: Readonly<Record<AircraftDrop['kind'], { sign: string; colour: string }>> = {
  coin: { sign: '￥', colour: '#facc15' },
  bomb: { sign: '💣', colour: '#fb7185' },
  fuel: { sign: '⛽', colour: '#4ade80' },
}

/** Draws the battle in the coordinates of the field; the caller scales the context. */
export function drawAircraftBattle(
  context: CanvasRenderingContext2D,
  { width, height }: Field,
  { player, bullets, enemies, drops, effects }: Readonly<AircraftBattleState>,
) {
  drawGrid(context, width, height)
  for (const { x, y, w, h, owner } of bullets) {
    context.fillStyle = BULLET_COLOURS[owner]
    context.beginPath()
    context.roundRect(x, y, w, h, w / 2)
    context.fill()
  }
  for (const { x, y, w, h } of enemies) drawSign(context, ENEMY_PLANE, x + w / 2, y + h / 2, w)
  for (const { x, y, w, kind } of drops) {
    const { sign, colour } = DROPS[kind]
    fillDisc(context, x + w / 2, y + w / 2, w / 2, colour)
    drawSign(context, sign, x + w / 2, y + w / 2, 0.6 * w)
  }
  const isFaint = player.flashSec > 0 && Math.floor(player.flashSec * BLINKS_PER_SEC) % 2 === 0
  context.globalAlpha = isFaint ? BLINK_OPACITY : 1
  drawSign(context, PLAYER_PLANE, player.x + player.w / 2, player.y + player.h / 2, 0.8 * player.w)
  for (const { x, y, ttl, type } of effects) {
    context.globalAlpha = clamp(FLASH_FADING * ttl, 0, 1)
    fillDisc(context, x, y, FLASH_END_RADIUS - FLASH_GROWTH * ttl, FLASH_COLOURS[type])
  }
  context.globalAlpha = 1
}

function drawGrid(context: CanvasRenderingContext2D, width: number, height: number) {
  context.beginPath()
  for (let x = GRID.step; x < width; x += GRID.step) {
    context.moveTo(x, 0)
    context.lineTo(x, height)
  }
  for (let y = GRID.step; y < height; y += GRID.step) {
    context.moveTo(0, y)
    context.lineTo(width, y)
  }
  context.lineWidth = 1
  context.strokeStyle = GRID.colour
  context.stroke()
}

function fillDisc(context: CanvasRenderingContext2D, x: number, y: number, radius: number, colour: string) {
  context.fillStyle = colour
  context.beginPath()
  context.arc(x, y, radius, 0, 2 * Math.PI)
  context.fill()
}

/**
 * Caches each emoji as an image: drawing it as text in every frame is too slow on some phones. Each one always has the
 * same size.
 */
const signImages = new Map<string, HTMLCanvasElement>()
/** Pixels of an image per pixel on the screen, so that it stays sharp. */
const SIGN_DENSITY = 3
/** Leaves room for emoji that exceed their font size, and for the rotated plane. */
const SIGN_ROOM = 1.8

function drawSign(context: CanvasRenderingContext2D, sign: string, x: number, y: number, size: number) {
  const side = size * SIGN_ROOM
  const image = signImages.get(sign) ?? paintAndCacheSign(sign, size)
  context.drawImage(image, x - side / 2, y - side / 2, side, side)
}

function paintAndCacheSign(sign: string, size: number): HTMLCanvasElement {
  const image = document.createElement('canvas')
  image.width = image.height = Math.ceil(size * SIGN_ROOM * SIGN_DENSITY)
  const context = image.getContext('2d')!
  context.font = `${size * SIGN_DENSITY}px sans-serif`
  context.textAlign = 'center'
  context.textBaseline = 'middle'
  context.translate(image.width / 2, image.height / 2)
  // This emoji points to the upper right, but the plane must point up.
  if (sign === PLAYER_PLANE) context.rotate(-Math.PI / 4)
  context.fillText(sign, 0, 0)
  signImages.set(sign, image)
  return image
}
