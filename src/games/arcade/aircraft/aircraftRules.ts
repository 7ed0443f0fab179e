/** The rules of the aircraft battle. Positions are in pixels from the field's upper left corner, times in seconds. */

import { clamp } from '@/utils/numbers'
import { drawBetween } from '@/utils/random'

export const AIRCRAFT_MAX_WIDTH = 420
export const AIRCRAFT_MAX_HEIGHT = 700
const MIN_WIDTH = 280
const MIN_HEIGHT = 460

export const AIRCRAFT_MAX_LIVES = 5

type Range = readonly [low: number, high: number]

export type AircraftDifficulty = {
  label: string
  durationSec: number
  /** `enemySpawnSec`: time between two enemies. `enemyShootSec`: time between two volleys of an enemy. */
  enemySpawnSec: number
  enemyShootSec: Range
  enemyMinSpeed: number
  enemyMaxSpeed: number
  enemyHp: number
  enemyBulletSpeed: Range
  /** `enemyBurst`: bullets in a volley. `enemySpreadPx`: the width over which they are spread. */
  enemyBurst: Range
  enemySpreadPx: number
  scoreMul: number
}

export const AIRCRAFT_DIFFICULTIES = {
  easy: {
    label: '简单',
    durationSec: 60,
    enemySpawnSec: 0.9,
    enemyShootSec: [0.9, 1.5],
    enemyMinSpeed: 120,
    enemyMaxSpeed: 170,
    enemyHp: 1,
    enemyBulletSpeed: [280, 350],
    enemyBurst: [1, 2],
    enemySpreadPx: 16,
    scoreMul: 1,
  },
  normal: {
    label: '普通',
    durationSec: 90,
    enemySpawnSec: 0.72,
    enemyShootSec: [0.55, 1.05],
    enemyMinSpeed: 150,
    enemyMaxSpeed: 210,
    enemyHp: 2,
    enemyBulletSpeed: [340, 430],
    enemyBurst: [2, 3],
    enemySpreadPx: 30,
    scoreMul: 1.2,
  },
  hard: {
    label: '困难',
    durationSec: 120,
    enemySpawnSec: 0.56,
    enemyShootSec: [0.32, 0.75],
    enemyMinSpeed: 180,
    enemyMaxSpeed: 250,
    enemyHp: 3,
    enemyBulletSpeed: [420, 560],
    enemyBurst: [3, 5],
    enemySpreadPx: 48,
    scoreMul: 1.5,
  },
} as const satisfies Record<string, AircraftDifficulty>
export type AircraftDifficultyId = keyof typeof AIRCRAFT_DIFFICULTIES

export type Field = { width: number; height: number }

/** The field for the available space. If that is too small for the smallest field, `scale` is less than 1. */
export function fitField(width: number, height: number): { field: Field; scale: number } {
  const scale = Math.min(1, width / MIN_WIDTH, height / MIN_HEIGHT)
  const field = {
    width: clamp(Math.floor(width / scale), MIN_WIDTH, AIRCRAFT_MAX_WIDTH),
    height: clamp(Math.floor(height / scale), MIN_HEIGHT, AIRCRAFT_MAX_HEIGHT),
  }
  return { field, scale }
}

type Point = { x: number; y: number }
type Box = Point & { w: number; h: number }

export type AircraftPlayer = Box & {
  /** The remaining time in which nothing can hit the plane. */
  invincibleSec: number
  /** The remaining time in which the plane blinks. */
  flashSec: number
}
export type AircraftBullet = Box & { vx: number; vy: number; owner: 'player' | 'enemy' }
export type AircraftEnemy = Box & { hp: number; vy: number; shootCd: number }
export type AircraftDrop = Box & { vy: number; kind: 'coin' | 'bomb' | 'fuel' }
/** A flash, centred at its point, that disappears after `ttl`. */
export type AircraftFlash = Point & { ttl: number; type: 'hit' | 'explosion' }

export type AircraftBattleState = {
  player: AircraftPlayer
  bullets: AircraftBullet[]
  enemies: AircraftEnemy[]
  drops: AircraftDrop[]
  effects: AircraftFlash[]
  score: number
  kills: number
  coins: number
  lives: number
  bombStock: number
  elapsedSec: number
  enemySpawnCd: number
  playerShootCd: number
}

export type Direction = 'up' | 'down' | 'left' | 'right'
/** Everything that a step of the battle depends on, except its own state. */
type Surroundings = {
  difficulty: AircraftDifficulty
  field: Field
  held: ReadonlySet<Direction>
  random: () => number
  onScore: (score: number) => void
}

const PLAYER = { w: 36, h: 40 }
const PLAYER_SPEED = 260
const ENEMY = { w: 32, h: 34 }
const DROP = { w: 20, h: 20 }

export const createAircraftBattle = (
  { enemySpawnSec }: AircraftDifficulty,
  { width, height }: Field,
): AircraftBattleState => ({
  player: {
    x: Math.floor((width - PLAYER.w) / 2),
    y: Math.floor(height - PLAYER.h - 18),
    ...PLAYER,
    invincibleSec: 0,
    flashSec: 0,
  },
  bullets: [],
  enemies: [],
  drops: [],
  effects: [],
  score: 0,
  kills: 0,
  coins: 0,
  lives: 3,
  bombStock: 1,
  elapsedSec: 0,
  enemySpawnCd: enemySpawnSec,
  playerShootCd: 0.06,
})

/** Advances the battle by this time. Returns the result if that ends it. */
export function stepAircraftBattle(
  battle: AircraftBattleState,
  seconds: number,
  surroundings: Surroundings,
): 'completed' | 'defeated' | undefined {
  battle.elapsedSec += seconds
  steerPlane(battle.player, seconds, surroundings)
  fire(battle, seconds)
  sendEnemy(battle, seconds, surroundings)
  moveObjects(battle, seconds, surroundings.field)
  moveEnemies(battle, seconds, surroundings)
  removeWhere(battle.bullets, (bullet) =>
    bullet.owner === 'player'
      ? strikeEnemy(battle, bullet, surroundings)
      : strikePlane(battle, bullet, { flashSec: 0.45, type: 'hit' }),
  )
  removeWhere(battle.enemies, (enemy) => strikePlane(battle, enemy, { flashSec: 0.5, type: 'explosion' }))
  if (battle.lives <= 0) return 'defeated'
  removeWhere(battle.drops, (drop) => pickUp(battle, drop, surroundings))
  return battle.elapsedSec >= surroundings.difficulty.durationSec ? 'completed' : undefined
}

/** Destroys all enemies and their bullets. Returns `false` if there is no bomb left. */
export function releaseBomb(battle: AircraftBattleState, { scoreMul }: AircraftDifficulty): boolean {
  if (battle.bombStock <= 0) return false
  const { enemies } = battle
  battle.bombStock -= 1
  battle.kills += enemies.length
  battle.score += Math.floor(12 * enemies.length * scoreMul)
  for (const enemy of enemies) flash(battle, centreOf(enemy), 0.35, 'explosion')
  battle.enemies = []
  battle.bullets = battle.bullets.filter(({ owner }) => owner === 'player')
  return true
}

export function placePlane(player: AircraftPlayer, { x, y }: Point, { width, height }: Field) {
  player.x = clamp(x, 0, width - player.w)
  player.y = clamp(y, 0, height - player.h)
}

export const centreOf = ({ x, y, w, h }: Box): Point => ({ x: x + w / 2, y: y + h / 2 })

const rectsOverlap = (a: Box, b: Box) => a.x < b.x + b.w && a.x + a.w > b.x && a.y < b.y + b.h && a.y + a.h > b.y

/** Iterates backwards, so that a removal doesn't shift the items that are still to be checked. */
function removeWhere<T>(list: T[], isOver: (item: T) => boolean) {
  for (let index = list.length - 1; index >= 0; index--) if (isOver(list[index]!)) list.splice(index, 1)
}

function flash({ effects }: AircraftBattleState, { x, y }: Point, ttl: number, type: AircraftFlash['type']) {
  effects.push({ x, y, ttl, type })
}

function steerPlane(player: AircraftPlayer, seconds: number, { held, field }: Surroundings) {
  const way = (back: Direction, forth: Direction) =>
    (Number(held.has(forth)) - Number(held.has(back))) * PLAYER_SPEED * seconds
  placePlane(player, { x: player.x + way('left', 'right'), y: player.y + way('up', 'down') }, field)
  player.invincibleSec = Math.max(0, player.invincibleSec - seconds)
  player.flashSec = Math.max(0, player.flashSec - seconds)
}

function fire(battle: AircraftBattleState, seconds: number) {
  battle.playerShootCd -= seconds
  if (battle.playerShootCd > 0) return
  battle.playerShootCd = 0.16
  const { x, y, w } = battle.player
  battle.bullets.push({ x: x + w / 2 - 2, y: y - 10, w: 4, h: 12, vx: 0, vy: -420, owner: 'player' })
}

const randomBetween = (random: () => number, [low, high]: Range) => low + random() * (high - low)

function sendEnemy(battle: AircraftBattleState, seconds: number, { difficulty, field, random }: Surroundings) {
  battle.enemySpawnCd -= seconds
  if (battle.enemySpawnCd > 0) return
  battle.enemySpawnCd = difficulty.enemySpawnSec
  battle.enemies.push({
    x: randomBetween(random, [6, field.width - ENEMY.w - 6]),
    y: -ENEMY.h,
    ...ENEMY,
    hp: difficulty.enemyHp,
    vy: randomBetween(random, [difficulty.enemyMinSpeed, difficulty.enemyMaxSpeed]),
    shootCd: randomBetween(random, difficulty.enemyShootSec),
  })
}

function moveObjects({ bullets, drops, effects }: AircraftBattleState, seconds: number, { width, height }: Field) {
  removeWhere(bullets, (bullet) => {
    bullet.x += bullet.vx * seconds
    bullet.y += bullet.vy * seconds
    return bullet.y <= -20 || bullet.y >= height + 20 || bullet.x <= -24 || bullet.x >= width + 24
  })
  removeWhere(drops, (drop) => {
    drop.y += drop.vy * seconds
    return drop.y >= height + 30
  })
  removeWhere(effects, (effect) => {
    effect.ttl -= seconds
    return effect.ttl <= 0
  })
}

function moveEnemies(battle: AircraftBattleState, seconds: number, { difficulty, field, random }: Surroundings) {
  removeWhere(battle.enemies, (enemy) => {
    enemy.y += enemy.vy * seconds
    enemy.shootCd -= seconds
    if (enemy.shootCd <= 0) {
      enemy.shootCd = randomBetween(random, difficulty.enemyShootSec)
      battle.bullets.push(...fireVolley(enemy, difficulty, random))
    }
    return enemy.y > field.height + 40
  })
}

function fireVolley(enemy: AircraftEnemy, difficulty: AircraftDifficulty, random: () => number): AircraftBullet[] {
  const count = drawBetween(random, ...difficulty.enemyBurst)
  return Array.from({ length: count }, (_, index) => {
    const spread = count === 1 ? 0 : index / (count - 1) - 0.5
    return {
      x: enemy.x + enemy.w / 2 - 2 + spread * difficulty.enemySpreadPx + randomBetween(random, [-6, 6]),
      y: enemy.y + enemy.h - 2 + randomBetween(random, [-2, 6]),
      w: 4,
      h: 10,
      vx: spread * randomBetween(random, [35, 80]) + randomBetween(random, [-28, 28]),
      vy: randomBetween(random, difficulty.enemyBulletSpeed),
      owner: 'enemy',
    }
  })
}

/** Returns whether the bullet has hit an enemy and must be removed. */
function strikeEnemy(
  battle: AircraftBattleState,
  bullet: AircraftBullet,
  { difficulty, random, onScore }: Surroundings,
): boolean {
  const enemy = battle.lives > 0 && battle.enemies.findLast((each) => rectsOverlap(bullet, each))
  if (!enemy) return false
  enemy.hp -= 1
  flash(battle, bullet, 0.2, 'hit')
  if (enemy.hp > 0) return true
  battle.enemies.splice(battle.enemies.indexOf(enemy), 1)
  battle.kills += 1
  battle.score += Math.floor(10 * difficulty.scoreMul)
  const centre = centreOf(enemy)
  flash(battle, centre, 0.35, 'explosion')
  if (random() < 0.42) {
    const kind = chooseDrop(random())
    battle.drops.push({ x: centre.x - DROP.w / 2, y: centre.y - DROP.h / 2, ...DROP, vy: 130, kind })
  }
  onScore(battle.score)
  return true
}

function chooseDrop(chance: number): AircraftDrop['kind'] {
  if (chance < 0.58) return 'coin'
  return chance < 0.84 ? 'bomb' : 'fuel'
}

/** Returns whether `thing` has hit the plane and must be removed. */
function strikePlane(
  battle: AircraftBattleState,
  thing: Box,
  { flashSec, type }: Pick<AircraftPlayer, 'flashSec'> & Pick<AircraftFlash, 'type'>,
): boolean {
  const { player } = battle
  if (battle.lives <= 0 || player.invincibleSec > 0 || !rectsOverlap(thing, player)) return false
  battle.lives -= 1
  player.invincibleSec = 1.2
  player.flashSec = flashSec
  flash(battle, centreOf(player), 0.45, type)
  return true
}

function pickUp(battle: AircraftBattleState, drop: AircraftDrop, { difficulty, onScore }: Surroundings): boolean {
  if (!rectsOverlap(drop, battle.player)) return false
  if (drop.kind === 'bomb') battle.bombStock += 1
  if (drop.kind === 'fuel') battle.lives = Math.min(AIRCRAFT_MAX_LIVES, battle.lives + 1)
  if (drop.kind === 'coin') {
    battle.coins += 1
    battle.score += Math.floor(25 * difficulty.scoreMul)
    onScore(battle.score)
  }
  return true
}
