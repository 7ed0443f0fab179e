/**
 * A position for the search, as a 0x88 board: 16 numbers a rank, of which the last eight are off the board. Pieces are
 * positive for white and negative for black. The game itself uses chess.js instead.
 */
export type Position = {
  board: Int8Array
  side: Side
  /** Castling rights as bits: K, Q, k, q. */
  castling: number
  /** The en passant target square, or -1. */
  enPassantSquare: number
  /** The squares of the kings, white's first. */
  kings: [white: number, black: number]
}
export type Side = 1 | -1
/** Seven bits for `from`, seven for `to`, then the promotion. */
export type Move = number
export const PROMOTION_SHIFT = 14

export const [PAWN, KNIGHT, BISHOP, ROOK, QUEEN, KING] = [1, 2, 3, 4, 5, 6] as const
const LETTERS = ' pnbrqk'
/** One more than the last square, h8. */
export const BOARD_END = 120

export const fromOf = (move: Move) => move & 127
export const toOf = (move: Move) => (move >> 7) & 127
const promotionOf = (move: Move) => move >> PROMOTION_SHIFT
const createMove = (from: number, to: number, promotion = 0): Move => from | (to << 7) | (promotion << PROMOTION_SHIFT)

const nameSquare = (square: number) => 'abcdefgh'[square & 7]! + ((square >> 4) + 1)
const readSquare = (name: string) => 'abcdefgh'.indexOf(name[0]!) + 16 * (Number(name[1]) - 1)
export const nameMove = (move: Move) => ({
  from: nameSquare(fromOf(move)),
  to: nameSquare(toOf(move)),
  promotion: promotionOf(move) ? LETTERS[promotionOf(move)] : undefined,
})

const CASTLING_LETTERS = 'KQkq'
/** White's castling rights. Black's are the next two bits. */
const KING_SIDE = 1
const QUEEN_SIDE = 2
/** The castling rights that are lost when a piece leaves or enters a square. */
const RIGHTS_OF_SQUARE: Readonly<Record<number, number>> = {
  [readSquare('h1')]: KING_SIDE,
  [readSquare('a1')]: QUEEN_SIDE,
  [readSquare('e1')]: KING_SIDE | QUEEN_SIDE,
  [readSquare('h8')]: KING_SIDE << 2,
  [readSquare('a8')]: QUEEN_SIDE << 2,
  [readSquare('e8')]: (KING_SIDE | QUEEN_SIDE) << 2,
}

export function readPosition(fen: string): Position {
  const [rows = '', side, castling = '', enPassant = '-'] = fen.split(' ')
  const position: Position = {
    board: new Int8Array(128),
    side: side === 'w' ? 1 : -1,
    castling: [...CASTLING_LETTERS].reduce(
      (rights, letter, bit) => rights | (castling.includes(letter) ? 1 << bit : 0),
      0,
    ),
    enPassantSquare: enPassant === '-' ? -1 : readSquare(enPassant),
    kings: [-1, -1],
  }
  for (const [row, letters] of rows.split('/').entries()) {
    let square = 16 * (7 - row)
    for (const letter of letters) {
      const kind = LETTERS.indexOf(letter.toLowerCase())
      if (kind < 0) {
        square += Number(letter)
        continue
      }
      const isWhite = letter !== letter.toLowerCase()
      position.board[square] = isWhite ? kind : -kind
      if (kind === KING) position.kings[isWhite ? 0 : 1] = square
      square++
    }
  }
  return position
}

/** Steps from one square to another; 16 is one rank up. */
const STRAIGHT = [16, -16, 1, -1]
const DIAGONAL = [17, 15, -15, -17]
const JUMPS = [33, 31, 18, 14, -14, -18, -31, -33]
const TWO_RANKS = 32
const ALL_WAYS = [...STRAIGHT, ...DIAGONAL]
const STEPS: Readonly<Record<number, readonly number[]>> = {
  [KNIGHT]: JUMPS,
  [BISHOP]: DIAGONAL,
  [ROOK]: STRAIGHT,
  [QUEEN]: ALL_WAYS,
  [KING]: ALL_WAYS,
}
const canSlide = (kind: number) => kind >= BISHOP && kind <= QUEEN
const isOffBoard = (square: number) => (square & 0x88) !== 0

function isAttacked(board: Int8Array, square: number, by: Side): boolean {
  // Pawns attack diagonally ahead.
  if (board[square - 15 * by] === PAWN * by || board[square - 17 * by] === PAWN * by) return true
  for (const step of JUMPS) if (board[square + step] === KNIGHT * by) return true
  for (const step of ALL_WAYS) {
    const isStraight = step === 16 || step === -16 || step === 1 || step === -1
    for (let target = square + step, distance = 1; !isOffBoard(target); target += step, distance++) {
      const piece = board[target]! * by
      if (piece === QUEEN || piece === (isStraight ? ROOK : BISHOP)) return true
      if (piece === KING && distance === 1) return true
      if (piece !== 0) break
    }
  }
  return false
}

const kingOf = ({ kings }: Position, side: Side) => kings[side === 1 ? 0 : 1]
export const isInCheck = (position: Position) =>
  isAttacked(position.board, kingOf(position, position.side), -position.side as Side)

/** Pseudo-legal moves; `play` rejects those that leave the king in check. `onlyForcing`: captures and promotions. */
export function listMoves(position: Position, onlyForcing = false): Move[] {
  const { board, side } = position
  const moves: Move[] = []
  for (let from = 0; from < BOARD_END; from++) {
    if (isOffBoard(from)) {
      // The loop then continues with the next rank.
      from += 7
      continue
    }
    const kind = board[from]! * side
    if (kind <= 0) continue
    if (kind === PAWN) {
      addPawnMoves(moves, position, from, onlyForcing)
      continue
    }
    for (const step of STEPS[kind]!) {
      for (let to = from + step; !isOffBoard(to); to += step) {
        const target = board[to]! * side
        if (target < 0 || (target === 0 && !onlyForcing)) moves.push(createMove(from, to))
        if (target !== 0 || !canSlide(kind)) break
      }
    }
  }
  if (!onlyForcing) addCastling(moves, position)
  return moves
}

function addPawnMoves(moves: Move[], { board, side, enPassantSquare }: Position, from: number, onlyForcing: boolean) {
  // Counted from 0 on the pawn's own side.
  const rank = side === 1 ? from >> 4 : 7 - (from >> 4)
  const add = (to: number) => {
    if (rank < 6) moves.push(createMove(from, to))
    else for (const piece of [QUEEN, ROOK, BISHOP, KNIGHT]) moves.push(createMove(from, to, piece))
  }
  const ahead = from + 16 * side
  if (board[ahead] === 0 && (!onlyForcing || rank === 6)) {
    add(ahead)
    if (rank === 1 && board[ahead + 16 * side] === 0) add(ahead + 16 * side)
  }
  for (const to of [ahead - 1, ahead + 1]) {
    if (!isOffBoard(to) && (board[to]! * side < 0 || to === enPassantSquare)) add(to)
  }
}

/** Doesn't check whether the king's target is attacked, as `play` does so for every move. */
function addCastling(moves: Move[], position: Position) {
  const { board, side, castling } = position
  const rights = side === 1 ? castling : castling >> 2
  if (!(rights & (KING_SIDE | QUEEN_SIDE))) return
  const king = kingOf(position, side)
  const opponent = -side as Side
  if (isAttacked(board, king, opponent)) return
  const isFree = (...squares: number[]) => squares.every((square) => board[square] === 0)
  if (rights & KING_SIDE && isFree(king + 1, king + 2) && !isAttacked(board, king + 1, opponent)) {
    moves.push(createMove(king, king + 2))
  }
  if (rights & QUEEN_SIDE && isFree(king - 1, king - 2, king - 3) && !isAttacked(board, king - 1, opponent)) {
    moves.push(createMove(king, king - 2))
  }
}

/** Plays a move on `position` itself. Returns a function that undoes it, or `undefined` if it is illegal. */
export function play(position: Position, move: Move): (() => void) | undefined {
  const { board, side, castling, enPassantSquare } = position
  const [from, to, promotion] = [fromOf(move), toOf(move), promotionOf(move)]
  const piece = board[from]!
  const captured = board[to]!
  const kind = piece * side
  const kingIndex = side === 1 ? 0 : 1
  const enPassantPawn = kind === PAWN && to === enPassantSquare ? to - 16 * side : -1
  const isCastling = kind === KING && Math.abs(to - from) === 2
  const [rookFrom, rookTo] = to > from ? [to + 1, to - 1] : [to - 2, to + 1]

  board[from] = 0
  board[to] = promotion ? promotion * side : piece
  if (enPassantPawn >= 0) board[enPassantPawn] = 0
  if (isCastling) {
    board[rookTo] = board[rookFrom]!
    board[rookFrom] = 0
  }
  if (kind === KING) position.kings[kingIndex] = to
  position.castling = castling & ~((RIGHTS_OF_SQUARE[from] ?? 0) | (RIGHTS_OF_SQUARE[to] ?? 0))
  position.enPassantSquare = kind === PAWN && Math.abs(to - from) === TWO_RANKS ? (from + to) / 2 : -1
  position.side = -side as Side

  const undo = () => {
    board[from] = piece
    board[to] = captured
    if (enPassantPawn >= 0) board[enPassantPawn] = -PAWN * side
    if (isCastling) {
      board[rookFrom] = board[rookTo]!
      board[rookTo] = 0
    }
    if (kind === KING) position.kings[kingIndex] = from
    position.castling = castling
    position.enPassantSquare = enPassantSquare
    position.side = side
  }
  if (!isAttacked(board, kingOf(position, side), position.side)) return undo
  undo()
}
