/** Scores positions for the search. A soldier is worth 100. */

import { clamp } from '@/utils/numbers'
import {
  ADVISOR,
  BLACK,
  type Board,
  CANNON,
  CHARIOT,
  ELEPHANT,
  findFirstPiece,
  GENERAL,
  HORSE,
  hasCrossedRiver,
  isInPalace,
  LEAPS_OF,
  mapPieces,
  mapPoints,
  RAYS,
  RED,
  type Side,
  SOLDIER,
} from './board'

/** Higher than any evaluation; the score of a missing general. */
export const MATE_SCORE = 1_000_000

export const XIANGQI_PIECE_VALUES: Readonly<Record<number, number>> = {
  [GENERAL]: 100_000,
  [CHARIOT]: 900,
  [CANNON]: 450,
  [HORSE]: 400,
  [ELEPHANT]: 220,
  [ADVISOR]: 220,
  [SOLDIER]: 100,
}

/** Total value of all pieces but the generals where the opening ends, and where the endgame begins. */
const OPENING_MATERIAL = 6000
const ENDGAME_MATERIAL = 2200

// --- piece-square values ------------------------------------------------------------------------------------------

const FILES = 9
const centrality = (x: number) => 4 - Math.abs(4 - x)

const heavyPlace = (side: Side, x: number, y: number) => 3 * centrality(x) + (hasCrossedRiver(side, y) ? 5 : 4)
const guardPlace = (side: Side, _: number, y: number) => {
  const hasLeftPalaceRows = side === RED ? y < 7 : y > 2
  return hasLeftPalaceRows ? -3 : 0
}

const PLACES: Readonly<Record<number, (side: Side, x: number, y: number) => number>> = {
  [SOLDIER]: (side, x, y) => {
    const advance = side === RED ? 9 - y : y
    const rowsFromPalaceEdge = Math.abs(advance - 7)
    const nearPalace = rowsFromPalaceEdge <= 2 ? 8 - 2 * rowsFromPalaceEdge : 0
    const across = hasCrossedRiver(side, y) ? 12 + nearPalace : 0
    return 4 * advance + 2 * centrality(x) + across
  },
  [HORSE]: (side, x, y) => 3 * (centrality(x) + 4 - Math.abs(4 - y)) + (hasCrossedRiver(side, y) ? 6 : 0),
  [CHARIOT]: heavyPlace,
  [CANNON]: heavyPlace,
  [ADVISOR]: guardPlace,
  [ELEPHANT]: guardPlace,
  [GENERAL]: (side, x, y) => {
    // Only in a loaded position.
    if (!isInPalace(side, x, y)) return -15
    return x === 4 ? 8 : 0
  },
}

const isHeavy = (kind: number) => kind === CHARIOT || kind === CANNON

/** How much a piece on this point adds to the attack. */
function getActivity(kind: number, side: Side, x: number, y: number): number {
  if (kind === SOLDIER) return x >= 3 && x <= 5 ? 12 : 0
  const attacks = (isHeavy(kind) || kind === HORSE) && hasCrossedRiver(side, y)
  const isCentral = isHeavy(kind) && x >= 2 && x <= 6
  return (attacks ? 20 : 0) + (isCentral ? 15 : 0)
}

/** A value for each piece on each point, negative for black. */
const tabulate = (value: (kind: number, side: Side, x: number, y: number) => number) =>
  mapPieces((kind, side) => mapPoints((x, y) => value(kind, side, x, y) * (side === RED ? 1 : -1)))

// Both sides have a general, so its value cancels out.
const WORTH = tabulate(
  (kind, side, x, y) => (kind === GENERAL ? 0 : XIANGQI_PIECE_VALUES[kind]!) + PLACES[kind]!(side, x, y),
)
const ACTIVITY = tabulate(getActivity)
const MATERIAL = mapPieces((kind) => (kind === GENERAL ? 0 : XIANGQI_PIECE_VALUES[kind]!))

// --- the position as a whole --------------------------------------------------------------------------------------

const RED_GENERAL = RED | GENERAL
const BLACK_GENERAL = BLACK | GENERAL
const RED_SOLDIER = RED | SOLDIER
const BLACK_SOLDIER = BLACK | SOLDIER

const SUPPORT_WEIGHT = 12
const THREAT_WEIGHT = 1.2

/** Number of each piece. Reused for every position, to avoid allocations. */
const counts = new Int8Array(MATERIAL.length)
/** Soldiers by file, with an empty file on either side of the board. */
const redSoldiers = new Int8Array(FILES + 2)
const blackSoldiers = new Int8Array(FILES + 2)

/** The score of a position for red; `activityScale` is the weight of the attack. */
export function evaluateXiangqiBoard(board: Board, activityScale = 1): number {
  counts.fill(0)
  redSoldiers.fill(0)
  blackSoldiers.fill(0)
  let redGeneral = -1
  let blackGeneral = -1
  let score = 0
  let activity = 0
  let material = 0
  for (let index = 0; index < board.length; index++) {
    const piece = board[index]!
    if (piece === 0) continue
    counts[piece]!++
    score += WORTH[piece]![index]!
    activity += ACTIVITY[piece]![index]!
    material += MATERIAL[piece]!
    if (piece === RED_SOLDIER) redSoldiers[(index % FILES) + 1]!++
    else if (piece === BLACK_SOLDIER) blackSoldiers[(index % FILES) + 1]!++
    else if (piece === RED_GENERAL) redGeneral = index
    else if (piece === BLACK_GENERAL) blackGeneral = index
  }
  if (redGeneral < 0) return -MATE_SCORE
  if (blackGeneral < 0) return MATE_SCORE

  /** From 0 in the opening to 1 in the endgame. */
  const endgame = clamp((OPENING_MATERIAL - material) / (OPENING_MATERIAL - ENDGAME_MATERIAL), 0, 1)
  const structure = scoreSoldiers(redSoldiers) - scoreSoldiers(blackSoldiers) + scoreGuards(RED) - scoreGuards(BLACK)
  activity += SUPPORT_WEIGHT * (countSupport(RED) - countSupport(BLACK))
  activity += THREAT_WEIGHT * (scoreThreats(board, blackGeneral, RED) - scoreThreats(board, redGeneral, BLACK))
  const structureWeight = 0.5 + 0.7 * endgame
  const activityWeight = 0.9 + 0.5 * endgame
  return score + structure * structureWeight + activity * activityWeight * activityScale
}

/** Soldiers are strong side by side, and weak alone. */
function scoreSoldiers(soldiers: Int8Array): number {
  let score = 0
  for (let file = 1; file <= FILES; file++) {
    const here = soldiers[file]!
    if (here === 0) continue
    const hasNeighbour = soldiers[file - 1]! + soldiers[file + 1]! > 0
    score += 6 * (here - 1)
    if (hasNeighbour) score += 4
    else if (here === 1) score -= 3
  }
  return score
}

/** Advisors and elephants protect the general. Each side begins with two of both. */
function scoreGuards(side: Side): number {
  const guards = counts[ADVISOR | side]! + counts[ELEPHANT | side]!
  if (guards <= 2) return -10
  return guards === 4 ? 18 : 0
}

/**
 * Counts pieces that can attack together, chariots and cannons twice. A horse needs a chariot or cannon for that, and a
 * chariot a horse or cannon. A cannon always counts.
 */
function countSupport(side: Side): number {
  const horses = counts[HORSE | side]!
  const cannons = counts[CANNON | side]!
  const chariots = counts[CHARIOT | side]!
  const supportedHorses = chariots + cannons > 0 ? horses : 0
  const supportedChariots = horses + cannons > 0 ? chariots : 0
  return supportedHorses + 2 * (supportedChariots + cannons)
}

/**
 * Scores attackers near the other side's general: chariots and cannons behind or beside it, but not in front of it, and
 * horses a jump away.
 */
function scoreThreats(board: Board, general: number, by: Side): number {
  const [right, left, down, up] = RAYS[general]!
  const x = general % FILES
  let threats = scoreHeavyPiece(board, by === RED ? up! : down!, by)
  // Always true, except in a loaded position.
  if (x >= 3 && x <= 5) threats += scoreHeavyPiece(board, left!, by) + scoreHeavyPiece(board, right!, by)
  // Pairs: a point that must be empty for a jump, which is ignored here, and the end of the jump.
  const leaps = LEAPS_OF[HORSE]![general]!
  for (let at = 1; at < leaps.length; at += 2) if (board[leaps[at]!] === (HORSE | by)) threats += 25
  return threats
}

function scoreHeavyPiece(board: Board, ray: readonly number[], by: Side): number {
  const piece = board[findFirstPiece(board, ray)]
  if (piece === (CHARIOT | by)) return 35
  return piece === (CANNON | by) ? 28 : 0
}
