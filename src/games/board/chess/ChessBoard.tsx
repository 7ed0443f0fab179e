import { memo, type PointerEvent, useCallback, useMemo, useRef, useState } from 'react'
import { BoardPoints } from '@/blocks/games/BoardPoints'
import { announceDeselection, announceTargets, describeMarks } from '../selection'
import { isWhitePiece, namePiece, nameSquare } from './notation'
import { followPieces, PIECE_SHAPES, type PlacedPiece } from './pieces'
import { listChessTargets } from './rules'
import type { ChessMove } from './search'

/** The side of a square in SVG units. */
const SQUARE = 40
const SIZE = 8 * SQUARE
const DARK_SQUARES = Array.from({ length: 64 }, (_, index) => [Math.floor(index / 8), index % 8] as const)
  .filter(([row, column]) => (row + column) % 2 === 1)
  .map(([row, column]) => `M${column * SQUARE} ${row * SQUARE}h${SQUARE}v${SQUARE}h-${SQUARE}z`)
  .join('')

type ChessBoardProps = {
  fen: string
  lastMove?: ChessMove
  onMove: (from: string, to: string) => void
}

type Place = { row: number; column: number }
const isAt = (piece: Place, place?: Place) => piece.row === place?.row && piece.column === place.column
const canChooseAny = () => true

/** A finger or mouse button that is down, with the square and the piece on which it began. */
type Press = { place: Place; piece?: PlacedPiece; x: number; y: number; isDrag: boolean }
/** How far a finger may slip while it taps, in squares. */
const MAX_SLIP = 0.35

/** The board from white's side. To move, drag a piece, or tap it and then its target. */
export const ChessBoard = memo(function ChessBoard({ fen, lastMove, onMove }: ChessBoardProps) {
  const pieces = usePieces(fen)
  const [selection, setSelection] = useState<Place>()
  const [dragged, setDragged] = useState<PlacedPiece>()
  const board = useRef<HTMLDivElement>(null)
  const press = useRef<Press>(undefined)

  const findPiece = (place?: Place) => pieces.find((piece) => isAt(piece, place))
  const isOwnPiece = (place?: Place) => isWhitePiece(findPiece(place)?.letter)
  // A hint, an undo or the opponent may have moved the piece away.
  const selected = isOwnPiece(selection) ? selection : undefined
  const targets = useMemo(
    () => (selected ? listChessTargets(fen, nameSquare(selected.row, selected.column)) : []),
    [fen, selected],
  )

  const startPress = (event: PointerEvent) => {
    if (!event.isPrimary || event.button > 0) return
    const { left, top, width } = board.current!.getBoundingClientRect()
    const [x, y] = [event.clientX, event.clientY]
    const place = { row: Math.floor((8 * (y - top)) / width), column: Math.floor((8 * (x - left)) / width) }
    const piece = findPiece(place)
    press.current = { place, piece, x, y, isDrag: false }
    // Sets the offset back to 0 before the piece follows it.
    drag(event)
    setDragged(piece)
  }
  /** Moves the dragged piece by CSS variables, without a re-render. */
  const drag = ({ isPrimary, clientX, clientY }: PointerEvent) => {
    if (!press.current || !isPrimary) return
    const scale = SIZE / board.current!.clientWidth
    const [x, y] = [(clientX - press.current.x) * scale, (clientY - press.current.y) * scale]
    if (Math.hypot(x, y) > MAX_SLIP * SQUARE) press.current.isDrag = true
    const { style } = board.current!
    style.setProperty('--drag-x', `${x}px`)
    style.setProperty('--drag-y', `${y}px`)
  }
  const endPress = ({ isPrimary }: PointerEvent) => {
    if (!isPrimary) return
    press.current = undefined
    setDragged(undefined)
  }

  const move = (from: Place, to: Place) => {
    setSelection(undefined)
    onMove(nameSquare(from.row, from.column), nameSquare(to.row, to.column))
  }
  /** `BoardPoints` calls this before the same event reaches `endPress`; for a key, there is no press. */
  const choose = (row: number, column: number) => {
    const { place: pressed, piece, isDrag } = press.current ?? {}
    if (isDrag && piece) {
      // The opponent may have captured it meanwhile.
      if (!pieces.includes(piece)) return
      // Even an opponent's piece can be dragged: `onMove` then tells the user why it doesn't move.
      if (!isAt(piece, { row, column })) return move(piece, { row, column })
    }
    // A tap selects the piece under the first touch, even if the finger slips to the next square.
    const place = !isDrag && pressed && isOwnPiece(pressed) ? pressed : { row, column }
    const isOwn = isOwnPiece(place)
    if (selected && !isOwn) {
      if (!targets.includes(nameSquare(place.row, place.column))) announceDeselection()
      return move(selected, place)
    }
    const next = isOwn && !isAt(place, selected) ? place : undefined
    setSelection(next)
    if (next) announceTargets(listChessTargets(fen, nameSquare(next.row, next.column)))
    else if (selected) announceDeselection()
  }
  const describe = useCallback(
    (row: number, column: number) => {
      const square = nameSquare(row, column)
      const piece = namePiece(pieces.find((other) => isAt(other, { row, column }))?.letter)
      return `${square}，${piece}${describeMarks(isAt({ row, column }, selected), targets.includes(square))}`
    },
    [pieces, selected, targets],
  )
  return (
    <div
      ref={board}
      className="relative mx-auto aspect-square w-full max-w-[min(420px,78dvh)]"
      onPointerDown={startPress}
      onPointerMove={drag}
      onPointerUp={endPress}
      onPointerCancel={endPress}
    >
      <svg viewBox={`0 0 ${SIZE} ${SIZE}`} className="block size-full rounded-control" aria-hidden>
        <rect width={SIZE} height={SIZE} fill="var(--color-board-light)" />
        <path d={DARK_SQUARES} fill="var(--color-board)" />
        <Coordinates />
        {lastMove && <Tint square={lastMove.from} className="fill-gold/25" />}
        {lastMove && <Tint square={lastMove.to} className="fill-gold/45" />}
        {selected && <Tint square={nameSquare(selected.row, selected.column)} className="fill-stone-white/45" />}
        {pieces.map((piece) => (
          <Piece key={piece.id} piece={piece} isDragged={piece === dragged} />
        ))}
        {targets.map((square) => (
          <Target key={square} square={square} />
        ))}
      </svg>
      <BoardPoints
        label="棋盘"
        rows={8}
        columns={8}
        describe={describe}
        canChoose={canChooseAny}
        onChoose={choose}
        style={{ inset: 0 }}
      />
    </div>
  )
})

/**
 * The pieces of a position. Each keeps its id from the previous position, and so glides to its new square. The state is
 * set while rendering, as an effect would first show the old position once more.
 */
function usePieces(fen: string): readonly PlacedPiece[] {
  const [shown, setShown] = useState(() => ({ fen, pieces: followPieces([], fen) }))
  if (shown.fen === fen) return shown.pieces
  const next = { fen, pieces: followPieces(shown.pieces, fen) }
  setShown(next)
  return next.pieces
}

const Piece = ({ piece: { letter, row, column }, isDragged }: { piece: PlacedPiece; isDragged: boolean }) => {
  const [x, y] = [`${column * SQUARE}px`, `${row * SQUARE}px`]
  const place = isDragged ? `calc(${x} + var(--drag-x)), calc(${y} + var(--drag-y))` : `${x}, ${y}`
  const colours = isWhitePiece(letter)
    ? 'fill-stone-white stroke-stone-black'
    : 'fill-stone-black stroke-stone-white/60'
  return (
    <path
      d={PIECE_SHAPES[letter.toLowerCase()]}
      className={`${colours} ${isDragged ? '' : 'transition-transform duration-300'}`}
      strokeWidth="1.1"
      strokeLinejoin="round"
      style={{ transform: `translate(${place})` }}
    />
  )
}

const cornerOf = (square: string) => ({
  x: 'abcdefgh'.indexOf(square[0]!) * SQUARE,
  y: (8 - Number(square[1])) * SQUARE,
})
const Tint = ({ square, className }: { square: string; className: string }) => (
  <rect {...cornerOf(square)} width={SQUARE} height={SQUARE} className={className} />
)
const Target = ({ square }: { square: string }) => {
  const { x, y } = cornerOf(square)
  return <circle cx={x + SQUARE / 2} cy={y + SQUARE / 2} r="5" className="fill-gold stroke-stone-black/50" />
}

/** Ranks and files, because messages name squares by them. */
const Coordinates = () => (
  <g className="fill-board-line" fontSize="10">
    {[0, 1, 2, 3, 4, 5, 6, 7].map((index) => (
      <g key={index}>
        <text x="2" y={index * SQUARE + 10}>
          {8 - index}
        </text>
        <text x={(index + 1) * SQUARE - 2} y={SIZE - 3} textAnchor="end">
          {'abcdefgh'[index]}
        </text>
      </g>
    ))}
  </g>
)
