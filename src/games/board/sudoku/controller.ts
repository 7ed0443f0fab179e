/** State and actions of a sudoku, from generating the puzzle to scoring the solution. */

import { SPEED_RUN_SECONDS } from '@/services/games/achievements'
import { endGame } from '@/services/games/endGame'
import type { Engine } from '@/services/games/engine'
import { GAME_EVENTS, gameEventBus, gameEvents } from '@/services/games/eventBus'
import type { GameClock } from '@/services/games/gameClock'
import { createRecordId, GameRecordsStore } from '@/services/games/gameRecords'
import { latestRequest } from '@/utils/latestRequest'
import { toggleListItem } from '@/utils/lists'
import { clamp } from '@/utils/numbers'
import { observable } from '@/utils/observable'
import { generateSudokuPuzzle, type SudokuDifficulty, type SudokuPuzzle } from './generator'
import {
  findSudokuHint,
  isSudokuSolved,
  isValidSudokuPlacement,
  type SudokuGrid,
  type SudokuHint,
  type SudokuPosition,
} from './rules'
import { addSudokuScore, scoreSudoku, sudokuProfile } from './stats'

export type SudokuRequest = { difficulty: SudokuDifficulty }
export type SudokuReply = { puzzle: SudokuPuzzle }

export type SudokuCompletionSummary = {
  /** Whole seconds. */
  timeSeconds: number
  scoreGain: number
  totalScoreBefore: number
  totalScoreAfter: number
  rankAfter: string
}

export type SudokuPlay = {
  difficulty: SudokuDifficulty
  /** The given digits, which never change. */
  initial: SudokuGrid
  grid: SudokuGrid
  /** The user's notes in each cell. An entered digit only hides them. */
  notes: readonly (readonly (readonly number[])[])[]
  activeCell?: SudokuPosition
  /** Briefly `true` after an invalid digit, to highlight the active cell. */
  isDigitInvalid?: boolean
  hint?: SudokuHint
  message: string
  /** The difficulty of the puzzle that is being generated. */
  generating?: SudokuDifficulty
  isFinished: boolean
  /** Time of the first change, on the `GameClock`. */
  startedAt?: number
  summary?: SudokuCompletionSummary
}

const REPLY_TIMEOUT_MS = 3000
const INVALID_DIGIT_MS = 300

const emptyGrid = <T>(value: T) => Array.from({ length: 9 }, () => Array<T>(9).fill(value))

const setCell = <T>(grid: readonly (readonly T[])[], { row, col }: SudokuPosition, value: T) =>
  grid.with(row, grid[row]!.with(col, value))

const openPuzzle = (difficulty: SudokuDifficulty, initial: SudokuGrid): SudokuPlay => ({
  difficulty,
  initial,
  grid: initial,
  notes: emptyGrid([]),
  message: '',
  isFinished: false,
})

/** The next empty cell, wrapping around at the end; `undefined` if there is no other. */
function findNextEmpty(grid: SudokuGrid, { row, col }: SudokuPosition): SudokuPosition | undefined {
  const cells = grid.flat()
  const current = 9 * row + col
  const next = [...cells.keys()].map((step) => (current + 1 + step) % cells.length).find((cell) => !cells[cell])
  return next === undefined || next === current ? undefined : { row: Math.floor(next / 9), col: next % 9 }
}

type ControllerParts = { clock: GameClock; engine: Engine<SudokuRequest, SudokuReply> }

export function createSudokuController({ clock, engine }: ControllerParts) {
  const { read, change, subscribe } = observable<SudokuPlay>({
    ...openPuzzle('easy', emptyGrid(0)),
    generating: 'easy',
  })
  const request = latestRequest()
  const update = (changes: Partial<SudokuPlay>) => change((play) => ({ ...play, ...changes }))

  const generate = async (difficulty: SudokuDifficulty) => {
    const isLatest = request.begin()
    update({ generating: difficulty, message: '生成题目中…' })
    const puzzle = await askForPuzzle(difficulty)
    if (isLatest()) change(() => openPuzzle(puzzle.difficulty, puzzle.initial))
  }
  const askForPuzzle = async (difficulty: SudokuDifficulty) => {
    try {
      return (await engine.ask({ difficulty }, REPLY_TIMEOUT_MS)).puzzle
    } catch (error) {
      console.warn('The sudoku worker failed, generating on the main thread:', error)
      return generateSudokuPuzzle(difficulty)
    }
  }

  const isInactive = () => !!read().generating || read().isFinished
  const canChange = ({ row, col }: SudokuPosition) => !isInactive() && !read().initial[row]![col]
  /** Changes a cell, and clears the outdated hint and message. The last missing digit ends the game. */
  const fill = (cell: SudokuPosition, digit: number, changes: Partial<SudokuPlay> = {}) => {
    const { grid, startedAt = clock.now() } = read()
    const next = setCell(grid, cell, digit)
    update({ grid: next, startedAt, hint: undefined, message: '', ...changes })
    if (isSudokuSolved(next)) complete(startedAt)
  }
  const complete = (startedAt: number) => {
    update({ isFinished: true })
    finishSudoku(read(), (clock.now() - startedAt) / 1000, (summary) =>
      update({ summary, message: `完成！得分 +${summary.scoreGain}` }),
    )
  }
  const showHint = (hint: SudokuHint, message: string) =>
    update({ hint, activeCell: { row: hint.row, col: hint.col }, message })

  return {
    read,
    subscribe,
    /** Generates a new puzzle. Returns a function that restores an unfinished old one. */
    start(difficulty: SudokuDifficulty): (() => void) | undefined {
      const [previous, leftAt] = [read(), clock.now()]
      void generate(difficulty)
      const { startedAt } = previous
      if (startedAt === undefined || previous.isFinished || previous.generating) return
      return () => {
        request.cancel()
        change(() => ({ ...previous, startedAt: startedAt + clock.now() - leftAt }))
      }
    },
    select: (activeCell: SudokuPosition) => update({ activeCell, isDigitInvalid: false }),
    moveSelection(down: number, right: number) {
      const { activeCell } = read()
      if (!activeCell) return
      update({ activeCell: { row: clamp(activeCell.row + down, 0, 8), col: clamp(activeCell.col + right, 0, 8) } })
    },
    /** Enters a digit and selects the next empty cell. Returns `false` if the digit is invalid there. */
    enter(digit: number): boolean {
      const { activeCell, grid } = read()
      if (!activeCell || !canChange(activeCell)) return true
      if (!isValidSudokuPlacement(grid, activeCell.row, activeCell.col, digit)) {
        update({ isDigitInvalid: true })
        clock.after(INVALID_DIGIT_MS, () => update({ isDigitInvalid: false }))
        return false
      }
      fill(activeCell, digit, { activeCell: findNextEmpty(grid, activeCell) ?? activeCell })
      return true
    },
    erase() {
      const { activeCell } = read()
      if (activeCell && canChange(activeCell)) fill(activeCell, 0)
    },
    /** Adds only valid digits as notes, but can remove a note that has become invalid. */
    toggleNote(digit: number) {
      const { activeCell, grid, notes, startedAt = clock.now() } = read()
      if (!activeCell || !canChange(activeCell)) return
      const noted = notes[activeCell.row]![activeCell.col]!
      if (!noted.includes(digit) && !isValidSudokuPlacement(grid, activeCell.row, activeCell.col, digit)) return
      // Sorts as text, which is right for single digits.
      const next = toggleListItem(noted, digit).sort()
      update({ notes: setCell(notes, activeCell, next), startedAt })
    },
    suggest() {
      if (isInactive()) return
      const hint = findSudokuHint(read().grid)
      if (hint) showHint(hint, `AI 指引：${hint.message}`)
      else update({ hint: undefined, message: 'AI 未找到可用提示，可能已完成或当前局面异常' })
    },
    fillOne() {
      if (isInactive()) return
      const { hint = findSudokuHint(read().grid), notes } = read()
      if (!hint) return update({ message: '当前没有可自动填写的提示' })
      const [digit, another] = hint.candidates
      if (another) return showHint(hint, '当前提示不是唯一值，请先根据候选缩小范围')
      const cell = { row: hint.row, col: hint.col }
      fill(cell, digit!, {
        notes: setCell(notes, cell, []),
        activeCell: cell,
        message: `AI 已填入 R${cell.row + 1}C${cell.col + 1} = ${digit}`,
      })
    },
    /** A running puzzle is never solved: `fill` ends it with the last digit. */
    check() {
      if (!isInactive()) update({ message: '还有空格或重复，请检查' })
    },
    closeSummary: () => update({ summary: undefined }),
    /** Starts or resumes the game. Returns a function that pauses it. */
    open() {
      engine.start()
      const { generating } = read()
      if (generating) void generate(generating)
      return () => {
        request.cancel()
        engine.stop()
      }
    },
  }
}

function finishSudoku(
  { difficulty, notes }: SudokuPlay,
  seconds: number,
  show: (summary: SudokuCompletionSummary) => void,
) {
  const timeSeconds = Math.round(seconds)
  const score = scoreSudoku(difficulty, seconds)
  const before = sudokuProfile.read()
  const after = addSudokuScore(before, difficulty, score)
  void endGame({
    record: () =>
      GameRecordsStore.saveSudokuRecord({
        id: createRecordId(),
        createdAt: Date.now(),
        difficulty,
        timeSeconds,
        score,
        rank: after.rank,
        totalScore: after.totalScore,
      }),
    gameId: 'sudoku',
    playedMs: seconds * 1000,
    statistics: () => void sudokuProfile.write(after),
    report: () => {
      const game = { gameId: 'sudoku', difficulty }
      gameEvents.gameWon({ ...game, score })
      gameEvents.gameCompleted({ ...game, result: 'win', score, duration: timeSeconds })
      gameEvents.scoreUpdated(score)
      if (notes.flat(2).length === 0) gameEventBus.emit(GAME_EVENTS.PERFECT_GAME, game)
      if (seconds <= SPEED_RUN_SECONDS) {
        gameEventBus.emit(GAME_EVENTS.SPEED_RUN_COMPLETED, { ...game, time: timeSeconds })
      }
    },
    show: () =>
      show({
        timeSeconds,
        scoreGain: score,
        totalScoreBefore: before.totalScore,
        totalScoreAfter: after.totalScore,
        rankAfter: after.rank,
      }),
  })
}
