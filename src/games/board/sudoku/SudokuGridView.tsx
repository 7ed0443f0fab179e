import { memo, useEffect, useRef } from 'react'
import { whenPressed } from '@/services/games/whenPressed'
import { drawnSize } from '@/ui/textSize'
import type { SudokuPlay } from './controller'
import { isSameCell, SUDOKU_DIGITS, type SudokuPosition } from './rules'

type SudokuGridViewProps = { play: SudokuPlay; onSelect: (cell: SudokuPosition) => void }

export function SudokuGridView({ play, onSelect }: SudokuGridViewProps) {
  const { initial, grid, notes, activeCell, isRefused } = play
  const board = useRef<HTMLDivElement>(null)
  const activeDigit = activeCell && grid[activeCell.row]![activeCell.col]
  const activeIndex = activeCell && 9 * activeCell.row + activeCell.col
  // Keeps the keyboard focus on the selected cell.
  useEffect(() => {
    const cells = board.current!
    if (activeIndex !== undefined && cells.contains(document.activeElement)) {
      ;(cells.children[activeIndex] as HTMLElement).focus()
    }
  }, [activeIndex])

  const findTone = (cell: SudokuPosition, digit: number): SudokuCellProps['tone'] => {
    if (!activeCell) return 'plain'
    if (isSameCell(cell, activeCell)) return isRefused ? 'refused' : 'active'
    if (digit && digit === activeDigit) return 'same'
    return cell.row === activeCell.row || cell.col === activeCell.col ? 'line' : 'plain'
  }
  return (
    <div
      ref={board}
      role="group"
      aria-label="数独"
      className="mx-auto grid aspect-square w-full min-w-[280px] max-w-[max(280px,calc(100dvh-390px))] touch-manipulation select-none grid-cols-9 grid-rows-9 overflow-hidden rounded-control border border-line-strong bg-surface"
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
  refused: 'bg-cinnabar/20 ring-2 ring-inset ring-cinnabar',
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

/** Lines are thicker between boxes. */
const lineAfter = (index: number, thick: string, thin: string) => (index === 8 ? '' : index % 3 === 2 ? thick : thin)

const SudokuCell = memo(function SudokuCell({ row, col, digit, isGiven, notes, tone, onSelect }: SudokuCellProps) {
  const isActive = tone === 'active' || tone === 'refused'
  const right = lineAfter(col, 'border-r-2 border-r-line-strong', 'border-r border-r-line')
  const bottom = lineAfter(row, 'border-b-2 border-b-line-strong', 'border-b border-b-line')
  const content = digit ? `${isGiven ? '题目 ' : ''}${digit}` : notes.length ? `笔记 ${notes.join('、')}` : '空'
  return (
    <button
      type="button"
      aria-label={`${row + 1}行${col + 1}列，${content}`}
      aria-pressed={isActive}
      className={`grid min-w-0 place-items-center ${right} ${bottom} ${TONES[tone]} ${isGiven ? '' : 'text-(--accent)'}`}
      {...whenPressed(() => onSelect({ row, col }))}
    >
      {digit ? (
        <span className="figure leading-none" style={{ fontSize: drawnSize(23) }}>
          {digit}
        </span>
      ) : (
        notes.length > 0 && (
          <span className="grid grid-cols-3 text-soft leading-none" style={{ fontSize: drawnSize(11) }}>
            {SUDOKU_DIGITS.map((note) => (
              <i key={note} className={`px-0.5 not-italic ${notes.includes(note) ? '' : 'invisible'}`}>
                {note}
              </i>
            ))}
          </span>
        )
      )}
    </button>
  )
})
