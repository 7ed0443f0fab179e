import { afterEach, beforeEach, expect, test } from 'vitest'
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

const FIELD = { width: 360, height: 620 }
/** A point inside the plane of a new battle, whose upper left corner is at (162, 562). */
const AT_PLANE = { x: 170, y: 570 }
const BULLET = { ...AT_PLANE, w: 4, h: 10, vx: 0, vy: 0, owner: 'enemy' as const }
const ENEMY = { x: 20, y: 100, w: 32, h: 34, hp: 1, vy: 0, shootCd: 9 }
const SHOT = { x: 30, y: 110, w: 4, h: 12, vx: 0, vy: 0, owner: 'player' as const }
const DROP = { ...AT_PLANE, w: 20, h: 20, vy: 0 }

type Chances = { difficulty?: AircraftDifficultyId; seconds?: number; held?: Direction[]; random?: () => number }

function step(changes: Partial<AircraftBattleState>, chances: Chances = {}) {
  const { difficulty = 'normal', seconds = 0, held = [], random = () => 0.9 } = chances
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
  ['a shot removes one hit point', { enemies: [{ ...ENEMY, hp: 2 }], bullets: [SHOT] }, { kills: 0, bullets: [] }],
  ['a coin gives points', { drops: [{ ...DROP, kind: 'coin' as const }] }, { coins: 1, score: 30, drops: [] }],
  ['a bomb is stored', { drops: [{ ...DROP, kind: 'bomb' as const }] }, { bombStock: 2 }],
  ['fuel never gives a sixth life', { lives: 5, drops: [{ ...DROP, kind: 'fuel' as const }] }, { lives: 5, drops: [] }],
])('%s', (_, before, after) => {
  expect(step(before).battle).toMatchObject(after)
})

test.each([
  ['fuel', [0.41, 0.9]],
  ['bomb', [0.41, 0.6]],
  ['coin', [0.41, 0.1]],
  [undefined, [0.42]],
])('a destroyed enemy drops %s if the random numbers are %j', (kind, draws) => {
  const { battle, scores } = step({ enemies: [ENEMY], bullets: [SHOT] }, { random: () => draws.shift()! })
  expect(battle).toMatchObject({ kills: 1, score: 12, enemies: [] })
  expect(battle.drops.map((drop) => drop.kind)).toEqual(kind ? [kind] : [])
  expect(scores).toEqual([12])
})

test('losing the last life at the last moment is a defeat', () => {
  expect(step({ elapsedSec: 89.99 }, { seconds: 0.02 }).end).toBe('completed')
  expect(step({ elapsedSec: 89.99, lives: 1, bullets: [BULLET] }, { seconds: 0.02 }).end).toBe('defeated')
})

test.each<[Direction[], { x: number; y: number }]>([
  [['left', 'up'], { x: 149, y: 549 }],
  [['left', 'right', 'down'], { x: 162, y: 575 }],
])('held keys %j move the plane', (held, place) => {
  expect(step({}, { held, seconds: 0.05 }).battle.player).toMatchObject(place)
})

test('a volley spreads evenly around its enemy', () => {
  const enemies = [{ ...ENEMY, x: 100, shootCd: 0 }]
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
  expect(releaseBomb(battle, row)).toBe(false)
})

test.each([
  [358, 611.5, { field: { width: 358, height: 611 }, scale: 1 }],
  [440, 900, { field: { width: 420, height: 700 }, scale: 1 }],
  [328, 230, { field: { width: 420, height: 460 }, scale: 0.5 }],
])('fits the whole field into %d × %d pixels', (width, height, fitted) => {
  expect(fitField(width, height)).toEqual(fitted)
})

let events: BusEvent[]
let stopListening: () => void
beforeEach(() => {
  resetStoreForTests()
  events = []
  stopListening = gameEventBus.on('*', (event) => events.push(event))
})
afterEach(() => stopListening())

test('reports a battle once, with the time played', () => {
  const controller = createAircraftController(() => 0.99)
  controller.setDifficulty('easy')
  controller.startAircraftBattle()
  controller.runAircraftFrame(0)
  controller.runAircraftFrame(1000)
  expect(controller.readBattle().elapsedSec).toBe(0.05)
  for (let frame = 0; frame < 40; frame++) controller.runAircraftFrame(50)
  controller.pause()
  controller.endAircraftBattle('terminated')
  controller.endAircraftBattle('terminated')
  expect(controller.read()).toMatchObject({ phase: 'ended', endReason: 'terminated', secondsLeft: 58 })
  const completed = events.filter(({ type }) => type === 'game:completed')
  expect(completed.map(({ data }) => data)).toEqual([
    { gameId: 'aircraft_battle', score: controller.read().score, duration: 2, isWin: false },
  ])
  expect(GameRecordsStore.loadGameTimeTotals().totalsMs.aircraft_battle).toBe(2000)
})

test('a finger moves the plane by the distance of its drag, within the field; other fingers are ignored', () => {
  const controller = createAircraftController()
  controller.startAircraftBattle()
  const { x, y } = { ...controller.readBattle().player }
  controller.beginDrag(1, { x: 200, y: 300 })
  controller.beginDrag(2, { x: 20, y: 30 })
  controller.drag(2, { x: 90, y: 30 })
  controller.endDrag(2)
  controller.drag(1, { x: 210, y: 280 })
  expect(controller.readBattle().player).toMatchObject({ x: x + 10, y: y - 20 })
  controller.drag(1, { x: 1000, y: 280 })
  expect(controller.readBattle().player.x).toBe(324)
  controller.endDrag(1)
  controller.drag(1, { x: 200, y: 300 })
  expect(controller.readBattle().player.x).toBe(324)
})
