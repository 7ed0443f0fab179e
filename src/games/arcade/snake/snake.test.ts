import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests } from '@/platform/keyValueStore'
import { type BusEvent, gameEventBus } from '@/services/games/eventBus'
import { createGameClock } from '@/services/games/gameClock'
import { GameRecordsStore } from '@/services/games/gameRecords'
import { createSnakeController } from './snakeController'
import {
  catchUpSnake,
  createSnakeGame,
  queueSnakeDirection,
  SNAKE_SPEEDS,
  type SnakeDirection,
  stepSnake,
} from './snakeRules'
import { createSnakeSwipes } from './snakeSwipes'

const STEP_MS = SNAKE_SPEEDS.MEDIUM

beforeEach(() => {
  resetStoreForTests()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

const step = (game: ReturnType<typeof createSnakeGame>) => stepSnake(game, 'MEDIUM', () => 0)

test.each<[string, SnakeDirection[], SnakeDirection[]]>([
  ['no turn in its own or the opposite direction', ['DOWN', 'UP'], ['UP']],
  ['two turns, one per step', ['LEFT', 'DOWN'], ['LEFT', 'DOWN']],
  ['only the last three of four turns', ['LEFT', 'DOWN', 'RIGHT', 'UP'], ['UP', 'RIGHT', 'UP']],
])('the snake takes %s', (_, turns, taken) => {
  const game = createSnakeGame(0)
  for (const turn of turns) queueSnakeDirection(game, turn)
  for (const direction of taken) {
    step(game)
    expect(game.direction).toBe(direction)
  }
})

test('the head may enter the cell that the tail leaves, but any other cell of the body ends the game', () => {
  const ring = [
    { x: 1, y: 1 },
    { x: 1, y: 2 },
    { x: 2, y: 2 },
    { x: 2, y: 1 },
  ]
  const game = { ...createSnakeGame(0), snake: ring, direction: 'RIGHT' as const }
  step(game)
  expect(game).toMatchObject({ gameOver: false, snake: [{ x: 2, y: 1 }, ...ring.slice(0, 3)] })
  const longer = { ...createSnakeGame(0), snake: [...ring, { x: 3, y: 1 }], direction: 'RIGHT' as const }
  step(longer)
  expect(longer.gameOver).toBe(true)
})

test('the game ends when the snake fills the whole board', () => {
  const cells = Array.from({ length: 400 }, (_, index) => ({ x: index % 20, y: Math.floor(index / 20) }))
  const [food, ...snake] = cells
  const game = { ...createSnakeGame(0), snake, food: food!, direction: 'LEFT' as const }
  step(game)
  expect(game).toMatchObject({ gameOver: true, score: 12 })
  expect(game.snake).toHaveLength(400)
})

test('after a long gap, catches up on five steps and drops the others', () => {
  const game = createSnakeGame(1000)
  const onStep = vi.fn()
  catchUpSnake(game, 3000, STEP_MS, onStep)
  expect(onStep).toHaveBeenCalledTimes(5)
  expect(game.lastTickTime).toBe(3000)
})

test('a finger can turn the snake repeatedly without being lifted, independently of other fingers', () => {
  const turn = vi.fn()
  const swipes = createSnakeSwipes(turn)
  swipes.begin(0, { x: 0, y: 0 })
  swipes.begin(1, { x: 90, y: 90 })
  for (const x of [11, 12, 20]) swipes.follow(0, { x, y: 0 })
  swipes.follow(0, { x: 20, y: -15 })
  swipes.end(0, { x: 50, y: -15 })
  swipes.end(1, { x: 60, y: 95 })
  expect(turn.mock.calls.flat()).toEqual(['RIGHT', 'UP', 'LEFT'])
})

test('scores the food by difficulty, and reports the end of the game once, with the time played', () => {
  const events: Pick<BusEvent, 'type' | 'data'>[] = []
  const unsubscribe = gameEventBus.on('*', ({ type, data }) => void events.push({ type, data }))
  const clock = createGameClock()
  clock.start()
  const controller = createSnakeController(clock, () => 0)
  controller.open()
  controller.open()
  let time = 0
  const runSteps = (count: number) => {
    for (let made = 0; made < count; made++) {
      time += STEP_MS
      controller.runSnakeLoop(time, STEP_MS)
    }
  }
  controller.runSnakeLoop(time, 0)
  runSteps(5)
  controller.turn('LEFT')
  controller.setDifficulty('HARD')
  vi.advanceTimersByTime(59_900)
  runSteps(5)
  expect(controller.read()).toMatchObject({ score: 15, highScore: 15, gameOver: false })
  expect(readText('snake_high_score')).toBe('15')
  runSteps(20)
  unsubscribe()

  expect(controller.read()).toMatchObject({ gameOver: true, level: { level: 1 } })
  expect(events.filter(({ type }) => type.startsWith('game:'))).toEqual([
    { type: 'game:started', data: { gameId: 'snake' } },
    { type: 'game:score_updated', data: { score: 15 } },
    {
      type: 'game:completed',
      data: { gameId: 'snake', score: 15, duration: 59, isWin: false, difficulty: 'hard' },
    },
  ])
  expect(GameRecordsStore.loadGameTimeTotals().totalsMs.snake).toBe(59_000)
})
