/** State and actions of the snake game. The screen re-renders only if `SnakeView` changes, not each frame. */

import { readText, writeText } from '@/platform/keyValueStore'
import { endArcadeGame } from '@/services/games/endArcadeGame'
import { gameEvents } from '@/services/games/eventBus'
import type { GameClock } from '@/services/games/gameClock'
import { FIRST_PLAYER_LEVEL, type PlayerLevel, toCount } from '@/services/games/gameLevels'
import { observable } from '@/utils/observable'
import {
  catchUpSnake,
  createSnakeGame,
  queueSnakeDirection,
  SNAKE_SPEEDS,
  type SnakeDifficulty,
  type SnakeDirection,
  type SnakeGameState,
  stepSnake,
} from './snakeRules'

const HIGH_SCORE_KEY = 'snake_high_score'

export type SnakeView = Pick<SnakeGameState, 'score' | 'gameOver' | 'isPaused'> & {
  started: boolean
  difficulty: SnakeDifficulty
  highScore: number
  /** The user's level in this game, updated at the end of each one. */
  level: PlayerLevel
}

export const isSnakeRunning = ({ started, gameOver, isPaused }: SnakeView) => started && !gameOver && !isPaused

export function createSnakeController(clock: GameClock, random = Math.random) {
  let game = createSnakeGame(0)
  /** In play time, as `clock.now()`. */
  let startedAt = 0
  const { read, change, subscribe } = observable<SnakeView>({
    score: 0,
    gameOver: false,
    isPaused: false,
    started: false,
    difficulty: 'MEDIUM',
    highScore: toCount(readText(HIGH_SCORE_KEY)),
    level: FIRST_PLAYER_LEVEL,
  })

  /** Copies the state of the game into the view, and saves a new high score. */
  const updateViewAndHighScore = () => {
    const { score, gameOver, isPaused } = game
    const view = read()
    if (score === view.score && gameOver === view.gameOver && isPaused === view.isPaused) return
    const highScore = Math.max(score, view.highScore)
    if (highScore > view.highScore) void writeText(HIGH_SCORE_KEY, String(highScore))
    change(() => ({ ...view, score, gameOver, isPaused, highScore }))
  }
  const restartSnake = () => {
    game = createSnakeGame(performance.now())
    startedAt = clock.now()
    change((view) => ({ ...view, started: true }))
    updateViewAndHighScore()
    gameEvents.gameStarted({ gameId: 'snake' })
  }
  const step = () => {
    const { score, gameOver } = game
    stepSnake(game, read().difficulty, random)
    if (game.score > score) gameEvents.scoreUpdated(game.score)
    if (game.gameOver && !gameOver) finish()
    updateViewAndHighScore()
  }
  const finish = () =>
    endArcadeGame({
      gameId: 'snake',
      playedMs: clock.now() - startedAt,
      report: (duration) => {
        const difficulty = read().difficulty.toLowerCase()
        gameEvents.gameCompleted({ gameId: 'snake', score: game.score, duration, isWin: false, difficulty })
      },
      show: ({ perGame }) => change((view) => ({ ...view, level: perGame.snake })),
    })
  const setPaused = (isPaused: boolean) => {
    if (!read().started || game.gameOver || game.isPaused === isPaused) return
    game.isPaused = isPaused
    // Ends the gliding: during the pause, the snake is shown in its new cells.
    game.prevSnake = [...game.snake]
    updateViewAndHighScore()
  }

  return {
    read,
    subscribe,
    readGame: (): Readonly<SnakeGameState> => game,
    /** Starts the first game. Does nothing if the screen only comes back into view. */
    open() {
      if (!read().started) restartSnake()
    },
    restartSnake,
    turn: (direction: SnakeDirection) => queueSnakeDirection(game, direction),
    pause: () => setPaused(true),
    togglePause: () => setPaused(!game.isPaused),
    setDifficulty: (difficulty: SnakeDifficulty) => change((view) => ({ ...view, difficulty })),
    /** Called in each frame. In the first after a pause, `elapsedMs` is 0, which resets the time of the last step. */
    runSnakeLoop(time: number, elapsedMs: number) {
      if (elapsedMs === 0) game.lastTickTime = time
      catchUpSnake(game, time, SNAKE_SPEEDS[read().difficulty], step)
    },
  }
}
export type SnakeController = ReturnType<typeof createSnakeController>
