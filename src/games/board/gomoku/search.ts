/** The gomoku engine: scores patterns of stones, and at the hard level searches three moves ahead. */

import { pickAtRandom } from '@/utils/random'
import type { GomokuCells, GomokuColour, GomokuDifficulty, GomokuPosition } from './rules'

const GOMOKU_PATTERN_WEIGHTS = {
  FIVE: 1_000_000,
  FOUR: 50_000,
  BLOCKED_FOUR: 5000,
  THREE: 5000,
  BLOCKED_THREE: 500,
  TWO: 500,
  BLOCKED_TWO: 50,
  CENTRAL: 10,
}

const FIVE_TEXT = '11111'
/** The other patterns: 1 is an own stone, 2 the opponent's, 0 an empty point. */
const PATTERNS: readonly (readonly [weight: number, texts: readonly string[]])[] = [
  [GOMOKU_PATTERN_WEIGHTS.FOUR, ['011110']],
  [GOMOKU_PATTERN_WEIGHTS.BLOCKED_FOUR, ['011112', '211110', '10111', '11101', '11011']],
  [GOMOKU_PATTERN_WEIGHTS.THREE, ['01110']],
  [GOMOKU_PATTERN_WEIGHTS.BLOCKED_THREE, ['01112', '21110', '10110', '01101']],
  [GOMOKU_PATTERN_WEIGHTS.TWO, ['0110']],
  [GOMOKU_PATTERN_WEIGHTS.BLOCKED_TWO, ['0112', '2110', '1010', '0101']],
]

/** Scores the patterns in a line, in which `E` is a cell off the board. Each kind of pattern counts once. */
export function scoreGomokuLine(line: string): number {
  if (line.includes(FIVE_TEXT)) return GOMOKU_PATTERN_WEIGHTS.FIVE
  return PATTERNS.reduce(
    (total, [weight, texts]) => total + (texts.some((text) => line.includes(text)) ? weight : 0),
    0,
  )
}

/**
 * The board as a flat array for the search, with a border of four cells, which saves bounds checks. The right border of
 * a row is also the left border of the next.
 */
type GomokuGrid = { size: number; stride: number; cells: Uint8Array }
type GomokuStone = 1 | 2
type Candidate = { place: number; score: number }

/** How many cells a row of five can extend to either side of a point. */
const REACH = 4
const BORDER = REACH
const OFF_BOARD = 3
const STONES = { black: 1, white: 2 } as const
const opponentOf = (stone: GomokuStone): GomokuStone => (stone === 1 ? 2 : 1)

function createGomokuGrid(board: GomokuCells): GomokuGrid {
  const size = board.length
  const stride = size + BORDER
  const cells = new Uint8Array((size + 2 * BORDER) * stride + BORDER).fill(OFF_BOARD)
  board.forEach((row, index) => {
    const start = (index + BORDER) * stride + BORDER
    cells.set(
      row.map((stone) => (stone ? STONES[stone] : 0)),
      start,
    )
  })
  return { size, stride, cells }
}

const placeAt = ({ stride }: GomokuGrid, row: number, col: number) => (row + BORDER) * stride + col + BORDER
const positionOf = ({ stride }: GomokuGrid, place: number): GomokuPosition => ({
  row: Math.floor((place - BORDER) / stride) - BORDER,
  col: (place - BORDER) % stride,
})
const directionsOf = ({ stride }: GomokuGrid) => [1, stride, stride + 1, stride - 1]

/** Cache of line scores. The index is the line itself: nine cells of two bits each. */
const LINE_BITS = 18
const cachedScores = new Int32Array(2 ** LINE_BITS).fill(-1)
const CELL_TEXTS = '012E'

function scoreLine(line: number): number {
  const cached = cachedScores[line]!
  if (cached >= 0) return cached
  let text = ''
  for (let shift = LINE_BITS - 2; shift >= 0; shift -= 2) text += CELL_TEXTS[(line >> shift) & 3]
  const score = scoreGomokuLine(text)
  cachedScores[line] = score
  return score
}

/** The same line with black and white swapped. The mask 0x15555 is the lower bit of each cell. */
const swapSides = (line: number) => ((line & 0x15555) << 1) | ((line >> 1) & 0x15555)

function scoreCentre(grid: GomokuGrid, place: number): number {
  const { row, col } = positionOf(grid, place)
  const middle = grid.size / 2
  return Math.max(0, GOMOKU_PATTERN_WEIGHTS.CENTRAL - Math.abs(row - middle) - Math.abs(col - middle))
}

/** Position of the middle cell in a line, in bits. */
const CENTRE_SHIFT = 8
const DEFENCE_WEIGHT = 0.9

/** Scores an empty point: the patterns that a stone makes there, and those of the opponent that it prevents. */
function scoreGomokuCell(grid: GomokuGrid, place: number, stone: GomokuStone): number {
  const { cells } = grid
  let attack = 0
  let defence = 0
  for (const step of directionsOf(grid)) {
    let line = 0
    for (let offset = -REACH; offset <= REACH; offset++) line = (line << 2) | cells[place + offset * step]!
    const own = stone === 1 ? line : swapSides(line)
    attack += scoreLine(own | (1 << CENTRE_SHIFT))
    defence += scoreLine(swapSides(own | (2 << CENTRE_SHIFT)))
  }
  return attack + DEFENCE_WEIGHT * defence + scoreCentre(grid, place)
}

/** The opponent's patterns weigh more than one's own, which favours defence. */
const OPPONENT_WEIGHT = 1.1

/** Three cells off the board, which match no pattern. They fill up a line of only six cells. */
const PADDING = 0b111111 << 12

/** Scores the board for one side. A pattern counts in every line of six cells that contains it. */
function evaluateGomokuBoard(grid: GomokuGrid, stone: GomokuStone): number {
  const { size, cells } = grid
  let black = 0
  let white = 0
  let central = 0
  for (const step of directionsOf(grid)) {
    for (let row = 0; row < size; row++) {
      const start = placeAt(grid, row, 0)
      for (let place = start; place < start + size; place++) {
        const line =
          (cells[place - step]! << 10) |
          (cells[place]! << 8) |
          (cells[place + step]! << 6) |
          (cells[place + 2 * step]! << 4) |
          (cells[place + 3 * step]! << 2) |
          cells[place + 4 * step]!
        if (line === 0) continue
        black += scoreLine(PADDING | line)
        white += scoreLine(PADDING | swapSides(line))
        // Only in one direction, as each stone counts once.
        if (step === 1 && cells[place] === stone) central += scoreCentre(grid, place)
      }
    }
  }
  return (stone === 1 ? black - OPPONENT_WEIGHT * white : white - OPPONENT_WEIGHT * black) + central
}

/**
 * The empty points at most `radius` rows and columns from a stone, in the order of the stones on the board; the centre
 * if the board is empty.
 */
function getGomokuCandidates(grid: GomokuGrid, radius = 2): number[] {
  const { size, stride, cells } = grid
  const found = new Uint8Array(cells.length)
  const places: number[] = []
  let isEmpty = true
  for (let row = 0; row < size; row++) {
    for (let col = 0; col < size; col++) {
      const stonePlace = placeAt(grid, row, col)
      if (cells[stonePlace] === 0) continue
      isEmpty = false
      for (let down = -radius; down <= radius; down++) {
        for (let right = -radius; right <= radius; right++) {
          const place = stonePlace + down * stride + right
          if (cells[place] !== 0 || found[place]) continue
          found[place] = 1
          places.push(place)
        }
      }
    }
  }
  return isEmpty ? [placeAt(grid, Math.floor(size / 2), Math.floor(size / 2))] : places
}

/** The best points first; equal ones stay in the order in which they were found. */
const scoreCandidates = (grid: GomokuGrid, radius: number, stone: GomokuStone): Candidate[] =>
  getGomokuCandidates(grid, radius)
    .map((place) => ({ place, score: scoreGomokuCell(grid, place, stone) }))
    .sort((first, second) => second.score - first.score)

/** The most that chance adds to the score of a point: as much as a blocked two. */
const SCORE_RANDOMNESS = 50

/** The best move, or one that is hardly worse. */
function pickNearlyBestMove(grid: GomokuGrid, stone: GomokuStone, random: () => number): Candidate {
  const candidates = scoreCandidates(grid, 1, stone).map(({ place, score }) => ({
    place,
    score: score + random() * SCORE_RANDOMNESS,
  }))
  return candidates.reduce((best, candidate) => (candidate.score > best.score ? candidate : best))
}

const EASY_CARELESS_PROBABILITY = 0.4
/** A careless move is one of this many best ones. */
const EASY_CHOICE = 6

/** Completes its own five, but otherwise often plays a random one of the better moves. */
function pickEasyGomokuMove(grid: GomokuGrid, stone: GomokuStone, random: () => number): Candidate {
  const best = pickNearlyBestMove(grid, stone, random)
  if (best.score >= GOMOKU_PATTERN_WEIGHTS.FIVE || random() >= EASY_CARELESS_PROBABILITY) return best
  const choice = scoreCandidates(grid, 1, stone).slice(0, EASY_CHOICE)
  return pickAtRandom(choice, random)
}

const MEDIUM_CARELESS_PROBABILITY = 0.2
const MEDIUM_CHOICE = 3

/** Unlike at the easy level, a careless move can even miss its own five. */
function pickMediumGomokuMove(grid: GomokuGrid, stone: GomokuStone, random: () => number): Candidate {
  const candidates = scoreCandidates(grid, 2, stone)
  const isCareless = candidates.length >= MEDIUM_CHOICE && random() < MEDIUM_CARELESS_PROBABILITY
  return candidates[isCareless ? Math.floor(random() * MEDIUM_CHOICE) : 0]!
}

/** How many of the best points the search tries for the next move, and for each of the two after it. */
const FIRST_BREADTH = 15
const FURTHER_BREADTH = 10
const FURTHER_MOVES = 2

function pickHardGomokuMove(grid: GomokuGrid, stone: GomokuStone): Candidate {
  const candidates = scoreCandidates(grid, 2, stone).slice(0, FIRST_BREADTH)
  let best = candidates[0]!
  if (best.score >= GOMOKU_PATTERN_WEIGHTS.FIVE) return best
  let bestValue = Number.NEGATIVE_INFINITY
  for (const candidate of candidates) {
    grid.cells[candidate.place] = stone
    // Alpha-beta pruning: stops searching a move that can't beat the best so far.
    const value = gomokuMinimax(grid, FURTHER_MOVES, bestValue, Number.POSITIVE_INFINITY, false, stone)
    grid.cells[candidate.place] = 0
    if (value <= bestValue) continue
    bestValue = value
    best = candidate
  }
  return best
}

/**
 * Minimax with alpha-beta pruning over each side's best points. Returns the score for the computer, whose turn it is if
 * `maximizing`. A row of five doesn't end the search; it shows in the score.
 */
function gomokuMinimax(
  grid: GomokuGrid,
  depth: number,
  alpha: number,
  beta: number,
  maximizing: boolean,
  computer: GomokuStone,
): number {
  if (depth === 0) return evaluateGomokuBoard(grid, computer)
  const stone = maximizing ? computer : opponentOf(computer)
  const candidates = scoreCandidates(grid, 1, stone).slice(0, FURTHER_BREADTH)
  if (candidates.length === 0) return evaluateGomokuBoard(grid, computer)
  let [low, high] = [alpha, beta]
  let result = maximizing ? Number.NEGATIVE_INFINITY : Number.POSITIVE_INFINITY
  for (const { place } of candidates) {
    grid.cells[place] = stone
    const value = gomokuMinimax(grid, depth - 1, low, high, !maximizing, computer)
    grid.cells[place] = 0
    if (maximizing) {
      result = Math.max(result, value)
      low = Math.max(low, value)
    } else {
      result = Math.min(result, value)
      high = Math.min(high, value)
    }
    if (high <= low) break
  }
  return result
}

/** The computer's next stone. The board stays as it is. */
export function pickGomokuMove(
  board: GomokuCells,
  difficulty: GomokuDifficulty,
  colour: GomokuColour,
  random: () => number = Math.random,
): GomokuPosition {
  const grid = createGomokuGrid(board)
  const pick = { easy: pickEasyGomokuMove, medium: pickMediumGomokuMove, hard: pickHardGomokuMove }[difficulty]
  return positionOf(grid, pick(grid, STONES[colour], random).place)
}
