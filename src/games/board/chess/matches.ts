import { boolean, fallback, type InferOutput, number, object, optional, picklist, string } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { endGame } from '@/services/games/endGame'
import { createRecordId } from '@/services/games/gameRecords'
import { SECOND_MS } from '@/utils/days'
import type { ChessGame } from './game'
import type { ChessEnd } from './rules'

const Amount = fallback(number(), 0)
/** `userTotalUsed` and `aiTotalUsed` are the thinking times in seconds. */
const StatsSchema = object({ moves: Amount, durationMs: Amount, userTotalUsed: Amount, aiTotalUsed: Amount })
const ChessMatchSchema = object({
  id: string(),
  createdAt: Amount,
  /** As in the records of other games, an unreadable difficulty counts as easy. */
  difficulty: fallback(picklist(['easy', 'medium', 'hard']), 'easy'),
  userColor: fallback(string(), 'w'),
  /** Whether the engine failed. */
  offlineMode: fallback(boolean(), false),
  /** Empty for a draw. */
  winner: fallback(picklist(['w', 'b', '']), ''),
  reason: fallback(string(), 'other'),
  stats: fallback(StatsSchema, { moves: 0, durationMs: 0, userTotalUsed: 0, aiTotalUsed: 0 }),
  fen: fallback(optional(string()), undefined),
})
export type ChessMatchRecord = InferOutput<typeof ChessMatchSchema>

/** Newest first. */
export const chessMatches = storedList('solvane_chess_matches_v1', ChessMatchSchema, { limit: 50 })

export const recordChessMatch = (game: ChessGame, end: ChessEnd) =>
  endGame({ record: () => chessMatches.add(toMatch(game, end)) })

const toMatch = (
  { fen, history, difficulty, hasEngineFailed, userTotalUsed, aiTotalUsed }: ChessGame,
  { winner, reason }: ChessEnd,
) => ({
  id: createRecordId(),
  createdAt: Date.now(),
  difficulty,
  userColor: 'w',
  offlineMode: hasEngineFailed,
  winner,
  reason,
  stats: {
    moves: history.length,
    durationMs: (userTotalUsed + aiTotalUsed) * SECOND_MS,
    userTotalUsed,
    aiTotalUsed,
  },
  fen,
})
