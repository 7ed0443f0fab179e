/** The rules of sudoku, and hints for the next step. 0 is an empty cell. */

export type SudokuGrid = readonly (readonly number[])[]
export type SudokuPosition = { row: number; col: number }

type UnitType = 'row' | 'col' | 'box'
export type SudokuConflict = SudokuPosition & { value: number; type: UnitType }
export type SudokuHint = SudokuPosition & {
  /** The digit to enter; several only for `least-candidates`. */
  candidates: readonly number[]
  strategy: 'single' | `hidden-${UnitType}` | 'least-candidates'
  message: string
}

export const SUDOKU_DIGITS = [1, 2, 3, 4, 5, 6, 7, 8, 9] as const
const INDICES = SUDOKU_DIGITS.map((digit) => digit - 1)

const CELLS: readonly SudokuPosition[] = INDICES.flatMap((row) => INDICES.map((col) => ({ row, col })))
const BOXES = [0, 3, 6].flatMap((row) => [0, 3, 6].map((col) => ({ row, col })))

/** The units that hold each digit once: rows from the top, columns from the left, boxes row by row. */
const UNITS: readonly { type: UnitType; cells: readonly SudokuPosition[] }[] = [
  ...INDICES.map((row) => ({ type: 'row' as const, cells: INDICES.map((col) => ({ row, col })) })),
  ...INDICES.map((col) => ({ type: 'col' as const, cells: INDICES.map((row) => ({ row, col })) })),
  ...BOXES.map((corner) => ({
    type: 'box' as const,
    cells: [0, 1, 2].flatMap((row) => [0, 1, 2].map((col) => ({ row: corner.row + row, col: corner.col + col }))),
  })),
]

/** For screen readers. */
export const nameSudokuCell = ({ row, col }: SudokuPosition) => `${row + 1}行${col + 1}列`

export const isSameCell = (first: SudokuPosition, second?: SudokuPosition) =>
  first.row === second?.row && first.col === second.col

const isSameBox = (first: SudokuPosition, second: SudokuPosition) =>
  Math.floor(first.row / 3) === Math.floor(second.row / 3) && Math.floor(first.col / 3) === Math.floor(second.col / 3)

const shareUnit = (first: SudokuPosition, second: SudokuPosition) =>
  first.row === second.row || first.col === second.col || isSameBox(first, second)

/** The other cells in the row, column and box of each cell. */
const PEERS = INDICES.map((row) =>
  INDICES.map((col) => CELLS.filter((cell) => shareUnit(cell, { row, col }) && !isSameCell(cell, { row, col }))),
)

/** Whether no other cell in the same row, column or box has the digit. The cell itself may be filled. */
export const isValidSudokuPlacement = (grid: SudokuGrid, row: number, col: number, digit: number): boolean =>
  digit >= 1 && digit <= 9 && PEERS[row]![col]!.every((peer) => grid[peer.row]![peer.col] !== digit)

/** Lists a cell once for each unit in which its digit repeats. */
export const findSudokuConflicts = (grid: SudokuGrid): SudokuConflict[] =>
  UNITS.flatMap(({ type, cells }) => {
    const filled = cells
      .map(({ row, col }) => ({ row, col, value: grid[row]![col]!, type }))
      .filter(({ value }) => value)
    const digits = new Set(filled.map(({ value }) => value))
    return [...digits].flatMap((digit) => {
      const same = filled.filter(({ value }) => value === digit)
      return same.length > 1 ? same : []
    })
  })

export const isSudokuSolved = (grid: SudokuGrid): boolean =>
  grid.every((row) => !row.includes(0)) && findSudokuConflicts(grid).length === 0

export const getSudokuCandidates = (grid: SudokuGrid, row: number, col: number): number[] =>
  grid[row]![col] ? [] : SUDOKU_DIGITS.filter((digit) => isValidSudokuPlacement(grid, row, col, digit))

const nameCell = ({ row, col }: SudokuPosition) => `R${row + 1}C${col + 1}`
const HIDDEN_MESSAGES: Readonly<Record<UnitType, (cell: SudokuPosition) => string>> = {
  row: ({ row }) => `行隐藏单候选：第 ${row + 1} 行只有`,
  col: ({ col }) => `列隐藏单候选：第 ${col + 1} 列只有`,
  box: ({ row, col }) => `宫隐藏单候选：宫(${Math.floor(row / 3) + 1},${Math.floor(col / 3) + 1}) 中只有`,
}

/** The easiest next step: a cell with one candidate, a digit with one place, or the cell with the fewest candidates. */
export function findSudokuHint(grid: SudokuGrid): SudokuHint | undefined {
  const candidates = INDICES.map((row) => INDICES.map((col) => getSudokuCandidates(grid, row, col)))
  const candidatesOf = ({ row, col }: SudokuPosition) => candidates[row]![col]!

  const single = CELLS.find((cell) => candidatesOf(cell).length === 1)
  if (single) {
    const message = `单候选：${nameCell(single)} 只能填 ${candidatesOf(single)[0]}`
    return { ...single, candidates: candidatesOf(single), strategy: 'single', message }
  }
  for (const { type, cells } of UNITS) {
    for (const digit of SUDOKU_DIGITS) {
      const [place, another] = cells.filter((cell) => candidatesOf(cell).includes(digit))
      if (!place || another) continue
      const message = `${HIDDEN_MESSAGES[type](place)} ${nameCell(place)} 能填 ${digit}`
      return { ...place, candidates: [digit], strategy: `hidden-${type}`, message }
    }
  }
  const open = CELLS.filter((cell) => candidatesOf(cell).length > 1)
  const fewest = Math.min(...open.map((cell) => candidatesOf(cell).length))
  const least = open.find((cell) => candidatesOf(cell).length === fewest)
  if (!least) return
  const message = `该格候选最少：${nameCell(least)} 可填 ${candidatesOf(least).join('/')}`
  return { ...least, candidates: candidatesOf(least), strategy: 'least-candidates', message }
}
