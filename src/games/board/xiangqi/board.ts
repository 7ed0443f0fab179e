/**
 * The board for rules and search: a flat array of 90 points, row by row. Row 0 is black's back row, row 9 is red's, and
 * column 0 is on red's left.
 */
export type Board = Uint8Array
/** The side of a piece and its kind, `RED | CHARIOT`; an empty point is 0. */
export type Piece = number
export type Side = 0 | 8

export const RED: Side = 0
export const BLACK: Side = 8

export const GENERAL = 1
export const CHARIOT = 2
export const CANNON = 3
export const HORSE = 4
export const ELEPHANT = 5
export const ADVISOR = 6
export const SOLDIER = 7

const WIDTH = 9
const HEIGHT = 10
export const POINT_COUNT = WIDTH * HEIGHT

export const sideOf = (piece: Piece) => (piece & BLACK) as Side
export const kindOf = (piece: Piece) => piece & ~BLACK
export const opponentOf = (side: Side): Side => (side === RED ? BLACK : RED)

export const toIndex = (x: number, y: number) => y * WIDTH + x
export const toPoint = (index: number) => ({ x: index % WIDTH, y: Math.floor(index / WIDTH) })

export const isInPalace = (side: Side, x: number, y: number) => x >= 3 && x <= 5 && (side === RED ? y >= 7 : y <= 2)
export const hasCrossedRiver = (side: Side, y: number) => (side === RED ? y <= 4 : y >= 5)

/** A move packed into one number, which is faster than an object. */
export type Move = number
export const toMove = (from: number, to: number): Move => from * POINT_COUNT + to
export const fromOf = (move: Move) => Math.floor(move / POINT_COUNT)
export const toOf = (move: Move) => move % POINT_COUNT

/** The board after a move, legal or not. */
export const movePiece = (board: Board, from: number, to: number): Board => board.with(to, board[from]!).with(from, 0)

// --- precomputed targets of each piece on each point --------------------------------------------------------------

type Offset = readonly [dx: number, dy: number]
/** How a piece that doesn't slide moves: its offsets, and whether it may enter the target. */
type Leap = {
  offsets: (side: Side, y: number) => readonly Offset[]
  canEnter: (side: Side, x: number, y: number) => boolean
}

const RIGHT: Offset = [1, 0]
const LEFT: Offset = [-1, 0]
const DOWN: Offset = [0, 1]
const UP: Offset = [0, -1]

const diagonals = (dx: number, dy: number): readonly Offset[] => [
  [-dx, -dy],
  [-dx, dy],
  [dx, -dy],
  [dx, dy],
]
const HORSE_JUMPS = [...diagonals(2, 1), ...diagonals(2, 1).map(([dx, dy]): Offset => [dy, dx])]

const LEAPS: Readonly<Record<number, Leap>> = {
  [GENERAL]: { offsets: () => [UP, DOWN, LEFT, RIGHT], canEnter: isInPalace },
  [ADVISOR]: { offsets: () => diagonals(1, 1), canEnter: isInPalace },
  [ELEPHANT]: { offsets: () => diagonals(2, 2), canEnter: (side, _, y) => !hasCrossedRiver(side, y) },
  [HORSE]: { offsets: () => HORSE_JUMPS, canEnter: () => true },
  [SOLDIER]: {
    offsets: (side, y) => [side === RED ? UP : DOWN, ...(hasCrossedRiver(side, y) ? [LEFT, RIGHT] : [])],
    canEnter: () => true,
  },
}

const isOnBoard = (x: number, y: number) => x >= 0 && x < WIDTH && y >= 0 && y < HEIGHT
/** A table indexed by point. */
export const mapPoints = <T>(make: (x: number, y: number) => T): readonly T[] =>
  Array.from({ length: POINT_COUNT }, (_, index) => {
    const { x, y } = toPoint(index)
    return make(x, y)
  })

/**
 * The leaps of a piece from each point, as pairs: the point that must be empty, and the target. For a single step, the
 * first is the starting point itself.
 */
const tabulateLeaps = ({ offsets, canEnter }: Leap, side: Side) =>
  mapPoints((x, y) =>
    offsets(side, y)
      .filter(([dx, dy]) => isOnBoard(x + dx, y + dy) && canEnter(side, x + dx, y + dy))
      .flatMap(([dx, dy]) => [toIndex(x + Math.trunc(dx / 2), y + Math.trunc(dy / 2)), toIndex(x + dx, y + dy)]),
  )

const KINDS = [GENERAL, CHARIOT, CANNON, HORSE, ELEPHANT, ADVISOR, SOLDIER]

/** A table indexed by `Piece`. */
export function mapPieces<T>(make: (kind: number, side: Side) => T): readonly T[] {
  const table: T[] = []
  for (const side of [RED, BLACK]) for (const kind of KINDS) table[side | kind] = make(kind, side)
  return table
}

export const LEAPS_OF = mapPieces((kind, side) => (LEAPS[kind] ? tabulateLeaps(LEAPS[kind], side) : undefined))

/** The leaps by which a side attacks each point, as triples: piece, point that must be empty, starting point. */
const tabulateAttacks = (by: Side) => {
  const attacks = mapPoints<number[]>(() => [])
  for (const kind of KINDS) {
    LEAPS_OF[by | kind]?.forEach((leaps, from) => {
      for (let at = 0; at < leaps.length; at += 2) attacks[leaps[at + 1]!]!.push(by | kind, leaps[at]!, from)
    })
  }
  return attacks
}
const ATTACKS = { [RED]: tabulateAttacks(RED), [BLACK]: tabulateAttacks(BLACK) }

/** The points to the right, to the left, down and up (in this order), from each point outwards. */
export const RAYS = mapPoints((x, y) =>
  [RIGHT, LEFT, DOWN, UP].map(([dx, dy]) => {
    const ray: number[] = []
    for (let step = 1; isOnBoard(x + dx * step, y + dy * step); step++) ray.push(toIndex(x + dx * step, y + dy * step))
    return ray
  }),
)
const FILE_RAYS = RAYS.map(([, , down, up]) => [down!, up!])

// --- moves --------------------------------------------------------------------------------------------------------

const isPieceOf = (board: Board, index: number, side: Side) => board[index] !== 0 && sideOf(board[index]!) === side

/** Adds the pseudo-legal targets of a piece: its own general may be left in check. */
function addTargets(board: Board, from: number, targets: number[]) {
  const piece = board[from]!
  const side = sideOf(piece)
  const kind = kindOf(piece)
  if (kind === CHARIOT || kind === CANNON) {
    for (const ray of RAYS[from]!) addSlides(board, ray, side, kind === CANNON, targets)
    return
  }
  const leaps = LEAPS_OF[piece]![from]!
  for (let at = 0; at < leaps.length; at += 2) {
    const over = leaps[at]!
    const to = leaps[at + 1]!
    if ((over === from || board[over] === 0) && !isPieceOf(board, to, side)) targets.push(to)
  }
  if (kind !== GENERAL) return
  // A general can capture the other one along a file without pieces between them.
  for (const ray of FILE_RAYS[from]!) {
    const to = findFirstPiece(board, ray)
    if (board[to] === (GENERAL | opponentOf(side))) targets.push(to)
  }
}

function addSlides(board: Board, ray: readonly number[], side: Side, isCannon: boolean, targets: number[]) {
  let isBehindScreen = false
  for (const to of ray) {
    if (board[to] === 0) {
      if (!isBehindScreen) targets.push(to)
    } else if (isCannon && !isBehindScreen) {
      isBehindScreen = true
    } else {
      if (!isPieceOf(board, to, side)) targets.push(to)
      return
    }
  }
}

/** The first point with a piece on it, or −1. */
export function findFirstPiece(board: Board, points: readonly number[]): number {
  for (const point of points) if (board[point] !== 0) return point
  return -1
}

/** Where a side's general stands, or −1. */
export const findGeneral = (board: Board, side: Side) => board.indexOf(GENERAL | side)

export function isSquareAttacked(board: Board, index: number, by: Side): boolean {
  const chariot = CHARIOT | by
  const cannon = CANNON | by
  for (const ray of RAYS[index]!) {
    let isBehindScreen = false
    for (const point of ray) {
      const piece = board[point]!
      if (piece === 0) continue
      if (piece === (isBehindScreen ? cannon : chariot)) return true
      if (isBehindScreen) break
      isBehindScreen = true
    }
  }
  const attacks = ATTACKS[by][index]!
  for (let at = 0; at < attacks.length; at += 3) {
    const from = attacks[at + 2]!
    if (board[from] !== attacks[at]) continue
    const over = attacks[at + 1]!
    if (over === from || board[over] === 0) return true
  }
  // A general attacks only the other one, along a file without pieces between them.
  const isGeneral = board[index] === (GENERAL | opponentOf(by))
  return isGeneral && FILE_RAYS[index]!.some((ray) => board[findFirstPiece(board, ray)] === (GENERAL | by))
}

/** A side without a general counts as in check. */
export function isInCheck(board: Board, side: Side): boolean {
  const general = findGeneral(board, side)
  return general < 0 || isSquareAttacked(board, general, opponentOf(side))
}

/**
 * The legal moves of a side, in the order of their starting points. Tries them on `board` itself, but restores it. An
 * `atMost` of 1 is enough to check whether there is a legal move.
 */
export function generateLegalMoves(board: Board, side: Side, atMost = Number.POSITIVE_INFINITY): Move[] {
  const legal: Move[] = []
  const general = findGeneral(board, side)
  if (general < 0) return legal
  const targets: number[] = []
  for (let from = 0; from < POINT_COUNT; from++) {
    if (!isPieceOf(board, from, side)) continue
    const piece = board[from]!
    targets.length = 0
    addTargets(board, from, targets)
    for (const to of targets) {
      const captured = board[to]!
      board[to] = piece
      board[from] = 0
      const isLegal = !isSquareAttacked(board, from === general ? to : general, opponentOf(side))
      board[from] = piece
      board[to] = captured
      if (!isLegal) continue
      legal.push(toMove(from, to))
      if (legal.length >= atMost) return legal
    }
  }
  return legal
}
