import { expect, test } from 'vitest'
import { listMoves, type Position, play, readPosition } from './board'
import { playChessMove } from './rules'
import { findChessMove } from './search'

function countMoves(position: Position, depth: number): number {
  if (depth === 0) return 1
  let count = 0
  for (const move of listMoves(position)) {
    const undo = play(position, move)
    if (!undo) continue
    count += countMoves(position, depth - 1)
    undo()
  }
  return count
}

// Published perft results: the number of positions by depth.
test.each([
  ['rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1', [20, 400, 8902, 197281]],
  ['r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq - 0 1', [48, 2039, 97862]],
  ['8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - - 0 1', [14, 191, 2812, 43238]],
  ['r3k2r/Pppp1ppp/1b3nbN/nP6/BBP1P3/q4N2/Pp1P2PP/R2Q1RK1 w kq - 0 1', [6, 264, 9467]],
  ['rnbq1k1r/pp1Pbppp/2p5/8/2B5/8/PPP1NnPP/RNBQK2R w KQ - 1 8', [44, 1486, 62379]],
])('matches the perft results of %s', (fen, counts) => {
  const position = readPosition(fen)
  expect(counts.map((_, index) => countMoves(position, index + 1))).toEqual(counts)
})

test.each([1, 2, 3])('at depth %i, finds mates, promotes pawns and avoids losing captures', (depth) => {
  expect(findChessMove('6k1/5ppp/8/8/8/8/8/R3K3 w - - 0 1', depth)).toMatchObject({ from: 'a1', to: 'a8' })
  // The pawn that the queen could take is guarded.
  expect(findChessMove('4k3/2p5/3p4/8/8/8/3Q4/4K3 w - - 0 1', depth)).not.toMatchObject({ to: 'd6' })
  expect(findChessMove('8/P7/8/8/8/8/8/k1K5 w - - 0 1', depth)).toMatchObject({ from: 'a7', promotion: 'q' })
})

test('returns no move in a stalemate', () => {
  expect(findChessMove('7k/5Q2/6K1/8/8/8/8/8 b - - 0 1', 3)).toBeUndefined()
})

// The knights on c3 and e3 attack b5 and f5.
test.each([
  ['the queen, not the rook', '1r3q2', 'f5'],
  ['the rook, not the knight', '1r3n2', 'b5'],
  ['the knight, not the pawn', '1p3n2', 'f5'],
])('captures %s', (_, rank, to) => {
  expect(findChessMove(`4k3/8/8/${rank}/8/2N1N3/8/4K3 w - - 0 1`, 2)).toMatchObject({ to })
})

test('with a leeway, varies its moves, but always takes a free queen and finds a mate', () => {
  const leeway = 250
  /** The targets of the moves for 40 different random numbers. */
  const choose = (fen: string) =>
    new Set(Array.from({ length: 40 }, (_, draw) => findChessMove(fen, 1, [], () => draw / 40, leeway)!.to))
  expect(choose('4k3/8/8/8/8/8/4P3/4K3 w - - 0 1').size).toBeGreaterThan(4)
  expect(choose('4k3/8/8/3q4/4P3/8/8/4K3 w - - 0 1')).toEqual(new Set(['d5']))
  expect(choose('6k1/5ppp/8/8/8/8/8/R3K3 w - - 0 1')).toEqual(new Set(['a8']))
})

test('avoids repeating a position when it is ahead', () => {
  const winning = '7k/8/8/8/8/8/6PP/3Q2K1 w - - 0 1'
  const best = findChessMove(winning, 2, [], () => 0)!
  const after = playChessMove(winning, best)!.fen
  expect(findChessMove(winning, 2, [after], () => 0)).not.toEqual(best)
})
