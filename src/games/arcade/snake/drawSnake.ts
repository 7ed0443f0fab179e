import { SNAKE_GRID_SIZE, type SnakeCell, type SnakeGameState } from './snakeRules'

const SNAKE_COLORS = {
  grid: 'rgba(255, 255, 255, 0.03)',
  snakeHead: '#ffffff',
  snakeBody: '#34d399',
  food: '#ef4444',
}
const EYE_COLOR = '#000000'
const FOOD_MARGIN = 0.15

/** Draws the board, `size` pixels wide. `progress` goes from 0 to 1 while the snake glides into its new cells. */
export function drawSnakeBoard(
  context: CanvasRenderingContext2D,
  size: number,
  { snake, prevSnake, food }: Readonly<SnakeGameState>,
  progress: number,
) {
  const cell = size / SNAKE_GRID_SIZE
  drawGrid(context, size, cell)

  const margin = FOOD_MARGIN * cell
  const side = cell - 2 * margin
  fillSquare(context, food.x * cell + margin, food.y * cell + margin, side, side / 2, SNAKE_COLORS.food)

  const toPixels = (to: SnakeCell, from = to) => ({
    x: (from.x + (to.x - from.x) * progress) * cell,
    y: (from.y + (to.y - from.y) * progress) * cell,
  })
  for (const [index, segment] of snake.entries()) {
    const { x, y } = toPixels(segment, prevSnake[index])
    if (index === 0) drawHead(context, x, y, cell - 2)
    else fillSquare(context, x + 1, y + 1, cell - 2, 4, SNAKE_COLORS.snakeBody)
  }
}

function drawGrid(context: CanvasRenderingContext2D, size: number, cell: number) {
  context.beginPath()
  for (let line = 0; line <= SNAKE_GRID_SIZE; line++) {
    context.moveTo(line * cell, 0)
    context.lineTo(line * cell, size)
    context.moveTo(0, line * cell)
    context.lineTo(size, line * cell)
  }
  context.lineWidth = 1
  context.strokeStyle = SNAKE_COLORS.grid
  context.stroke()
}

function drawHead(context: CanvasRenderingContext2D, x: number, y: number, side: number) {
  fillSquare(context, x + 1, y + 1, side, 6, SNAKE_COLORS.snakeHead)
  context.fillStyle = EYE_COLOR
  for (const across of [0.35, 0.65]) {
    context.beginPath()
    context.arc(x + across * side, y + 0.35 * side, 0.15 * side, 0, 2 * Math.PI)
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
