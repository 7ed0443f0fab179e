import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { type BusEvent, gameEventBus } from '@/services/games/eventBus'
import { createGameClock } from '@/services/games/gameClock'
import { GameRecordsStore } from '@/services/games/gameRecords'
import { createGame2048Controller } from './game2048Controller'
import {
  type Game2048Board,
  type Game2048Direction,
  has2048NoMoves,
  move2048Board,
  new2048Game,
  spawn2048Tile,
} from './game2048Rules'

beforeEach(() => {
  resetStoreForTests()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

const read = (rows: string): Game2048Board => rows.split('/').map((row) => row.trim().split(' ').map(Number))
const move = (rows: string, direction: Game2048Direction) => {
  const board = read(rows)
  return move2048Board(board, direction, board.length, 512)
}

test.each<[string, Game2048Direction, string, number]>([
  ['2 2 4 0', 'left', '4 4 0 0', 4],
  ['2 2 2 2', 'left', '4 4 0 0', 8],
  ['4 2 2 0', 'left', '4 4 0 0', 4],
  ['2 2 2 0', 'right', '0 0 2 4', 4],
  ['2 4 8 0', 'left', '2 4 8 0', 0],
])('%s moved %s is %s', (before, direction, after, points) => {
  const empty = '0 0 0 0'
  const result = move([before, empty, empty, empty].join('/'), direction)
  expect(result).toMatchObject({ board: read([after, empty, empty, empty].join('/')), points })
  expect(result.moved).toBe(before !== after)
})

test('a move returns how far each tile has moved, and where tiles were merged', () => {
  expect(move('2 0 0 2/0 0 0 0/0 0 0 0/4 0 0 0', 'left').motion).toEqual({
    movedCells: { '0-0': { dx: -3, dy: 0 } },
    mergedCells: { '0-0': true },
    impact: 0.3,
  })
  expect(move('0 2/0 2', 'down')).toMatchObject({
    board: read('0 0/0 4'),
    motion: { movedCells: { '1-1': { dx: 0, dy: 1 } } },
  })
})

test.each([
  ['2 4/4 2', true],
  ['2 4/4 0', false],
  ['2 4/2 8', false],
  ['2 4/8 8', false],
])('has2048NoMoves of the board %s is %s', (rows, expected) => {
  expect(has2048NoMoves(read(rows))).toBe(expected)
})

test('puts a new tile in a random free cell; one in ten is a 4', () => {
  const game = { ...new2048Game(4), grid: read('2 0/0 2') }
  const draw = (...values: number[]) => spawn2048Tile(game, () => values.shift()!).grid
  expect(draw(0.49, 0.89)).toEqual(read('2 2/0 2'))
  expect(draw(0.99, 0.9)).toEqual(read('2 0/4 2'))
})

/** Every new tile is a 2 in the first free cell, so that the same moves always lead to the same game. */
function openGame(difficulty: string) {
  void writeText('game2048_difficulty', difficulty)
  const clock = createGameClock()
  clock.start()
  const controller = createGame2048Controller(clock, () => 0)
  controller.open()
  return controller
}
const LOSING: Game2048Direction[] = ['left', 'down', 'right', 'down', 'left', 'up']
const WINNING: Game2048Direction[] = ['down', 'left', 'down', 'right']

test.each([
  ['lost', LOSING, false],
  ['won', WINNING, true],
])('reports a %s game once, and ignores further moves', (_, cycle, won) => {
  const events: Pick<BusEvent, 'type' | 'data'>[] = []
  const unsubscribe = gameEventBus.on('*', ({ type, data }) => void events.push({ type, data }))
  const controller = openGame('easy')
  vi.advanceTimersByTime(61_500)
  const isOver = () => controller.read().game.won || controller.read().game.gameOver
  for (let moves = 0; !isOver() && moves < 5000; moves++) controller.apply2048Move(cycle[moves % cycle.length]!)
  const { game } = controller.read()
  controller.apply2048Move('left')
  controller.apply2048Move('up')
  unsubscribe()

  expect(game).toMatchObject({ won, gameOver: !won })
  expect(controller.read().game).toBe(game)
  const gameEvents = events.filter(({ type }) => type.startsWith('game:'))
  expect(gameEvents.slice(0, 2)).toEqual([
    { type: 'game:started', data: { gameId: 'game2048' } },
    { type: 'game:score_updated', data: { score: 0 } },
  ])
  const { score } = game
  expect(gameEvents.filter(({ type }) => type === 'game:completed').map(({ data }) => data)).toEqual([
    {
      gameId: 'game2048',
      score,
      duration: 61,
      isWin: won,
      result: won ? 'win' : 'loss',
      difficulty: 'easy',
    },
  ])
  expect(gameEvents.filter(({ type }) => type === 'game:won')).toHaveLength(won ? 1 : 0)
  expect(GameRecordsStore.loadGameTimeTotals().totalsMs.game2048).toBe(61_000)
  expect(readText('game2048_high_score_easy')).toBe(String(score))
})

test('another difficulty has its own board and high score, and the previous game can be restored', () => {
  void writeText('game2048_high_score_hard', '1000')
  const controller = openGame('no such difficulty')
  expect(controller.read()).toMatchObject({ difficulty: 'medium', highScore: 0 })
  for (const direction of LOSING) controller.apply2048Move(direction)
  const { game } = controller.read()
  const restore = controller.setDifficulty('hard')!
  expect(controller.read()).toMatchObject({ difficulty: 'hard', highScore: 1000, game: { score: 0 } })
  expect(controller.read().game.grid).toHaveLength(6)
  expect(readText('game2048_high_score_hard')).toBe('1000')
  restore()
  expect(controller.read()).toMatchObject({ difficulty: 'medium', game, highScore: game.score })
})
