import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { readText, resetStoreForTests } from '@/platform/keyValueStore'
import { type BusEvent, gameEventBus } from '@/services/games/eventBus'
import { createGameClock } from '@/services/games/gameClock'
import { GameRecordsStore } from '@/services/games/gameRecords'
import { createSnakeController } from './snakeController'
import {
  catchUpSnake,
  createSnakeGame,
  queueSnakeDirection,
  SNAKE_GRID_SIZE,
  SNAKE_SPEEDS,
  type SnakeDirection,
  stepSnake,
} from './snakeRules'
import { createSnakeSwipes, SNAKE_SWIPE_THRESHOLD } from './snakeSwipes'

const STEP_MS = SNAKE_SPEEDS.MEDIUM

beforeEach(() => {
  resetStoreForTests()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

const step = (game: ReturnType<typeof createSnakeGame>) => stepSnake(game, 'MEDIUM', () => 0)

// The snake of a new game moves up. A turn to the opposite direction is ignored.
test.each<[string, SnakeDirection[], SnakeDirection[]]>([
  ['no turn in its own or the opposite direction', ['DOWN', 'UP'], ['UP']],
  ['two turns, one per step', ['LEFT', 'DOWN'], ['LEFT', 'DOWN']],
  ['only the last three of four turns', ['LEFT', 'DOWN', 'RIGHT', 'UP'], ['UP', 'RIGHT', 'UP']],
])('the snake takes %s', (_, turns, directions) => {
  const game = createSnakeGame(0)
  for (const turn of turns) queueSnakeDirection(game, turn)
  for (const direction of directions) {
    step(game)
    expect(game.direction).toBe(direction)
  }
})

test('the head may enter the cell that the tail leaves, but any other cell of the body ends the game', () => {
  // The head is first, at the upper left. Its next cell, to the right, is that of the last segment.
  const ring = [
    { x: 1, y: 1 },
    { x: 1, y: 2 },
    { x: 2, y: 2 },
    { x: 2, y: 1 },
  ]
  const game = { ...createSnakeGame(0), snake: ring, direction: 'RIGHT' as const }
  step(game)
  expect(game).toMatchObject({ gameOver: false, snake: [{ x: 2, y: 1 }, ...ring.slice(0, 3)] })
  const withLongerTail = { ...createSnakeGame(0), snake: [...ring, { x: 3, y: 1 }], direction: 'RIGHT' as const }
  step(withLongerTail)
  expect(withLongerTail.gameOver).toBe(true)
})

test('the game ends when the snake fills the whole board, and the last food counts', () => {
  const cells = Array.from({ length: SNAKE_GRID_SIZE ** 2 }, (_, index) => ({
    x: index % SNAKE_GRID_SIZE,
    y: Math.floor(index / SNAKE_GRID_SIZE),
  }))
  const [food, ...snake] = cells
  const game = { ...createSnakeGame(0), snake, food: food!, direction: 'LEFT' as const }
  step(game)
  expect(game).toMatchObject({ gameOver: true, score: 12 })
  expect(game.snake).toHaveLength(cells.length)
})

test('after a long gap, catches up on five steps and drops the others', () => {
  const game = createSnakeGame(0)
  const onStep = vi.fn()
  // Ten steps may remain due after a frame, but not eleven.
  const time = (5 + 11) * STEP_MS
  catchUpSnake(game, time, STEP_MS, onStep)
  expect(onStep).toHaveBeenCalledTimes(5)
  expect(game.lastTickTime).toBe(time)
})

test('a finger can turn the snake repeatedly without being lifted', () => {
  const turn = vi.fn()
  const swipes = createSnakeSwipes(turn)
  const firstTurnX = SNAKE_SWIPE_THRESHOLD
  swipes.begin(0, { x: 0, y: 0 })
  swipes.follow(0, { x: firstTurnX - 1, y: 0 })
  expect(turn).not.toHaveBeenCalled()
  swipes.follow(0, { x: firstTurnX, y: 0 })
  swipes.follow(0, { x: firstTurnX, y: -SNAKE_SWIPE_THRESHOLD })
  // Lifting the finger turns the snake only if its moves have not.
  swipes.end(0, { x: 2 * firstTurnX, y: -SNAKE_SWIPE_THRESHOLD })
  expect(turn.mock.calls.flat()).toEqual(['RIGHT', 'UP'])
})

test('a swipe without move events turns the snake when the finger is lifted, whatever other fingers do', () => {
  const turn = vi.fn()
  const swipes = createSnakeSwipes(turn)
  swipes.begin(0, { x: 0, y: 0 })
  swipes.begin(1, { x: 90, y: 90 })
  swipes.follow(0, { x: 50, y: 0 })
  swipes.end(1, { x: 60, y: 95 })
  expect(turn.mock.calls.flat()).toEqual(['RIGHT', 'LEFT'])
})

/** Starts a game, and records its events. Every new food appears in the first free cell. */
function openGame() {
  const events: Pick<BusEvent, 'type' | 'data'>[] = []
  onTestFinished(
    gameEventBus.on('*', ({ type, data }) => {
      if (type.startsWith('game:')) events.push({ type, data })
    }),
  )
  const clock = createGameClock()
  clock.start()
  const controller = createSnakeController(clock, () => 0)
  controller.open()
  let time = 0
  const runSteps = (count: number) => {
    for (let made = 0; made < count; made++) {
      time += STEP_MS
      controller.runSnakeLoop(time, STEP_MS)
    }
  }
  // The first frame of a game makes no step.
  controller.runSnakeLoop(time, 0)
  return { controller, events, runSteps }
}

test('scores the food by the current difficulty, and reports the end of the game once, with the time played', () => {
  const { controller, events, runSteps } = openGame()
  // The first food is five cells above and five to the left of the head.
  runSteps(5)
  controller.turn('LEFT')
  controller.setDifficulty('HARD')
  runSteps(5)
  expect(controller.read()).toMatchObject({ score: 15, highScore: 15, gameOver: false })
  expect(readText('snake_high_score')).toBe('15')

  vi.advanceTimersByTime(59_900)
  // More than enough to hit the edge of the board.
  runSteps(SNAKE_GRID_SIZE)
  expect(controller.read()).toMatchObject({ gameOver: true, level: { level: 1 } })
  expect(events).toEqual([
    { type: 'game:started', data: { gameId: 'snake' } },
    { type: 'game:score_updated', data: { score: 15 } },
    {
      type: 'game:completed',
      data: { gameId: 'snake', score: 15, duration: 59, isWin: false, difficulty: 'hard' },
    },
  ])
  expect(GameRecordsStore.loadGameTimeTotals().totalsMs.snake).toBe(59_000)
})

test('the game continues when its screen comes back into view', () => {
  const { controller, events, runSteps } = openGame()
  runSteps(1)
  const { snake } = controller.readGame()
  controller.open()
  expect(controller.readGame().snake).toBe(snake)
  expect(events).toHaveLength(1)
})
