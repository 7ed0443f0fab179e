import { readText, writeText } from '@/platform/keyValueStore'
import { endArcadeGame } from '@/services/games/endArcadeGame'
import { gameEvents } from '@/services/games/eventBus'
import type { GameClock } from '@/services/games/gameClock'
import { FIRST_PLAYER_LEVEL, type PlayerLevel, toCount } from '@/services/games/gameLevels'
import { observable } from '@/utils/observable'
import {
  GAME2048_DIFFICULTIES,
  type Game2048Difficulty,
  type Game2048Direction,
  type Game2048Motion,
  type Game2048State,
  has2048NoMoves,
  move2048Board,
  new2048Game,
  spawn2048Tile,
} from './game2048Rules'

const DIFFICULTY_KEY = 'game2048_difficulty'
const getHighScoreKey = (difficulty: Game2048Difficulty) => `game2048_high_score_${difficulty}`
const readHighScore = (difficulty: Game2048Difficulty) => toCount(readText(getHighScoreKey(difficulty)))

function readDifficulty(): Game2048Difficulty {
  const stored = readText(DIFFICULTY_KEY) ?? ''
  return Object.hasOwn(GAME2048_DIFFICULTIES, stored) ? (stored as Game2048Difficulty) : 'medium'
}

/** The last move, with the data for its animation. */
export type Game2048Move = Game2048Motion & { direction: Game2048Direction }

export type Game2048Play = {
  started: boolean
  difficulty: Game2048Difficulty
  game: Game2048State
  move?: Game2048Move
  /** The high score of this difficulty. */
  highScore: number
  /** The user's level in 2048, updated at the end of each game. */
  level: PlayerLevel
}

export const is2048Running = ({ started, game }: Game2048Play) => started && !game.gameOver && !game.won

/** State and actions of a 2048 game. */
export function createGame2048Controller(clock: GameClock, random = Math.random) {
  const savedDifficulty = readDifficulty()
  /** In play time, as `clock.now()`. */
  let startedAt = 0
  const { read, change, subscribe } = observable<Game2048Play>({
    started: false,
    difficulty: savedDifficulty,
    game: new2048Game(GAME2048_DIFFICULTIES[savedDifficulty].size, random),
    highScore: readHighScore(savedDifficulty),
    level: FIRST_PLAYER_LEVEL,
  })

  /** Changes the state. If the score changes, sends an event and updates the high score. */
  const update = (next: Partial<Game2048Play>) => {
    const { score } = read().game
    change((play) => ({ ...play, move: undefined, ...next }))
    const { game, difficulty, highScore } = read()
    if (game.score === score) return
    if (game.score > highScore) {
      void writeText(getHighScoreKey(difficulty), String(game.score))
      change((play) => ({ ...play, highScore: game.score }))
    }
    gameEvents.scoreUpdated(game.score)
  }
  /** Starts a new game. Returns a function that restores the previous one, if that was unfinished. */
  const begin = (difficulty: Game2048Difficulty) => {
    const previous = read()
    const playedMs = clock.now() - startedAt
    const game = new2048Game(GAME2048_DIFFICULTIES[difficulty].size, random)
    startedAt = clock.now()
    gameEvents.gameStarted({ gameId: 'game2048' })
    update({ started: true, difficulty, game, highScore: readHighScore(difficulty) })
    if (!previous.game.moved || !is2048Running(previous)) return
    return () => {
      startedAt = clock.now() - playedMs
      void writeText(DIFFICULTY_KEY, previous.difficulty)
      update({ difficulty: previous.difficulty, game: previous.game, highScore: readHighScore(previous.difficulty) })
    }
  }
  const finish = ({ won, score }: Game2048State) =>
    endArcadeGame({
      gameId: 'game2048',
      playedMs: clock.now() - startedAt,
      report: (duration) => {
        if (won) gameEvents.gameWon({ gameId: 'game2048' })
        const { difficulty } = read()
        const result = won ? 'win' : 'loss'
        gameEvents.gameCompleted({ gameId: 'game2048', score, duration, isWin: won, result, difficulty })
      },
      show: ({ perGame }) => change((play) => ({ ...play, level: perGame.game2048 })),
    })

  return {
    read,
    subscribe,
    /** Starts the first game. Does nothing if the screen only comes back into view. */
    open() {
      if (read().started) return
      begin(read().difficulty)
      // Only a changed score sends this event, but the first game already has a score of 0.
      gameEvents.scoreUpdated(0)
    },
    restart: () => begin(read().difficulty),
    setDifficulty(difficulty: Game2048Difficulty) {
      void writeText(DIFFICULTY_KEY, difficulty)
      return difficulty === read().difficulty ? undefined : begin(difficulty)
    },
    apply2048Move(direction: Game2048Direction) {
      const play = read()
      if (!is2048Running(play)) return
      const { size, winTarget } = GAME2048_DIFFICULTIES[play.difficulty]
      const { board, points, moved, reached, motion } = move2048Board(play.game.grid, direction, size, winTarget)
      if (!moved) return
      const score = play.game.score + points
      const next = spawn2048Tile({ ...play.game, grid: board, score, moved: true, won: reached }, random)
      const game = { ...next, gameOver: has2048NoMoves(next.grid) }
      if (game.won || game.gameOver) finish(game)
      update({ game, move: { ...motion, direction } })
    },
  }
}
