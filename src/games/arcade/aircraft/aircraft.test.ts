import { beforeEach, describe, expect, onTestFinished, test } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { type BusEvent, gameEventBus } from '@/services/games/eventBus'
import { GameRecordsStore } from '@/services/games/gameRecords'
import { createAircraftController } from './aircraftController'
import {
  AIRCRAFT_DIFFICULTIES,
  type AircraftBattleState,
  type AircraftDifficultyId,
  createAircraftBattle,
  type Direction,
  fitField,
  releaseBomb,
  stepAircraftBattle,
} from './aircraftRules'

beforeEach(resetStoreForTests)

/** The size of a new controller's field, too. */
const FIELD = { width: 360, height: 620 }
/** A point inside the plane of a new battle, whose upper left corner is at (162, 562). */
const AT_PLANE = { x: 170, y: 570 }
const BULLET = { ...AT_PLANE, w: 4, h: 10, vx: 0, vy: 0, owner: 'enemy' as const }
/** Far from the plane, and not about to shoot. */
const ENEMY = { x: 20, y: 100, w: 32, h: 34, hp: 1, vy: 0, shootCd: 9 }
/** A bullet of the user that hits this enemy. */
const SHOT = { x: 30, y: 110, w: 4, h: 12, vx: 0, vy: 0, owner: 'player' as const }
const DROP = { ...AT_PLANE, w: 20, h: 20, vy: 0 }

type StepOptions = { difficulty?: AircraftDifficultyId; seconds?: number; held?: Direction[]; random?: () => number }

/** Changes a new battle, and advances it by one step. By default no time passes, and destroyed enemies drop nothing. */
function step(changes: Partial<AircraftBattleState>, options: StepOptions = {}) {
  const { difficulty = 'normal', seconds = 0, held = [], random = () => 0.9 } = options
  const row = AIRCRAFT_DIFFICULTIES[difficulty]
  const battle = { ...createAircraftBattle(row, FIELD), ...changes }
  const scores: number[] = []
  const surroundings = { difficulty: row, field: FIELD, heldDirections: new Set(held), random }
  const end = stepAircraftBattle(battle, seconds, { ...surroundings, onScore: (score) => scores.push(score) })
  return { battle, scores, end }
}

test.each([
  ['a bullet costs a life', { bullets: [BULLET] }, { lives: 2, bullets: [], score: 0 }],
  ['two bullets at once cost one life', { bullets: [BULLET, BULLET] }, { lives: 2, bullets: [BULLET] }],
  [
    'a collision with an enemy gives neither points nor a kill',
    { enemies: [{ ...ENEMY, ...AT_PLANE }] },
    { lives: 2, enemies: [], kills: 0, score: 0 },
  ],
  [
    'a shot removes one hit point',
    { enemies: [{ ...ENEMY, hp: 2 }], bullets: [SHOT] },
    { enemies: [{ hp: 1 }], kills: 0, bullets: [] },
  ],
  ['a coin gives points', { drops: [{ ...DROP, kind: 'coin' as const }] }, { coins: 1, score: 30, drops: [] }],
  ['a bomb is stored', { drops: [{ ...DROP, kind: 'bomb' as const }] }, { bombStock: 2 }],
  ['fuel never gives a sixth life', { lives: 5, drops: [{ ...DROP, kind: 'fuel' as const }] }, { lives: 5, drops: [] }],
])('%s', (_, before, after) => {
  expect(step(before).battle).toMatchObject(after)
})

// The first number decides whether there is a drop (below 0.42), and the second which one.
test.each([
  ['fuel', [0.41, 0.9], ['fuel']],
  ['a bomb', [0.41, 0.6], ['bomb']],
  ['a coin', [0.41, 0.1], ['coin']],
  ['nothing', [0.42], []],
])('a destroyed enemy scores, and drops %s if the random numbers are %j', (_, draws, kinds) => {
  const { battle, scores } = step({ enemies: [ENEMY], bullets: [SHOT] }, { random: () => draws.shift()! })
  expect(battle).toMatchObject({ kills: 1, score: 12, enemies: [] })
  expect(battle.drops.map((drop) => drop.kind)).toEqual(kinds)
  expect(scores).toEqual([12])
})

test('the battle is completed at the end of its time, but losing the last life at that moment is a defeat', () => {
  const lastMoment = { elapsedSec: AIRCRAFT_DIFFICULTIES.normal.durationSec - 0.01 }
  expect(step(lastMoment, { seconds: 0.02 }).end).toBe('completed')
  expect(step({ ...lastMoment, lives: 1, bullets: [BULLET] }, { seconds: 0.02 }).end).toBe('defeated')
})

// 13 pixels: 260 a second for 0.05 seconds.
test.each<[Direction[], { x: number; y: number }]>([
  [['left', 'up'], { x: 149, y: 549 }],
  [['left', 'right', 'down'], { x: 162, y: 575 }],
])('held keys %j move the plane, and opposite ones cancel each other', (held, position) => {
  expect(step({}, { held, seconds: 0.05 }).battle.player).toMatchObject(position)
})

test('a volley spreads evenly around its enemy', () => {
  const enemies = [{ ...ENEMY, x: 100, shootCd: 0 }]
  // This random number gives four bullets without offsets.
  const { bullets } = step({ enemies }, { difficulty: 'hard', random: () => 0.5 }).battle
  expect(bullets.map(({ x }) => Math.round(x))).toEqual([90, 106, 122, 138])
})

test.each([
  ['easy', 36],
  ['normal', 43],
  ['hard', 54],
] as const)('at level %s, a bomb on three enemies scores %i and spares the user’s bullets', (difficulty, score) => {
  const row = AIRCRAFT_DIFFICULTIES[difficulty]
  const battle = { ...createAircraftBattle(row, FIELD), enemies: [ENEMY, ENEMY, ENEMY], bullets: [BULLET, SHOT] }
  expect(releaseBomb(battle, row)).toBe(true)
  expect(battle).toMatchObject({ score, kills: 3, bombStock: 0, enemies: [], bullets: [SHOT] })
})

test('without a bomb, nothing is destroyed', () => {
  const row = AIRCRAFT_DIFFICULTIES.normal
  const battle = { ...createAircraftBattle(row, FIELD), enemies: [ENEMY], bombStock: 0 }
  expect(releaseBomb(battle, row)).toBe(false)
  expect(battle).toMatchObject({ kills: 0, enemies: [ENEMY] })
})

test.each([
  [358, 611.5, { field: { width: 358, height: 611 }, scale: 1 }],
  [440, 900, { field: { width: 420, height: 700 }, scale: 1 }],
  [328, 230, { field: { width: 420, height: 460 }, scale: 0.5 }],
])('fits the whole field into %d × %d pixels', (width, height, fitted) => {
  expect(fitField(width, height)).toEqual(fitted)
})

test('a long gap between two frames advances the battle by only 0.05 seconds', () => {
  const controller = createAircraftController()
  controller.startAircraftBattle()
  controller.runAircraftFrame(1000)
  expect(controller.readBattle().elapsedSec).toBe(0.05)
})

test('reports a battle once, with the time played in whole seconds', () => {
  const completed: BusEvent['data'][] = []
  onTestFinished(gameEventBus.on('game:completed', ({ data }) => void completed.push(data)))
  const controller = createAircraftController(() => 0.99)
  controller.setDifficulty('easy')
  controller.startAircraftBattle()
  // 2.05 of 60 seconds, in the longest possible steps.
  for (let frame = 0; frame < 41; frame++) controller.runAircraftFrame(50)
  controller.endAircraftBattle('terminated')
  controller.endAircraftBattle('terminated')
  const { phase, endReason, secondsLeft, score } = controller.read()
  expect({ phase, endReason, secondsLeft }).toEqual({ phase: 'ended', endReason: 'terminated', secondsLeft: 58 })
  expect(completed).toEqual([{ gameId: 'aircraft_battle', score, duration: 2, isWin: false }])
  expect(GameRecordsStore.loadGameTimeTotals().totalsMs.aircraft_battle).toBe(2000)
})

test('a paused battle can be ended', () => {
  const controller = createAircraftController()
  controller.startAircraftBattle()
  controller.pause()
  controller.endAircraftBattle('terminated')
  expect(controller.read().phase).toBe('ended')
})

describe('a finger that drags the plane', () => {
  const beginDrag = () => {
    const controller = createAircraftController()
    controller.startAircraftBattle()
    const { x, y } = controller.readBattle().player
    controller.beginDrag(1, { x: 200, y: 300 })
    return { controller, start: { x, y } }
  }

  test('moves it by the distance of the drag, until the finger is lifted', () => {
    const { controller, start } = beginDrag()
    controller.drag(1, { x: 210, y: 280 })
    controller.endDrag(1)
    controller.drag(1, { x: 250, y: 280 })
    expect(controller.readBattle().player).toMatchObject({ x: start.x + 10, y: start.y - 20 })
  })

  test('moves it only within the field', () => {
    const { controller } = beginDrag()
    controller.drag(1, { x: 1000, y: 300 })
    const { x, w } = controller.readBattle().player
    expect(x + w).toBe(FIELD.width)
  })

  test('is not disturbed by a second finger', () => {
    const { controller, start } = beginDrag()
    controller.beginDrag(2, { x: 20, y: 30 })
    controller.drag(2, { x: 90, y: 30 })
    controller.endDrag(2)
    controller.drag(1, { x: 210, y: 300 })
    expect(controller.readBattle().player).toMatchObject({ x: start.x + 10, y: start.y })
  })
})
