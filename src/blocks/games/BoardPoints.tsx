import { type CSSProperties, type KeyboardEvent, type MouseEvent, type PointerEvent, useMemo, useState } from 'react'

type Point = { row: number; column: number }

type BoardPointsProps = {
  label: string
  rows: number
  columns: number
  /** Returns the position and content of a point, for screen readers. */
  describe: (row: number, column: number) => string
  /** Whether a point can be chosen now. */
  canChoose: (row: number, column: number) => boolean
  onChoose: (row: number, column: number) => void
  disabled?: boolean
  /** Position of the layer, which is divided into equal cells. A point is in the middle of its cell. */
  style?: CSSProperties
}

const STEPS: Readonly<Record<string, readonly [rows: number, columns: number]>> = {
  ArrowUp: [-1, 0],
  ArrowDown: [1, 0],
  ArrowLeft: [0, -1],
  ArrowRight: [0, 1],
}

/** The point with this index, counted row by row. */
const toPoint = (index: number, columns: number): Point => ({
  row: Math.floor(index / columns),
  column: index % columns,
})

/**
 * A layer over the drawing of a board that handles taps and keys. The lines of a board are closer together than a
 * finger is wide, so the nearest point is marked while the finger is down, and chosen only when it lifts.
 */
export function BoardPoints({
  label,
  rows,
  columns,
  describe,
  canChoose,
  onChoose,
  disabled = false,
  style,
}: BoardPointsProps) {
  const [marked, setMarked] = useState<Point>()

  /** The point nearest to the finger; `undefined` if it can't be chosen now. */
  const findChoosablePoint = ({ currentTarget, clientX, clientY }: PointerEvent): Point | undefined => {
    const { left, top, width, height } = currentTarget.getBoundingClientRect()
    const row = Math.floor(((clientY - top) / height) * rows)
    const column = Math.floor(((clientX - left) / width) * columns)
    const isOnBoard = row >= 0 && row < rows && column >= 0 && column < columns
    return isOnBoard && !disabled && canChoose(row, column) ? { row, column } : undefined
  }
  const press = (event: PointerEvent) => {
    if (!event.isPrimary || event.button > 0) return
    event.currentTarget.setPointerCapture(event.pointerId)
    setMarked(findChoosablePoint(event))
  }
  const move = (event: PointerEvent) => {
    if (!event.isPrimary || !event.currentTarget.hasPointerCapture(event.pointerId)) return
    const nearest = findChoosablePoint(event)
    if (nearest?.row !== marked?.row || nearest?.column !== marked?.column) setMarked(nearest)
  }
  const lift = (event: PointerEvent) => {
    if (!event.isPrimary || !event.currentTarget.hasPointerCapture(event.pointerId)) return
    const nearest = findChoosablePoint(event)
    setMarked(undefined)
    if (nearest) onChoose(nearest.row, nearest.column)
  }

  /** The point of a focused button. */
  const findPoint = (target: EventTarget): Point => {
    const button = target as Element
    return toPoint([...button.parentElement!.children].indexOf(button), columns)
  }
  /** Clicks by a key have a `detail` of 0. Those by a pointer are already handled. */
  const chooseByKey = ({ detail, target }: MouseEvent) => {
    const { row, column } = findPoint(target)
    if (detail === 0 && !disabled && canChoose(row, column)) onChoose(row, column)
  }
  const moveFocus = (event: KeyboardEvent) => {
    const [down, right] = STEPS[event.key] ?? []
    if (down === undefined || right === undefined) return
    event.preventDefault()
    const { row, column } = findPoint(event.target)
    if (column + right < 0 || column + right >= columns) return
    // `undefined` above the first row and below the last.
    const next = event.currentTarget.children[(row + down) * columns + column + right]
    ;(next as HTMLElement | undefined)?.focus()
  }

  // Not rendered again when only the mark follows the finger.
  const points = useMemo(() => {
    const middle = Math.floor(rows / 2) * columns + Math.floor(columns / 2)
    return Array.from({ length: rows * columns }, (_, index) => {
      const { row, column } = toPoint(index, columns)
      return (
        <button
          key={index}
          type="button"
          tabIndex={index === middle ? 0 : -1}
          aria-label={describe(row, column)}
          aria-disabled={disabled || !canChoose(row, column)}
        />
      )
    })
  }, [rows, columns, describe, canChoose, disabled])
  return (
    <div className="absolute touch-none select-none" style={style} data-swipes>
      {marked && <Mark {...marked} rows={rows} columns={columns} />}
      <div
        role="group"
        aria-label={label}
        className="grid size-full"
        style={{ gridTemplate: `repeat(${rows}, 1fr) / repeat(${columns}, 1fr)` }}
        onPointerDown={press}
        onPointerMove={move}
        onPointerUp={lift}
        onPointerCancel={() => setMarked(undefined)}
        onClick={chooseByKey}
        onKeyDown={moveFocus}
      >
        {points}
      </div>
    </div>
  )
}

/** The finger hides the point itself, so lines lead to it from the edges. */
const Mark = ({ row, column, rows, columns }: Point & { rows: number; columns: number }) => {
  // In percent of the board.
  const width = 100 / columns
  const height = 100 / rows
  const left = column * width
  const top = row * height
  return (
    <span aria-hidden className="pointer-events-none absolute inset-0">
      <i className="absolute inset-x-0 h-0.5 bg-gold/60" style={{ top: `calc(${top + height / 2}% - 1px)` }} />
      <i className="absolute inset-y-0 w-0.5 bg-gold/60" style={{ left: `calc(${left + width / 2}% - 1px)` }} />
      <i
        className="absolute rounded-full border-2 border-gold"
        style={{ left: `${left}%`, top: `${top}%`, width: `${width}%`, height: `${height}%` }}
      />
    </span>
  )
}
