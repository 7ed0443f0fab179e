import { type PointerEvent, useEffect, useEffectEvent, useRef } from 'react'
import type { SudokuPlay } from './controller'
import { isValidSudokuPlacement, SUDOKU_DIGITS } from './rules'

type SudokuNumberPadProps = {
  play: SudokuPlay
  onDigit: (digit: number) => void
  onErase: () => void
  onNote: (digit: number) => void
  /** `true` when a long press notes a digit, `false` on release. */
  onHold: (isHeld: boolean) => void
}

const HOLD_MS = 500
const KEY =
  'min-h-12 rounded-control border border-line bg-surface text-title transition-colors duration-press active:bg-raised low-window:min-h-9'

/** A tap enters a digit, a long press notes it. */
export function SudokuNumberPad({ play, onDigit, onErase, onNote, onHold }: SudokuNumberPadProps) {
  const { activeCell, grid, initial } = play
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const hasNoted = useRef(false)

  const press = (digit: number) => {
    hasNoted.current = false
    // Another finger may still hold a digit: only the latest press can become a note.
    clearTimeout(timer.current)
    timer.current = setTimeout(() => {
      hasNoted.current = true
      onNote(digit)
      onHold(true)
    }, HOLD_MS)
  }
  const release = () => {
    clearTimeout(timer.current)
    onHold(false)
  }
  const endPress = useEffectEvent(release)
  // Also runs when another screen covers this one, after which no event reports the release.
  useEffect(() => () => endPress(), [])

  const click = (digit: number) => {
    if (!hasNoted.current) onDigit(digit)
    hasNoted.current = false
  }
  /** A second finger gets no `click`, so its `pointerup` counts. */
  const lift = (act: () => void) => (event: PointerEvent) => {
    release()
    if (!event.isPrimary) act()
  }

  const activeDigit = activeCell && grid[activeCell.row]![activeCell.col]
  const canEnter = (digit: number) => {
    // The digit in the selected cell stays lit, even if it can't be changed.
    if (!activeCell || digit === activeDigit) return true
    const { row, col } = activeCell
    return !initial[row]![col] && isValidSudokuPlacement(grid, row, col, digit)
  }
  return (
    <div className="grid touch-manipulation select-none grid-cols-5 gap-2 sideways:grid-cols-10 large-text:grid-cols-5">
      {SUDOKU_DIGITS.map((digit) => (
        <button
          key={digit}
          type="button"
          aria-label={`输入数字 ${digit}`}
          aria-disabled={!canEnter(digit)}
          className={`${KEY} figure ${digit === activeDigit ? 'border-(--accent) text-(--accent)' : ''} aria-disabled:text-line-strong`}
          onPointerDown={() => press(digit)}
          onPointerUp={lift(() => click(digit))}
          onPointerLeave={release}
          onPointerCancel={release}
          onContextMenu={(event) => event.preventDefault()}
          onClick={() => click(digit)}
        >
          {digit}
        </button>
      ))}
      <button type="button" aria-label="清除数字" className={KEY} onPointerUp={lift(onErase)} onClick={onErase}>
        ⌫
      </button>
    </div>
  )
}
