import { memo, useEffect, useRef } from 'react'
import { whenPressed } from '@/services/games/whenPressed'
import { drawnSize } from '@/ui/textSize'
import type { SudokuPlay } from './controller'
import { isSameCell, nameSudokuCell, SUDOKU_DIGITS, type SudokuPosition } from './rules'

type SudokuGridViewProps = { play: SudokuPlay; onSelect: (cell: SudokuPosition) => void }

export function SudokuGridView({ play, onSelect }: SudokuGridViewProps) {
  const { initial, grid, notes, activeCell, isDigitInvalid } = play
  const board = useRef<HTMLDivElement>(null)
  const activeDigit = activeCell && grid[activeCell.row]![activeCell.col]
  const activeIndex = activeCell && 9 * activeCell.row + activeCell.col
  // Keeps the keyboard focus on the selected cell.
  useEffect(() => {
    const cells = board.current!
    if (activeIndex !== undefined && cells.contains(document.activeElement)) {
      const cell = cells.children[activeIndex] as HTMLElement
      cell.focus()
    }
  }, [activeIndex])

  const findTone = (cell: SudokuPosition, digit: number): SudokuCellProps['tone'] => {
    if (!activeCell) return 'plain'
    if (isSameCell(cell, activeCell)) return isDigitInvalid ? 'invalid' : 'active'
    if (digit && digit === activeDigit) return 'same'
    const isInLine = cell.row === activeCell.row || cell.col === activeCell.col
    return isInLine ? 'line' : 'plain'
  }
  return (
    // As large as the screen's height allows: the rest of `SudokuScreen`, from header to buttons, takes about 390px.
    // In a low window, which scrolls, only the header and a row of digits must fit beside it, about 110px.
    <div
      ref={board}
      role="group"
      aria-label="数独"
      className="mx-auto grid aspect-square w-full min-w-[clamp(240px,100dvh-110px,280px)] max-w-[calc(100dvh-390px)] touch-manipulation select-none grid-cols-9 grid-rows-9 overflow-hidden rounded-control border border-line-strong bg-surface"
    >
      {grid.flatMap((digits, row) =>
        digits.map((digit, col) => (
          <SudokuCell
            key={9 * row + col}
            row={row}
            col={col}
            digit={digit}
            isGiven={!!initial[row]![col]}
            notes={notes[row]![col]!}
            tone={findTone({ row, col }, digit)}
            onSelect={onSelect}
          />
        )),
      )}
    </div>
  )
}

const TONES = {
  active: 'bg-(--accent)/35',
  invalid: 'bg-cinnabar/20 ring-2 ring-inset ring-cinnabar',
  same: 'bg-(--accent)/18',
  line: 'bg-(--accent)/6',
  plain: '',
}

type SudokuCellProps = SudokuPosition & {
  digit: number
  isGiven: boolean
  notes: readonly number[]
  tone: keyof typeof TONES
  onSelect: (cell: SudokuPosition) => void
}

/** Lines are thicker between boxes. The last row or column has none. */
function lineAfter(index: number, thick: string, thin: string): string {
  if (index === 8) return ''
  return index % 3 === 2 ? thick : thin
}

function describeContent({ digit, isGiven, notes }: Pick<SudokuCellProps, 'digit' | 'isGiven' | 'notes'>): string {
  if (digit) return isGiven ? `题目 ${digit}` : `${digit}`
  return notes.length > 0 ? `笔记 ${notes.join('、')}` : '空'
}

const SudokuCell = memo(function SudokuCell({ row, col, digit, isGiven, notes, tone, onSelect }: SudokuCellProps) {
  const isActive = tone === 'active' || tone === 'invalid'
  const right = lineAfter(col, 'border-r-2 border-r-line-strong', 'border-r border-r-line')
  const bottom = lineAfter(row, 'border-b-2 border-b-line-strong', 'border-b border-b-line')
  return (
    <button
      type="button"
      aria-label={`${nameSudokuCell({ row, col })}，${describeContent({ digit, isGiven, notes })}`}
      aria-pressed={isActive}
      className={`grid min-w-0 place-items-center ${right} ${bottom} ${TONES[tone]} ${isGiven ? '' : 'text-(--accent)'}`}
      {...whenPressed(() => onSelect({ row, col }))}
    >
      {digit !== 0 && (
        <span className="figure leading-none" style={{ fontSize: drawnSize(23) }}>
          {digit}
        </span>
      )}
      {digit === 0 && notes.length > 0 && <Notes notes={notes} />}
    </button>
  )
})

const Notes = ({ notes }: { notes: readonly number[] }) => (
  <span className="grid grid-cols-3 text-soft leading-none" style={{ fontSize: drawnSize(11) }}>
    {SUDOKU_DIGITS.map((note) => (
      <i key={note} className={`px-0.5 not-italic ${notes.includes(note) ? '' : 'invisible'}`}>
        {note}
      </i>
    ))}
  </span>
)
