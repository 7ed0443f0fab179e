import type { GomokuCells } from './rules'
import { pickGomokuMove } from './search'

const STONES = { b: 'black', w: 'white', '.': null } as const
const MIDDLE = ['..b.w.', '.bwb..', 'w.bwb.', '.bww..', '..wb.w', '.b..w.']

/** A game of seventeen stones in the middle of the largest board. */
const board: GomokuCells = Array.from({ length: 24 }, (_, row) =>
  [...(MIDDLE[row - 9] ?? '').padStart(15, '.').padEnd(24, '.')].map((cell) => STONES[cell as keyof typeof STONES]),
)

export const benchmarks = {
  'hard gomoku moves on 24 lines': { operations: 1, run: () => pickGomokuMove(board, 'hard', 'black') },
}
