import type { SnakeDirection } from './snakeRules'

/** In pixels. */
export const SNAKE_SWIPE_THRESHOLD = 12

export function snakeDirectionOf(dx: number, dy: number): SnakeDirection {
  if (Math.abs(dx) > Math.abs(dy)) return dx > 0 ? 'RIGHT' : 'LEFT'
  return dy > 0 ? 'DOWN' : 'UP'
}

type Point = { x: number; y: number }

/** Turns the snake whenever a finger has moved far enough, without being lifted. Follows each finger separately. */
export function createSnakeSwipes(turn: (direction: SnakeDirection) => void) {
  /** By the id of the finger. `last`: where it last turned the snake, or touched the board. */
  const fingers = new Map<number, { last: Point; hasTurned: boolean }>()
  const follow = (finger: number, point: Point) => {
    const last = fingers.get(finger)?.last
    if (!last) return
    const [dx, dy] = [point.x - last.x, point.y - last.y]
    if (Math.max(Math.abs(dx), Math.abs(dy)) < SNAKE_SWIPE_THRESHOLD) return
    fingers.set(finger, { last: point, hasTurned: true })
    turn(snakeDirectionOf(dx, dy))
  }
  return {
    begin: (finger: number, point: Point) => void fingers.set(finger, { last: point, hasTurned: false }),
    follow,
    /** Also turns the snake if no earlier event has: some browsers omit the move events of quick swipes. */
    end(finger: number, point: Point) {
      if (!fingers.get(finger)?.hasTurned) follow(finger, point)
      fingers.delete(finger)
    },
  }
}
