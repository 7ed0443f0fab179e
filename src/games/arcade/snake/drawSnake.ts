import { SNAKE_GRID_SIZE, type SnakeCell, type SnakeGameState } from './snakeRules'

const SNAKE_COLORS = {
  grid: 'rgba(255, 255, 255, 0.03)',
  snakeHead: '#ffffff',
  snakeBody: '#34d399',
  food: '#ef4444',
}
const EYE_COLOR = '#000000'

/** Relative to the size of a cell. */
const FOOD_MARGIN = 0.15

/** In pixels, on each side of a segment. */
const SEGMENT_MARGIN = 1
const BODY_RADIUS = 4
const HEAD_RADIUS = 6

/** Positions of the eyes, from the corner of the cell, and their radius. All are relative to the size of the head. */
const LEFT_EYE_X = 0.35
const RIGHT_EYE_X = 0.65
const EYE_Y = 0.35
const EYE_RADIUS = 0.15

/** Draws the board, `size` pixels wide. `progress` goes from 0 to 1 while the snake glides into its new cells. */
export function drawSnakeBoard(
  context: CanvasRenderingContext2D,
  size: number,
  { snake, prevSnake, food }: Readonly<SnakeGameState>,
  progress: number,
) {
  const cellSize = size / SNAKE_GRID_SIZE
  drawGrid(context, size, cellSize)

  const margin = FOOD_MARGIN * cellSize
  const side = cellSize - 2 * margin
  fillSquare(context, food.x * cellSize + margin, food.y * cellSize + margin, side, side / 2, SNAKE_COLORS.food)

  const toPixels = (to: SnakeCell, from = to) => ({
    x: (from.x + (to.x - from.x) * progress) * cellSize,
    y: (from.y + (to.y - from.y) * progress) * cellSize,
  })
  for (const [index, segment] of snake.entries()) {
    const { x, y } = toPixels(segment, prevSnake[index])
    if (index === 0) {
      drawHead(context, x, y, cellSize - 2 * SEGMENT_MARGIN)
    } else {
      fillSquare(
        context,
        x + SEGMENT_MARGIN,
        y + SEGMENT_MARGIN,
        cellSize - 2 * SEGMENT_MARGIN,
        BODY_RADIUS,
        SNAKE_COLORS.snakeBody,
      )
    }
  }
}

function drawGrid(context: CanvasRenderingContext2D, size: number, cellSize: number) {
  context.beginPath()
  for (let line = 0; line <= SNAKE_GRID_SIZE; line++) {
    context.moveTo(line * cellSize, 0)
    context.lineTo(line * cellSize, size)
    context.moveTo(0, line * cellSize)
    context.lineTo(size, line * cellSize)
  }
  context.lineWidth = 1
  context.strokeStyle = SNAKE_COLORS.grid
  context.stroke()
}

function drawHead(context: CanvasRenderingContext2D, x: number, y: number, side: number) {
  fillSquare(context, x + SEGMENT_MARGIN, y + SEGMENT_MARGIN, side, HEAD_RADIUS, SNAKE_COLORS.snakeHead)
  context.fillStyle = EYE_COLOR
  for (const eyeX of [LEFT_EYE_X, RIGHT_EYE_X]) {
    context.beginPath()
    context.arc(x + eyeX * side, y + EYE_Y * side, EYE_RADIUS * side, 0, 2 * Math.PI)
    context.fill()
  }
}

function fillSquare(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  side: number,
  radius: number,
  color: string,
) {
  context.fillStyle = color
  context.beginPath()
  context.roundRect(x, y, side, side, radius)
  context.fill()
}
