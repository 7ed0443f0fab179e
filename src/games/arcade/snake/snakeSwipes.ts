import type { SnakeDirection } from './snakeRules'

export const SNAKE_SWIPE_THRESHOLD = 12

export function snakeDirectionOf(dx: number, dy: number): SnakeDirection {
  if (Math.abs(dx) > Math.abs(dy)) return dx > 0 ? 'RIGHT' : 'LEFT'
  return dy > 0 ? 'DOWN' : 'UP'
}

type Point = { x: number; y: number }

/** A finger that stays on the board steers turn by turn: each stretch of its way is one. */
export function createSnakeSwipes(turn: (direction: SnakeDirection) => void) {
  let last: Point | undefined
  let moved = false
  const follow = (point: Point) => {
    if (!last) return
    const [dx, dy] = [point.x - last.x, point.y - last.y]
    if (Math.max(Math.abs(dx), Math.abs(dy)) < SNAKE_SWIPE_THRESHOLD) return
    last = point
    moved = true
    turn(snakeDirectionOf(dx, dy))
  }
  return {
    begin(point: Point) {
      last = point
      moved = false
    },
    follow,
    /** Browsers may hold back the moves of a quick swipe. */
    end(point: Point) {
      if (!moved) follow(point)
      last = undefined
    },
  }
}
