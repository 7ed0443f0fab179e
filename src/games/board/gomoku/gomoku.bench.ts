import type { GomokuCells } from './rules'
import { pickGomokuMove } from './search'

const STONES = { b: 'black', w: 'white', '.': null } as const
const MIDDLE = ['..b.w.', '.bwb..', 'w.bwb.', '.bww..', '..wb.w', '.b..w.']

const LINES = 24
const MARGIN = (LINES - MIDDLE.length) / 2

/** A game of seventeen stones in the middle of the largest board. */
const board: GomokuCells = Array.from({ length: LINES }, (_, row) =>
  [...(MIDDLE[row - MARGIN] ?? '').padStart(LINES - MARGIN, '.').padEnd(LINES, '.')].map(
    (cell) => STONES[cell as keyof typeof STONES],
  ),
)

export const benchmarks = {
  'hard gomoku moves on 24 lines': { operations: 1, run: () => pickGomokuMove(board, 'hard', 'black') },
}
