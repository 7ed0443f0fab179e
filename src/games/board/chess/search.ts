/** Alpha-beta search to a fixed depth, followed by a quiescence search of captures and promotions. */

import {
  BISHOP,
  BOARD_END,
  fromOf,
  isInCheck,
  KING,
  KNIGHT,
  listMoves,
  type Move,
  nameMove,
  PAWN,
  type Position,
  PROMOTION_SHIFT,
  play,
  QUEEN,
  ROOK,
  readPosition,
  toOf,
} from './board'

export type ChessMove = { from: string; to: string; promotion?: string }

/** Centipawns by kind of piece. Both sides always have a king, so it needs no value. */
const VALUES = [0, 100, 320, 330, 500, 900, 0]
const MATE = 100_000
const DRAW = 0
/** Below this total value of both sides' pieces, without pawns, kings belong in the centre. */
const ENDGAME_VALUE = 2600

/** How near a square is to the middle, from 0 in a corner to 6. */
const CENTRALITY = Array.from({ length: 128 }, (_, square) => {
  const [file, rank] = [square & 7, (square >> 4) & 7]
  return Math.min(file, 7 - file) + Math.min(rank, 7 - rank)
})

/** Values of a pawn by rank, counted from its own side. */
const PAWN_PROGRESS = [0, 0, 2, 8, 16, 40, 90, 0]

/** Piece-square value, which is added to the value of the piece. */
function scoreSquare(kind: number, square: number, isWhite: boolean): number {
  const rank = isWhite ? square >> 4 : 7 - (square >> 4)
  const centrality = CENTRALITY[square]!
  if (kind === PAWN) {
    const file = square & 7
    const isCentral = file === 3 || file === 4
    return PAWN_PROGRESS[rank]! + (isCentral ? 4 * rank : 0)
  }
  if (kind === KNIGHT) return 8 * centrality - 24
  if (kind === BISHOP) return 4 * centrality + (rank === 0 ? -12 : 0)
  if (kind === ROOK) return rank === 6 ? 20 : centrality
  return kind === QUEEN ? 2 * centrality : 0
}
const toTable = (isWhite: boolean) =>
  VALUES.map((value, kind) => Array.from({ length: 128 }, (_, square) => value + scoreSquare(kind, square, isWhite)))
const [WHITE_WORTH, BLACK_WORTH] = [toTable(true), toTable(false)]

/** From the view of the side to move. */
function evaluate({ board, side, kings }: Position): number {
  let score = 0
  let pieces = 0
  for (let square = 0; square < BOARD_END; square++) {
    if (square & 0x88) {
      // Off the board. The loop then continues with the next rank.
      square += 7
      continue
    }
    const piece = board[square]!
    if (piece > 0) score += WHITE_WORTH[piece]![square]!
    else if (piece < 0) score -= BLACK_WORTH[-piece]![square]!
    if (piece > PAWN || piece < -PAWN) pieces += VALUES[Math.abs(piece)]!
  }
  const centralKingValue = pieces < ENDGAME_VALUE ? 10 : -10
  score += centralKingValue * (CENTRALITY[kings[0]]! - CENTRALITY[kings[1]]!)
  return score * side
}

/** Sorts every capture before the quiet moves. */
const CAPTURE_PRIORITY = 1000
/** Multiplied by the kind of the new piece, so that a queen comes first. */
const PROMOTION_PRIORITY = 1000
/** More than the value of a queen. */
const KING_AS_ATTACKER = 1000

/**
 * Promotions and valuable captures first, so that alpha-beta prunes most of the other moves. Of captures of the same
 * piece, the one by the least valuable piece comes first. `random` shuffles moves of the same priority.
 */
function sortMoves(moves: Move[], { board }: Position, random?: () => number): Move[] {
  const priorityOf = (move: Move) => {
    const captured = Math.abs(board[toOf(move)]!)
    const piece = Math.abs(board[fromOf(move)]!)
    const gain = captured
      ? 10 * VALUES[captured]! - (piece === KING ? KING_AS_ATTACKER : VALUES[piece]!) + CAPTURE_PRIORITY
      : 0
    return gain + (move >> PROMOTION_SHIFT) * PROMOTION_PRIORITY + (random?.() ?? 0)
  }
  const scored = moves.map((move) => ({ move, priority: priorityOf(move) }))
  return scored.sort((first, second) => second.priority - first.priority).map(({ move }) => move)
}

/** Negamax: the score for the side to move, exact only between `low` and `high`. In check, searches beyond `depth`. */
function negamax(position: Position, depth: number, low: number, high: number, ply: number): number {
  const isChecked = isInCheck(position)
  const searchesAllMoves = depth > 0 || isChecked
  // In check, a side without a legal move is mated. Later mates score better for it.
  let best = searchesAllMoves ? -MATE + ply : evaluate(position)
  if (best >= high) return best
  // Only a search of all moves can detect mate and stalemate.
  let hasMove = !searchesAllMoves
  for (const move of sortMoves(listMoves(position, !searchesAllMoves), position)) {
    const undo = play(position, move)
    if (!undo) continue
    hasMove = true
    const score = -negamax(position, depth - 1, -high, -Math.max(low, best), ply + 1)
    undo()
    if (score > best) best = score
    if (best >= high) return best
  }
  return hasMove || isChecked ? best : DRAW
}

/** Without castling and en passant rights, which rarely distinguish two positions of a game. */
const toKey = ({ board, side }: Position) => `${board}${side}`

/**
 * Returns the best move, or `undefined` if there is no legal one. Repeating one of the `earlier` positions scores as a
 * draw. `random` breaks ties; with a `leeway`, in centipawns, it picks among all moves at most that much worse than the
 * best.
 */
export function findChessMove(
  fen: string,
  depth: number,
  earlier: readonly string[] = [],
  random = Math.random,
  leeway = 0,
): ChessMove | undefined {
  const position = readPosition(fen)
  const known = new Set(earlier.map((past) => toKey(readPosition(past))))
  const scored: { score: number; move: Move }[] = []
  let best = Number.NEGATIVE_INFINITY
  for (const move of sortMoves(listMoves(position), position, random)) {
    const undo = play(position, move)
    if (!undo) continue
    // With a leeway, the scores of all moves must be exact.
    const high = leeway > 0 ? MATE : -best
    const isRepetition = known.has(toKey(position))
    const score = isRepetition ? DRAW : -negamax(position, depth - 1, -MATE, high, 1)
    undo()
    scored.push({ score, move })
    best = Math.max(best, score)
  }
  const choice = scored.filter(({ score }) => score >= best - leeway)
  // Without a leeway, the first of them is the best: the scores of later moves are only upper bounds.
  const chosen = choice[leeway > 0 ? Math.floor(random() * choice.length) : 0]
  return chosen && nameMove(chosen.move)
}
