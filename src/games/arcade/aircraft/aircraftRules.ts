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
/** `vx` and `vy` are speeds in pixels per second, also of enemies and drops. */
export type AircraftBullet = Box & { vx: number; vy: number; owner: 'player' | 'enemy' }
/** `shootCd`: the cooldown until the next volley. */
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
  /** Cooldowns: the time until the next enemy, and until the user's next shot. */
  enemySpawnCd: number
  playerShootCd: number
}

export type Direction = 'up' | 'down' | 'left' | 'right'
/** Everything that a step of the battle depends on, except its own state. */
type Surroundings = {
  difficulty: AircraftDifficulty
  field: Field
  heldDirections: ReadonlySet<Direction>
  random: () => number
  onScore: (score: number) => void
}

const PLAYER = { w: 36, h: 40 }
const PLAYER_SPEED = 260
/** The distance of a new plane from the bottom of the field. */
const PLAYER_START_MARGIN = 18
const PLAYER_FIRST_SHOT_SEC = 0.06
const PLAYER_SHOT_SEC = 0.16
const INVINCIBLE_SEC = 1.2
const BLINKING_AFTER_HIT_SEC = 0.45
const BLINKING_AFTER_COLLISION_SEC = 0.5

const ENEMY = { w: 32, h: 34 }
/** The smallest distance of a new enemy from the sides of the field. */
const ENEMY_SIDE_MARGIN = 6

const BULLET_WIDTH = 4
const PLAYER_BULLET_LENGTH = 12
const ENEMY_BULLET_LENGTH = 10
const PLAYER_BULLET_SPEED = 420
/** How far the end of a new bullet is inside the plane that shoots it. */
const BULLET_OVERLAP = 2

/** The sideways speed by which the leftmost and the rightmost bullet of a volley move apart. */
const VOLLEY_FAN_SPEED: Range = [35, 80]
/** Random changes of each bullet's position and sideways speed, so that no two volleys look alike. */
const VOLLEY_JITTER = { x: [-6, 6], y: [-2, 6], vx: [-28, 28] } as const

const DROP = { w: 20, h: 20 }
const DROP_SPEED = 130
const DROP_CHANCE = 0.42

/** How far things leave the field before they are removed. */
const BULLET_EXIT_X = 24
const BULLET_EXIT_Y = 20
const DROP_EXIT = 30
const ENEMY_EXIT = 40

/** Points, before they are multiplied by `scoreMul`. */
const SHOT_POINTS = 10
const BOMB_POINTS = 12
const COIN_POINTS = 25

const ENEMY_HIT_FLASH_SEC = 0.2
const EXPLOSION_FLASH_SEC = 0.35
const PLAYER_FLASH_SEC = 0.45

export const createAircraftBattle = (
  { enemySpawnSec }: AircraftDifficulty,
  { width, height }: Field,
): AircraftBattleState => ({
  player: {
    x: Math.floor((width - PLAYER.w) / 2),
    y: Math.floor(height - PLAYER.h - PLAYER_START_MARGIN),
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
  playerShootCd: PLAYER_FIRST_SHOT_SEC,
})

/** Advances the battle by this time. Returns the result if that ends it. */
export function stepAircraftBattle(
  battle: AircraftBattleState,
  seconds: number,
  surroundings: Surroundings,
): 'completed' | 'defeated' | undefined {
  battle.elapsedSec += seconds
  steerPlane(battle.player, seconds, surroundings)
  shootWhenReady(battle, seconds)
  spawnEnemy(battle, seconds, surroundings)
  moveObjects(battle, seconds, surroundings.field)
  moveEnemies(battle, seconds, surroundings)
  updateList(battle.bullets, (bullet) =>
    bullet.owner === 'player'
      ? strikeEnemy(battle, bullet, surroundings)
      : strikePlane(battle, bullet, { blinkingSec: BLINKING_AFTER_HIT_SEC, flashType: 'hit' }),
  )
  updateList(battle.enemies, (enemy) =>
    strikePlane(battle, enemy, { blinkingSec: BLINKING_AFTER_COLLISION_SEC, flashType: 'explosion' }),
  )
  // Before the time is checked, so that losing the last life at the last moment is a defeat.
  if (battle.lives <= 0) return 'defeated'
  updateList(battle.drops, (drop) => pickUp(battle, drop, surroundings))
  return battle.elapsedSec >= surroundings.difficulty.durationSec ? 'completed' : undefined
}

/** Destroys all enemies and their bullets. Returns `false` if there is no bomb left. */
export function releaseBomb(battle: AircraftBattleState, { scoreMul }: AircraftDifficulty): boolean {
  if (battle.bombStock <= 0) return false
  const { enemies } = battle
  battle.bombStock -= 1
  battle.kills += enemies.length
  battle.score += Math.floor(BOMB_POINTS * enemies.length * scoreMul)
  for (const enemy of enemies) flash(battle, centreOf(enemy), EXPLOSION_FLASH_SEC, 'explosion')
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

/**
 * Updates each item, and removes it if `update` returns `true`. Iterates backwards, so that a removal doesn't shift the
 * items that are still to be updated.
 */
function updateList<T>(list: T[], update: (item: T) => boolean) {
  for (let index = list.length - 1; index >= 0; index--) if (update(list[index]!)) list.splice(index, 1)
}

function flash({ effects }: AircraftBattleState, { x, y }: Point, ttl: number, type: AircraftFlash['type']) {
  effects.push({ x, y, ttl, type })
}

function steerPlane(player: AircraftPlayer, seconds: number, { heldDirections, field }: Surroundings) {
  const getStep = (back: Direction, forth: Direction) =>
    (Number(heldDirections.has(forth)) - Number(heldDirections.has(back))) * PLAYER_SPEED * seconds
  placePlane(player, { x: player.x + getStep('left', 'right'), y: player.y + getStep('up', 'down') }, field)
  player.invincibleSec = Math.max(0, player.invincibleSec - seconds)
  player.flashSec = Math.max(0, player.flashSec - seconds)
}

function shootWhenReady(battle: AircraftBattleState, seconds: number) {
  battle.playerShootCd -= seconds
  if (battle.playerShootCd > 0) return
  battle.playerShootCd = PLAYER_SHOT_SEC
  const { x, y, w } = battle.player
  battle.bullets.push({
    x: x + w / 2 - BULLET_WIDTH / 2,
    y: y - (PLAYER_BULLET_LENGTH - BULLET_OVERLAP),
    w: BULLET_WIDTH,
    h: PLAYER_BULLET_LENGTH,
    vx: 0,
    vy: -PLAYER_BULLET_SPEED,
    owner: 'player',
  })
}

/** Unlike `drawBetween`, not only whole numbers. */
const randomBetween = (random: () => number, [low, high]: Range) => low + random() * (high - low)

function spawnEnemy(battle: AircraftBattleState, seconds: number, { difficulty, field, random }: Surroundings) {
  battle.enemySpawnCd -= seconds
  if (battle.enemySpawnCd > 0) return
  battle.enemySpawnCd = difficulty.enemySpawnSec
  battle.enemies.push({
    x: randomBetween(random, [ENEMY_SIDE_MARGIN, field.width - ENEMY.w - ENEMY_SIDE_MARGIN]),
    y: -ENEMY.h,
    ...ENEMY,
    hp: difficulty.enemyHp,
    vy: randomBetween(random, [difficulty.enemyMinSpeed, difficulty.enemyMaxSpeed]),
    shootCd: randomBetween(random, difficulty.enemyShootSec),
  })
}

function moveObjects({ bullets, drops, effects }: AircraftBattleState, seconds: number, { width, height }: Field) {
  updateList(bullets, (bullet) => {
    bullet.x += bullet.vx * seconds
    bullet.y += bullet.vy * seconds
    return (
      bullet.y <= -BULLET_EXIT_Y ||
      bullet.y >= height + BULLET_EXIT_Y ||
      bullet.x <= -BULLET_EXIT_X ||
      bullet.x >= width + BULLET_EXIT_X
    )
  })
  updateList(drops, (drop) => {
    drop.y += drop.vy * seconds
    return drop.y >= height + DROP_EXIT
  })
  updateList(effects, (effect) => {
    effect.ttl -= seconds
    return effect.ttl <= 0
  })
}

function moveEnemies(battle: AircraftBattleState, seconds: number, { difficulty, field, random }: Surroundings) {
  updateList(battle.enemies, (enemy) => {
    enemy.y += enemy.vy * seconds
    enemy.shootCd -= seconds
    if (enemy.shootCd <= 0) {
      enemy.shootCd = randomBetween(random, difficulty.enemyShootSec)
      battle.bullets.push(...fireVolley(enemy, difficulty, random))
    }
    return enemy.y > field.height + ENEMY_EXIT
  })
}

function fireVolley(enemy: AircraftEnemy, difficulty: AircraftDifficulty, random: () => number): AircraftBullet[] {
  const count = drawBetween(random, ...difficulty.enemyBurst)
  const centreX = enemy.x + enemy.w / 2 - BULLET_WIDTH / 2
  return Array.from({ length: count }, (_, index) => {
    // From -0.5 for the leftmost bullet to 0.5 for the rightmost.
    const spread = count === 1 ? 0 : index / (count - 1) - 0.5
    return {
      x: centreX + spread * difficulty.enemySpreadPx + randomBetween(random, VOLLEY_JITTER.x),
      y: enemy.y + enemy.h - BULLET_OVERLAP + randomBetween(random, VOLLEY_JITTER.y),
      w: BULLET_WIDTH,
      h: ENEMY_BULLET_LENGTH,
      vx: spread * randomBetween(random, VOLLEY_FAN_SPEED) + randomBetween(random, VOLLEY_JITTER.vx),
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
  // An enemy's bullet may have taken the last life earlier in this step.
  if (battle.lives <= 0) return false
  const enemy = battle.enemies.findLast((each) => rectsOverlap(bullet, each))
  if (!enemy) return false
  enemy.hp -= 1
  flash(battle, bullet, ENEMY_HIT_FLASH_SEC, 'hit')
  if (enemy.hp > 0) return true
  battle.enemies.splice(battle.enemies.indexOf(enemy), 1)
  battle.kills += 1
  battle.score += Math.floor(SHOT_POINTS * difficulty.scoreMul)
  const centre = centreOf(enemy)
  flash(battle, centre, EXPLOSION_FLASH_SEC, 'explosion')
  if (random() < DROP_CHANCE) {
    const kind = chooseDrop(random())
    battle.drops.push({ x: centre.x - DROP.w / 2, y: centre.y - DROP.h / 2, ...DROP, vy: DROP_SPEED, kind })
  }
  onScore(battle.score)
  return true
}

function chooseDrop(roll: number): AircraftDrop['kind'] {
  if (roll < 0.58) return 'coin'
  return roll < 0.84 ? 'bomb' : 'fuel'
}

/** Returns whether `thing` has hit the plane and must be removed. */
function strikePlane(
  battle: AircraftBattleState,
  thing: Box,
  { blinkingSec, flashType }: { blinkingSec: number; flashType: AircraftFlash['type'] },
): boolean {
  const { player } = battle
  if (battle.lives <= 0 || player.invincibleSec > 0 || !rectsOverlap(thing, player)) return false
  battle.lives -= 1
  player.invincibleSec = INVINCIBLE_SEC
  player.flashSec = blinkingSec
  flash(battle, centreOf(player), PLAYER_FLASH_SEC, flashType)
  return true
}

function pickUp(battle: AircraftBattleState, drop: AircraftDrop, { difficulty, onScore }: Surroundings): boolean {
  if (!rectsOverlap(drop, battle.player)) return false
  if (drop.kind === 'bomb') battle.bombStock += 1
  if (drop.kind === 'fuel') battle.lives = Math.min(AIRCRAFT_MAX_LIVES, battle.lives + 1)
  if (drop.kind === 'coin') {
    battle.coins += 1
    battle.score += Math.floor(COIN_POINTS * difficulty.scoreMul)
    onScore(battle.score)
  }
  return true
}
