/** The chess move pickers of the test page. No game uses them. */

import { Chess, type Move } from 'chess.js'

export type PickedMove = { from: string; to: string; score: number }

const CAPTURE_VALUES: Readonly<Record<string, number>> = { p: 1, n: 3, b: 3, r: 5, q: 9 }
const CENTRE = ['d4', 'd5', 'e4', 'e5']

/** Prefers valuable captures, then the centre, then pieces to pawns. Never looks ahead; `depth` 1 adds randomness. */
export function pickScoredChessMove(fen: string, depth: number, random = Math.random): PickedMove | undefined {
  return pickBest(new Chess(fen).moves({ verbose: true }), ({ captured, to, piece }) => {
    const gain = captured ? 10 * CAPTURE_VALUES[captured]! : 0
    const positional = (CENTRE.includes(to) ? 2 : 0) + (piece === 'p' ? 0 : 1)
    return gain + positional + (depth === 1 ? 5 * random() : 0)
  })
}

/** Fallback without an engine: a random move, more often to the centre, but always a capture if there is one. */
export const pickRandomScoredChessMove = (moves: readonly Move[], random = Math.random): PickedMove | undefined =>
  pickBest(
    moves,
    ({ captured, to, piece }) =>
      10 * random() + (captured ? 20 : 0) + (CENTRE.includes(to) ? 5 : 0) + (piece === 'p' ? 0 : 3),
  )

/** Returns the move with the highest score; of equal ones, the first. */
function pickBest(moves: readonly Move[], scoreMove: (move: Move) => number): PickedMove | undefined {
  const scored = moves.map((move) => ({ from: move.from, to: move.to, score: scoreMove(move) }))
  return scored.length > 0 ? scored.reduce((best, move) => (move.score > best.score ? move : best)) : undefined
}
