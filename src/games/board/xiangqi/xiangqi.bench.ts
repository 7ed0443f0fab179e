import { RED } from './board'
import { createInitialXiangqiState } from './rules'
import { findBestMove } from './search'

const { board } = createInitialXiangqiState()

export const benchmarks = {
  'first xiangqi moves, looking 4 ahead': {
    operations: 1,
    run: () => {
      findBestMove(board, RED, { maxDepth: 4, timeLimitMs: 60_000 })
    },
  },
}
