import { memo } from 'react'
import { BoardPoints } from '@/blocks/games/BoardPoints'
import { drawnSize } from '@/ui/textSize'
import { announceDeselection, announceTargets, describeMarks } from '../selection'
import { type Board, type Piece, RED, sideOf, toIndex, toPoint } from './board'
import { FloatingText } from './FloatingText'
import type { CaptureEffect } from './game'
import { describePiece, formatXiangqiSquare, XIANGQI_PIECE_NAMES } from './notation'
import { SIDES, type XiangqiColor, type XiangqiMove } from './rules'

/** Distance of two lines in SVG units. */
const SPACING = 50
const MARGIN = 26
const WIDTH = 2 * MARGIN + 8 * SPACING
const HEIGHT = 2 * MARGIN + 9 * SPACING
const XIANGQI_BOARD_LINE_WIDTH = 1.5
const XIANGQI_PIECE_SIZE_RATIO = 0.86
const RADIUS = (SPACING * XIANGQI_PIECE_SIZE_RATIO) / 2

const at = (line: number) => MARGIN + line * SPACING
const drawLine = (x1: number, y1: number, x2: number, y2: number) => `M${at(x1)} ${at(y1)}L${at(x2)} ${at(y2)}`
const LINES = [
  ...[0, 1, 2, 3, 4, 5, 6, 7, 8, 9].map((y) => drawLine(0, y, 8, y)),
  // Only the outer files cross the river.
  ...[0, 8].map((x) => drawLine(x, 0, x, 9)),
  ...[1, 2, 3, 4, 5, 6, 7].flatMap((x) => [drawLine(x, 0, x, 4), drawLine(x, 5, x, 9)]),
  // The diagonals of both palaces.
  ...[0, 7].flatMap((y) => [drawLine(3, y, 5, y + 2), drawLine(5, y, 3, y + 2)]),
].join('')

const percentOf = (length: number, whole: number) => `${(length / whole) * 100}%`
const POINTS_PLACE = {
  inset: `${percentOf(MARGIN - SPACING / 2, HEIGHT)} ${percentOf(MARGIN - SPACING / 2, WIDTH)}`,
}

type XiangqiBoardProps = {
  board: Board
  /** The side whose pieces can be chosen. */
  turn: XiangqiColor
  selected: number | undefined
  legalMoves: readonly XiangqiMove[]
  lastMove: XiangqiMove | undefined
  /** The general that is in check. */
  dangerIndex: number | undefined
  captureEffects: readonly CaptureEffect[]
  onSelect: (index: number | undefined) => void
  onMove: (move: XiangqiMove) => void
}

/** The board from red's side. A tap selects a piece, moves the selected one, or clears the selection. */
export const XiangqiBoard = memo(function XiangqiBoard(props: XiangqiBoardProps) {
  const { board, turn, selected, legalMoves, lastMove, dangerIndex, captureEffects, onSelect, onMove } = props
  const listTargets = (index?: number) => legalMoves.filter(({ from }) => from === index).map(({ to }) => to)
  const targets = listTargets(selected)
  const isSelectable = (index: number) => board[index] !== 0 && sideOf(board[index]!) === SIDES[turn]
  const choose = (row: number, column: number) => {
    const index = toIndex(column, row)
    if (selected !== undefined && targets.includes(index)) {
      onMove({ from: selected, to: index })
      onSelect(undefined)
    } else if (isSelectable(index) && index !== selected) {
      onSelect(index)
      announceTargets(listTargets(index).map(formatXiangqiSquare))
    } else {
      onSelect(undefined)
      announceDeselection()
    }
  }
  return (
    <div className="relative mx-auto w-full max-w-[70dvh]">
      <svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} className="block w-full rounded-control" aria-hidden>
        <rect width={WIDTH} height={HEIGHT} fill="var(--color-board)" />
        <path d={LINES} stroke="var(--color-board-line)" strokeWidth={XIANGQI_BOARD_LINE_WIDTH} opacity=".5" />
        {Array.from(board, (piece, index) => piece !== 0 && <PieceDisc key={index} piece={piece} index={index} />)}
        {lastMove && <Dot index={lastMove.from} className="fill-stone-white/50" />}
        {lastMove && <Ring index={lastMove.to} className="stroke-stone-black/60" />}
        {targets.map((index) =>
          board[index] ? (
            <Ring key={index} index={index} className="stroke-gold/80" />
          ) : (
            <Dot key={index} index={index} className="fill-gold/90" />
          ),
        )}
        {selected !== undefined && <Ring index={selected} className="stroke-gold" />}
        {dangerIndex !== undefined && <Ring index={dangerIndex} className="animate-breathe stroke-cinnabar" />}
      </svg>
      <BoardPoints
        label="棋盘"
        rows={10}
        columns={9}
        describe={(row, column) => {
          const index = toIndex(column, row)
          const marks = describeMarks(index === selected, targets.includes(index))
          return `${formatXiangqiSquare(index)}，${describePiece(board[index]!)}${marks}`
        }}
        canChoose={(row, column) => selected !== undefined || isSelectable(toIndex(column, row))}
        onChoose={choose}
        style={POINTS_PLACE}
      />
      {captureEffects.map(({ id, idx }) => (
        <CaptureMark key={id} index={idx} />
      ))}
    </div>
  )
})

type MarkProps = { index: number; className: string }

const centreOf = (index: number) => {
  const { x, y } = toPoint(index)
  return { cx: at(x), cy: at(y) }
}
const Dot = ({ index, className }: MarkProps) => <circle {...centreOf(index)} r={6} className={className} />
const Ring = ({ index, className }: MarkProps) => (
  <circle {...centreOf(index)} r={RADIUS + 1} fill="none" strokeWidth={3} className={className} />
)

const PieceDisc = ({ piece, index }: { piece: Piece; index: number }) => {
  const { cx, cy } = centreOf(index)
  const isRed = sideOf(piece) === RED
  return (
    <g className={isRed ? 'text-stone-white' : 'text-stone-black'}>
      <circle cx={cx} cy={cy} r={RADIUS} className={isRed ? 'fill-stone-red' : 'fill-stone-white'} />
      <circle cx={cx} cy={cy} r={RADIUS - 3.5} fill="none" stroke="currentColor" opacity=".35" />
      <text
        x={cx}
        y={cy}
        dy=".36em"
        textAnchor="middle"
        fontSize={25}
        fill="currentColor"
        className="font-display font-semibold"
      >
        {XIANGQI_PIECE_NAMES[piece]}
      </text>
    </g>
  )
}

const CAPTURE_MS = 720

const CaptureMark = ({ index }: { index: number }) => {
  const { cx, cy } = centreOf(index)
  const place = { left: percentOf(cx, WIDTH), top: percentOf(cy, HEIGHT), fontSize: drawnSize(22) }
  return (
    // An element of its own, as before Chromium 104 the animation of the text would replace this translation.
    <span className="pointer-events-none absolute -translate-1/2" style={place}>
      <FloatingText ms={CAPTURE_MS} className="block px-[0.4em]">
        吃
      </FloatingText>
    </span>
  )
}
