import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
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

/** The board of a text such as "2 0/0 4": numbers separated by spaces, and rows by slashes. */
const parseBoard = (rows: string): Game2048Board => rows.split('/').map((row) => row.split(' ').map(Number))
const WIN_TARGET = 512
const move = (rows: string, direction: Game2048Direction) => {
  const board = parseBoard(rows)
  return move2048Board(board, direction, board.length, WIN_TARGET)
}

test.each<[string, Game2048Direction, string, number]>([
  ['2 2 4 0', 'left', '4 4 0 0', 4],
  ['2 2 2 2', 'left', '4 4 0 0', 8],
  ['4 2 2 0', 'left', '4 4 0 0', 4],
  ['2 2 2 0', 'right', '0 0 2 4', 4],
  ['2 4 8 0', 'left', '2 4 8 0', 0],
])('the row %s moved %s is %s, and scores %i', (before, direction, after, points) => {
  const otherRows = '/0 0 0 0/0 0 0 0/0 0 0 0'
  const result = move(before + otherRows, direction)
  expect(result).toMatchObject({ board: parseBoard(after + otherRows), points, moved: before !== after })
})

test('a move returns how far each tile has moved, and where tiles were merged', () => {
  expect(move('2 0 0 2/0 0 0 0/0 0 0 0/4 0 0 0', 'left').motion).toEqual({
    movedCells: { '0-0': { dx: -3, dy: 0 } },
    mergedCells: { '0-0': true },
    // 0.08 for the tile that has moved, and 0.22 for the merge.
    impact: 0.3,
  })
})

test('tiles also merge vertically', () => {
  expect(move('0 2/0 2', 'down')).toMatchObject({
    board: parseBoard('0 0/0 4'),
    motion: { movedCells: { '1-1': { dx: 0, dy: 1 } } },
  })
})

test.each([
  ['2 4/4 2', true],
  ['2 4/4 0', false],
  ['2 4/2 8', false],
  ['2 4/8 8', false],
])('has2048NoMoves of the board %s is %s', (rows, expected) => {
  expect(has2048NoMoves(parseBoard(rows))).toBe(expected)
})

test('puts a new tile in a random free cell; one in ten is a 4', () => {
  const game = { ...new2048Game(2), grid: parseBoard('2 0/0 2') }
  /** `cellDraw` and `valueDraw`: the random numbers, from 0 up to 1, that choose the cell and the tile. */
  const spawn = (cellDraw: number, valueDraw: number) => {
    const draws = [cellDraw, valueDraw]
    return spawn2048Tile(game, () => draws.shift()!).grid
  }
  expect(spawn(0.49, 0.89)).toEqual(parseBoard('2 2/0 2'))
  expect(spawn(0.5, 0.9)).toEqual(parseBoard('2 0/4 2'))
})

/** Every new tile is a 2 in the first free cell, so that the same moves always lead to the same game. */
function openGame(savedDifficulty: string) {
  void writeText('game2048_difficulty', savedDifficulty)
  const clock = createGameClock()
  clock.start()
  const controller = createGame2048Controller(clock, () => 0)
  controller.open()
  return controller
}
/** Moves that lose or win an easy game if they are repeated until it ends. */
const LOSING: Game2048Direction[] = ['left', 'down', 'right', 'down', 'left', 'up']
const WINNING: Game2048Direction[] = ['down', 'left', 'down', 'right']

/** The events of games during the test. */
function recordEvents() {
  const events: Pick<BusEvent, 'type' | 'data'>[] = []
  onTestFinished(
    gameEventBus.on('*', ({ type, data }) => {
      if (type.startsWith('game:')) events.push({ type, data })
    }),
  )
  return events
}

test.each([
  ['lost', LOSING, false],
  ['won', WINNING, true],
])('reports a %s game once, and ignores further moves', (_, cycle, won) => {
  const events = recordEvents()
  const controller = openGame('easy')
  vi.advanceTimersByTime(61_500)
  const isOver = () => controller.read().game.won || controller.read().game.gameOver
  // The limit only keeps a faulty game from running forever.
  for (let moves = 0; !isOver() && moves < 5000; moves++) controller.apply2048Move(cycle[moves % cycle.length]!)
  const { game } = controller.read()
  expect(game).toMatchObject({ won, gameOver: !won })
  // On the board of a won game, tiles could still move.
  controller.apply2048Move('left')
  controller.apply2048Move('up')
  expect(controller.read().game).toBe(game)

  const { score } = game
  const getData = (wanted: BusEvent['type']) => events.filter(({ type }) => type === wanted).map(({ data }) => data)
  expect(getData('game:completed')).toEqual([
    {
      gameId: 'game2048',
      score,
      duration: 61,
      isWin: won,
      result: won ? 'win' : 'loss',
      difficulty: 'easy',
    },
  ])
  expect(getData('game:won')).toHaveLength(won ? 1 : 0)
  expect(GameRecordsStore.loadGameTimeTotals().totalsMs.game2048).toBe(61_000)
  expect(readText('game2048_high_score_easy')).toBe(String(score))
})

test('reports the start of a game with a score of 0', () => {
  const events = recordEvents()
  openGame('easy')
  expect(events).toEqual([
    { type: 'game:started', data: { gameId: 'game2048' } },
    { type: 'game:score_updated', data: { score: 0 } },
  ])
})

test('an unknown saved difficulty is replaced by the medium one', () => {
  expect(openGame('no such difficulty').read().difficulty).toBe('medium')
})

test('another difficulty has its own board and high score, and the previous game can be restored', () => {
  void writeText('game2048_high_score_hard', '1000')
  const controller = openGame('medium')
  for (const direction of LOSING) controller.apply2048Move(direction)
  const { game } = controller.read()
  const restore = controller.setDifficulty('hard')!
  expect(controller.read()).toMatchObject({ difficulty: 'hard', highScore: 1000, game: { score: 0 } })
  expect(controller.read().game.grid).toHaveLength(6)
  expect(readText('game2048_high_score_hard')).toBe('1000')
  restore()
  expect(controller.read()).toMatchObject({ difficulty: 'medium', game, highScore: game.score })
})
