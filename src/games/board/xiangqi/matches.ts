/** The record of a finished game. */

import { endGame } from '@/services/games/endGame'
import { gameEvents } from '@/services/games/eventBus'
import { createRecordId, type XiangqiMatchRecord, xiangqiMatches } from '@/services/games/gameRecords'
import { twoDigits } from '@/utils/numbers'
import { sideOf } from './board'
import { getWinner, type XiangqiGame } from './game'
import { SIDES, type XiangqiColor, type XiangqiState } from './rules'
import { encodeXiangqiSave } from './savedGame'

export const countCaptures = ({ history }: XiangqiState, color: XiangqiColor) =>
  history.filter(({ moved, captured }) => captured && sideOf(moved) === SIDES[color]).length

/** Saves the record of a finished game and sends its events. Resolves to `false` if the record wasn't saved. */
export function recordXiangqiMatch(game: XiangqiGame): Promise<boolean> {
  const { end, difficulty, undosUsed } = game
  if (!end) return Promise.resolve(false)
  const duration = Math.floor(end.durationMs / 1000)
  const score = scoreMatch(end.userWon, countCaptures(game.position, game.userColor), duration, undosUsed)
  return endGame({
    record: () => xiangqiMatches.add(toMatch(game)),
    gameId: 'xiangqi',
    playedMs: end.durationMs,
    report: () => {
      const result = end.userWon ? 'win' : 'loss'
      gameEvents.gameCompleted({ gameId: 'xiangqi', difficulty, result, isWin: end.userWon, score, duration })
      if (end.userWon) gameEvents.gameWon({ gameId: 'xiangqi', difficulty, score })
    },
  })
}

const WIN_POINTS = 120
const LOSS_POINTS = 40
const POINTS_PER_CAPTURE = 30
const UNDO_PENALTY = 10
/** A game that takes longer gets no points for speed. */
const FAST_GAME_SECONDS = 180
const SECONDS_PER_POINT = 3

function scoreMatch(hasWon: boolean, captures: number, seconds: number, undosUsed: number): number {
  const speed = Math.max(0, FAST_GAME_SECONDS - seconds) / SECONDS_PER_POINT
  const result = hasWon ? WIN_POINTS : LOSS_POINTS
  return Math.max(0, Math.floor(result + POINTS_PER_CAPTURE * captures + speed - UNDO_PENALTY * undosUsed))
}

const toMatch = (game: XiangqiGame): XiangqiMatchRecord => {
  const { position, userColor, timeWinner } = game
  return {
    id: createRecordId(),
    createdAt: Date.now(),
    difficulty: game.difficulty,
    userColor,
    offlineMode: game.hasEngineFailed,
    winner: getWinner(game),
    reason: timeWinner ? 'timeout' : (position.result?.reason ?? null),
    stats: {
      moves: position.history.length,
      captures: { r: countCaptures(position, 'r'), b: countCaptures(position, 'b') },
      durationMs: game.end?.durationMs,
      userTotalUsed: game.userTotalUsed,
      aiTotalUsed: game.aiTotalUsed,
      undosUsed: game.undosUsed,
    },
    state: encodeXiangqiSave(position),
  }
}

/** 1:05, or 1:02:05 from an hour on, where `formatGameClock` would return 62:05. */
export function formatMatchDuration(ms: number): string {
  const seconds = Math.floor(ms / 1000)
  const [hours, minutes] = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60]
  const parts = hours > 0 ? [hours, twoDigits(minutes)] : [minutes]
  return [...parts, twoDigits(seconds % 60)].join(':')
}
