import { Chess } from 'chess.js'
import { expect, test } from 'vitest'
import { pickRandomScoredChessMove, pickScoredChessMove } from './movePickers'

const AFTER_E4_D5 = 'rnbqkbnr/ppp1pppp/8/3p4/4P3/8/PPPP1PPP/RNBQKBNR w KQkq - 0 2'
const CAPTURE = { from: 'e4', to: 'd5' }

test('both pickers prefer a capture', () => {
  expect(pickScoredChessMove(AFTER_E4_D5, 2)).toMatchObject(CAPTURE)
  const moves = new Chess(AFTER_E4_D5).moves({ verbose: true })
  expect(pickRandomScoredChessMove(moves, () => 0.5)).toMatchObject(CAPTURE)
})
