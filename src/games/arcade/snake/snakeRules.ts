/** The rules of the snake game. They mutate its state, as it changes many times a second. */

import { pickAtRandom } from '@/utils/random'

export const SNAKE_GRID_SIZE = 20

/** The time between two steps in milliseconds. */
export const SNAKE_SPEEDS = { EASY: 200, MEDIUM: 130, HARD: 90 }
export type SnakeDifficulty = keyof typeof SNAKE_SPEEDS

export const SNAKE_DIFFICULTIES = {
  EASY: { label: '简单', color: '#34d399' },
  MEDIUM: { label: '中等', color: '#facc15' },
  HARD: { label: '困难', color: '#f87171' },
} as const satisfies Record<SnakeDifficulty, object>

const FOOD_POINTS = 10
const SCORE_MULTIPLIERS: Readonly<Record<SnakeDifficulty, number>> = { EASY: 1, MEDIUM: 1.2, HARD: 1.5 }

const STEPS = { UP: [0, -1], DOWN: [0, 1], LEFT: [-1, 0], RIGHT: [1, 0] } as const
const OPPOSITES = { UP: 'DOWN', DOWN: 'UP', LEFT: 'RIGHT', RIGHT: 'LEFT' } as const
export type SnakeDirection = keyof typeof STEPS

/** A column and a row, counted from the top left. */
export type SnakeCell = { x: number; y: number }

export type SnakeGameState = {
  /** The head first. */
  snake: SnakeCell[]
  /** The snake before its last step, from which it glides to its new cells. */
  prevSnake: SnakeCell[]
  food: SnakeCell
  direction: SnakeDirection
  /** Pending turns, the oldest first. */
  directionQueue: SnakeDirection[]
  score: number
  gameOver: boolean
  isPaused: boolean
  /** When the last step was due, as a timestamp of `requestAnimationFrame`. */
  lastTickTime: number
}

const FIRST_SNAKE: readonly SnakeCell[] = [10, 11, 12].map((y) => ({ x: 10, y }))
const MAX_QUEUED_TURNS = 3

export const createSnakeGame = (now: number): SnakeGameState => ({
  snake: [...FIRST_SNAKE],
  prevSnake: [...FIRST_SNAKE],
  food: { x: 5, y: 5 },
  direction: 'UP',
  directionQueue: [],
  score: 0,
  gameOver: false,
  isPaused: false,
  lastTickTime: now,
})

export function queueSnakeDirection(game: SnakeGameState, direction: SnakeDirection) {
  if (game.gameOver || game.isPaused) return
  const latest = game.directionQueue.at(-1) ?? game.direction
  if (direction === latest || direction === OPPOSITES[latest]) return
  game.directionQueue = [...game.directionQueue, direction].slice(-MAX_QUEUED_TURNS)
}

const isSameCell = (a: SnakeCell, b: SnakeCell) => a.x === b.x && a.y === b.y
const includesCell = (cells: readonly SnakeCell[], cell: SnakeCell) => cells.some((each) => isSameCell(each, cell))
const isOutside = ({ x, y }: SnakeCell) => Math.min(x, y) < 0 || Math.max(x, y) >= SNAKE_GRID_SIZE

/** Moves the snake by one cell, scores food, and ends the game in case of a collision. */
export function stepSnake(game: SnakeGameState, difficulty: SnakeDifficulty, random: () => number) {
  if (game.gameOver || game.isPaused) return
  const turn = game.directionQueue.shift()
  // If the full queue has dropped a turn, the next one may point back into the snake.
  if (turn && turn !== OPPOSITES[game.direction]) game.direction = turn
  game.prevSnake = [...game.snake]

  const [dx, dy] = STEPS[game.direction]
  const head = { x: game.snake[0]!.x + dx, y: game.snake[0]!.y + dy }
  const eats = isSameCell(head, game.food)
  const body = eats ? game.snake : game.snake.slice(0, -1)
  if (isOutside(head) || includesCell(body, head)) {
    game.gameOver = true
    return
  }
  game.snake = [head, ...body]
  if (!eats) return

  game.score += Math.floor(FOOD_POINTS * SCORE_MULTIPLIERS[difficulty])
  const food = pickFreeCell(game.snake, random)
  if (food) game.food = food
  else game.gameOver = true
}

const CELLS: readonly SnakeCell[] = Array.from({ length: SNAKE_GRID_SIZE ** 2 }, (_, index) => ({
  x: index % SNAKE_GRID_SIZE,
  y: Math.floor(index / SNAKE_GRID_SIZE),
}))

/** A random cell for the next food; `undefined` if the snake covers the whole board. */
function pickFreeCell(snake: readonly SnakeCell[], random: () => number): SnakeCell | undefined {
  const free = CELLS.filter((cell) => !includesCell(snake, cell))
  return free.length > 0 ? pickAtRandom(free, random) : undefined
}

/** The most steps that one frame makes. */
const MAX_CATCH_UP_STEPS = 5
/** If more steps than this are still due afterwards, they are dropped. */
const MAX_DUE_STEPS = 10

/** Makes the steps that are due. After a long gap, makes only a few and drops the others. */
export function catchUpSnake(game: SnakeGameState, time: number, stepMs: number, step: () => void) {
  for (let steps = 0; steps < MAX_CATCH_UP_STEPS && time - game.lastTickTime >= stepMs; steps++) {
    step()
    game.lastTickTime += stepMs
  }
  if (time - game.lastTickTime > MAX_DUE_STEPS * stepMs) game.lastTickTime = time
}
