import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import type { Engine } from '@/services/games/engine'
import { gameEventBus } from '@/services/games/eventBus'
import { createGameClock } from '@/services/games/gameClock'
import { GameRecordsStore } from '@/services/games/gameRecords'
import { mulberry32 } from '@/utils/random'
import { createSudokuController, type SudokuReply, type SudokuRequest } from './controller'
import { generateSudokuPuzzle, hasUniqueSolution, type SudokuPuzzle } from './generator'
import { findSudokuConflicts, findSudokuHint, isSudokuSolved, isValidSudokuPlacement } from './rules'
import { isSudokuLevelOpen, SUDOKU_DIFFICULTIES, scoreSudoku, sudokuProfile } from './stats'

beforeEach(() => {
  resetStoreForTests()
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const read = (rows: string) => rows.split(' ').map((row) => [...row].map(Number))

// A well-known puzzle and its solution.
const PUZZLE = read('530070000 600195000 098000060 800060003 400803001 700020006 060000280 000419005 000080079')
const SOLVED = read('534678912 672195348 198342567 859761423 426853791 713924856 961537284 287419635 345286179')

/** Empties the cells at these places: '03' is row 0, column 3. */
const openCells = (grid: number[][], ...places: string[]) =>
  grid.map((digits, row) => digits.map((digit, col) => (places.includes(`${row}${col}`) ? 0 : digit)))
/** In these cells, 6 and 7 can change places. */
const SWAPPABLE = ['03', '04', '33', '34']

test.each([
  ['easy', 40],
  ['medium', 50],
  ['hard', 55],
] as const)('a %s puzzle has %i empty cells and one solution', (difficulty, holes) => {
  for (let seed = 0; seed < 20; seed++) {
    const { initial, solution } = generateSudokuPuzzle(difficulty, mulberry32(seed))
    expect(initial.flat().filter((digit) => !digit)).toHaveLength(holes)
    expect(hasUniqueSolution(initial.flat())).toBe(true)
    expect(isSudokuSolved(solution)).toBe(true)
    // The given digits are those of the solution.
    expect(solution.map((row, r) => row.map((digit, c) => initial[r]![c] || digit))).toEqual(solution)
  }
})

test('a grid in which two digits can change places has more than one solution', () => {
  expect(hasUniqueSolution(PUZZLE.flat())).toBe(true)
  expect(hasUniqueSolution(openCells(SOLVED, ...SWAPPABLE).flat())).toBe(false)
})

test('each full second costs a point, down to 0', () => {
  expect(scoreSudoku('easy', 42.7)).toBe(58)
  expect(scoreSudoku('medium', 250)).toBe(0)
  expect(scoreSudoku('hard', 0.4)).toBe(300)
})

test.each([
  [{ totalScore: 199, completed: { easy: 3, medium: 0, hard: 0 } }, ['easy']],
  [{ totalScore: 0, completed: { easy: 4, medium: 3, hard: 0 } }, ['easy', 'medium']],
  [{ totalScore: 40, completed: { easy: 4, medium: 4, hard: 0 } }, ['easy', 'medium', 'hard']],
  // Unreadable counts are 0, and leave the others valid.
  [{ totalScore: 800, completed: { easy: 1, medium: '?', hard: null } }, ['easy', 'medium', 'hard']],
  [{ totalScore: '?', completed: { easy: 4, medium: [[]], hard: 0 } }, ['easy', 'medium']],
])('the profile %j unlocks %j', async (profile, open) => {
  await writeText(sudokuProfile.key, JSON.stringify(profile))
  const ids = SUDOKU_DIFFICULTIES.map(({ id }) => id)
  expect(ids.filter((id) => isSudokuLevelOpen(sudokuProfile.read(), id))).toEqual(open)
})

test('finds conflicts in the row, column and box of a cell, but not with the cell itself', () => {
  expect(isValidSudokuPlacement(PUZZLE, 0, 0, 5)).toBe(true)
  expect([3, 6, 9, 0, 10].filter((digit) => isValidSudokuPlacement(PUZZLE, 0, 0, digit))).toEqual([])
  const repeated = SOLVED.with(0, SOLVED[0]!.with(1, 5))
  expect(isSudokuSolved(repeated)).toBe(false)
  expect(findSudokuConflicts(repeated)).toEqual([
    { row: 0, col: 0, value: 5, type: 'row' },
    { row: 0, col: 1, value: 5, type: 'row' },
    { row: 0, col: 1, value: 5, type: 'col' },
    { row: 3, col: 1, value: 5, type: 'col' },
    { row: 0, col: 0, value: 5, type: 'box' },
    { row: 0, col: 1, value: 5, type: 'box' },
  ])
})

/** Of the first row, only the third cell can be a 4. */
const LONE_FOURS = read('000000000 000400000 000000400 400000000 000000000 000000000 040000000 000000000 000000000')

test.each([
  ['the first of two cells with one candidate', openCells(SOLVED, '17', '44'), 1, 7, '单候选：R2C8 只能填 4'],
  ['the only cell of a row for a digit', LONE_FOURS, 0, 2, '行隐藏单候选：第 1 行只有 R1C3 能填 4'],
  [
    'the cell with the fewest candidates if none is certain',
    openCells(SOLVED, ...SWAPPABLE),
    0,
    3,
    '该格候选最少：R1C4 可填 6/7',
  ],
])('a hint names %s', (_, grid, row, col, message) => {
  expect(findSudokuHint(grid)).toMatchObject({ row, col, message })
})

async function openController(ask: Engine<SudokuRequest, SudokuReply>['ask']) {
  const clock = createGameClock()
  clock.start()
  const controller = createSudokuController({ clock, engine: { start: vi.fn(), stop: vi.fn(), ask } })
  controller.open()
  await vi.advanceTimersByTimeAsync(0)
  return { controller, clock }
}
const puzzle = (...holes: string[]): SudokuPuzzle => ({
  initial: openCells(SOLVED, ...holes),
  solution: SOLVED,
  difficulty: 'easy',
})

test('ends the puzzle with the last digit, counting only the time in view', async () => {
  const { controller, clock } = await openController(async () => ({ puzzle: puzzle('00', '88') }))
  const events: unknown[] = []
  const stop = gameEventBus.on('*', ({ type, data }) => events.push([type, data]))
  // The time before the first digit doesn't count.
  vi.advanceTimersByTime(60_000)
  controller.select({ row: 8, col: 8 })
  expect(controller.enter(5)).toBe(false)
  expect(controller.enter(9)).toBe(true)
  expect(controller.read().activeCell).toEqual({ row: 0, col: 0 })
  vi.advanceTimersByTime(20_000)
  clock.stop()
  vi.advanceTimersByTime(600_000)
  clock.start()
  vi.advanceTimersByTime(5400)
  controller.enter(5)
  // Does nothing more: the puzzle has already ended.
  controller.check()
  stop()

  const game = { gameId: 'sudoku', difficulty: 'easy' }
  expect(events).toEqual([
    ['game:won', { ...game, score: 75 }],
    ['game:completed', { ...game, result: 'win', score: 75, duration: 25 }],
    ['game:score_updated', { score: 75 }],
    // Solved without notes; the wrong digit doesn't matter.
    ['game:perfect', game],
    ['game:speed_run', { ...game, time: 25 }],
  ])
  expect(controller.read().summary).toMatchObject({ timeSeconds: 25, scoreGain: 75, totalScoreAfter: 75 })
  expect(sudokuProfile.read()).toEqual({ totalScore: 75, completed: { easy: 1, medium: 0, hard: 0 }, rank: '青铜' })
  expect(GameRecordsStore.loadSudokuRecords()).toMatchObject([{ timeSeconds: 25, score: 75, totalScore: 75 }])
  expect(GameRecordsStore.loadGameTimeTotals().totalsMs.sudoku).toBeCloseTo(25_400)
})

test('fills in the cell of a hint', async () => {
  const { controller } = await openController(async () => ({ puzzle: puzzle('00', ...SWAPPABLE) }))
  controller.suggest()
  expect(controller.read().hint).toMatchObject({ row: 0, col: 0, candidates: [5] })
  controller.fillOne()
  expect(controller.read().grid[0]![0]).toBe(5)
})

test('discards a hint when the grid changes', async () => {
  const { controller } = await openController(async () => ({ puzzle: puzzle(...SWAPPABLE) }))
  // Selects the cell 03, which can be a 6 or a 7.
  controller.suggest()
  controller.enter(7)
  expect(controller.read()).toMatchObject({ hint: undefined, message: '' })
  // Now the cell beside it must be a 6.
  controller.fillOne()
  expect(controller.read().grid[0]!.slice(3, 5)).toEqual([7, 6])
})

test('adds only valid digits as notes, but can remove a note that has become invalid', async () => {
  const { controller } = await openController(async () => ({ puzzle: puzzle('00', ...SWAPPABLE) }))
  const notes = () => controller.read().notes[0]![3]
  controller.select({ row: 0, col: 3 })
  for (const digit of [1, 6, 7]) controller.toggleNote(digit)
  expect(notes()).toEqual([6, 7])
  controller.select({ row: 0, col: 4 })
  controller.enter(7)
  controller.select({ row: 0, col: 3 })
  controller.toggleNote(7)
  expect(notes()).toEqual([6])
  controller.toggleNote(7)
  expect(notes()).toEqual([6])
})

test('without a worker, generates the puzzle on the main thread', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { controller } = await openController(() => Promise.reject(new Error('no worker')))
  expect(controller.read().generating).toBeUndefined()
  expect(hasUniqueSolution(controller.read().initial.flat())).toBe(true)
})

test('restores a replaced puzzle, without counting the time in between', async () => {
  const { controller } = await openController(async ({ difficulty }) => ({
    puzzle: { ...puzzle('00', '88'), difficulty },
  }))
  controller.fillOne()
  const begun = controller.read()
  const restorePrevious = controller.start('medium')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(controller.read().difficulty).toBe('medium')
  restorePrevious!()
  expect(controller.read()).toEqual({ ...begun, startedAt: begun.startedAt! + 10_000 })
})
