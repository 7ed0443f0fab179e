/** Free-style gomoku: five or more in a row win, and a full board without them is a draw. */

export type GomokuColour = 'black' | 'white'
/** Rows from the top, each from the left. */
export type GomokuCells = readonly (readonly (GomokuColour | null)[])[]
export type GomokuPosition = { row: number; col: number }
export type GomokuMove = GomokuPosition & { player: GomokuColour }
export type GomokuDifficulty = 'easy' | 'medium' | 'hard'

export type GomokuGameState = {
  board: GomokuCells
  currentPlayer: GomokuColour
  gameOver: boolean
  winner?: GomokuColour
  /** The number of stones on the board. */
  moveCount: number
  moveHistory: readonly GomokuMove[]
}

export const opponentOf = (colour: GomokuColour): GomokuColour => (colour === 'black' ? 'white' : 'black')

const WIN_LENGTH = 5

/** Along a row, along a column, and the two diagonals. */
const DIRECTIONS = [
  [0, 1],
  [1, 0],
  [1, 1],
  [1, -1],
] as const

export const createGomokuGame = (size: number): GomokuGameState => ({
  board: Array.from({ length: size }, () => Array(size).fill(null)),
  currentPlayer: 'black',
  gameOver: false,
  moveCount: 0,
  moveHistory: [],
})

/** Whether a stone of this colour completes a row of five at this point. */
export function checkGomokuWin(board: GomokuCells, row: number, col: number, colour: GomokuColour): boolean {
  const countTowards = (down: number, right: number) => {
    let count = 0
    while (count < WIN_LENGTH - 1 && board[row + (count + 1) * down]?.[col + (count + 1) * right] === colour) count++
    return count
  }
  return DIRECTIONS.some(([down, right]) => countTowards(down, right) + countTowards(-down, -right) >= WIN_LENGTH - 1)
}

const setCells = (board: GomokuCells, places: readonly GomokuPosition[], stone: GomokuColour | null): GomokuCells =>
  board.map((cells, row) => {
    const changed = places.filter((place) => place.row === row)
    if (changed.length === 0) return cells
    return cells.map((cell, col) => (changed.some((place) => place.col === col) ? stone : cell))
  })

/** Plays a move for the side to move. Returns `game` itself if it is illegal. */
export function playGomokuStone<Game extends GomokuGameState>(game: Game, { row, col }: GomokuPosition): Game {
  const { currentPlayer: player } = game
  if (game.gameOver || game.board[row]?.[col] !== null) return game
  const board = setCells(game.board, [{ row, col }], player)
  const moveCount = game.moveCount + 1
  const won = checkGomokuWin(board, row, col, player)
  return {
    ...game,
    board,
    currentPlayer: opponentOf(player),
    gameOver: won || moveCount === board.length ** 2,
    winner: won ? player : undefined,
    moveCount,
    moveHistory: [...game.moveHistory, { row, col, player }],
  }
}

/** Undoes the last move of each side. */
export function undoGomokuMoves<Game extends GomokuGameState>(game: Game): Game {
  const [earlier, later] = game.moveHistory.slice(-2)
  if (game.gameOver || !earlier || !later) return game
  return {
    ...game,
    board: setCells(game.board, [earlier, later], null),
    currentPlayer: earlier.player,
    moveCount: game.moveCount - 2,
    moveHistory: game.moveHistory.slice(0, -2),
  }
}
