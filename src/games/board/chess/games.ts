/** The storage of the running game and of the finished ones. */

import {
  array,
  boolean,
  check,
  fallback,
  type InferOutput,
  is,
  literal,
  number,
  object,
  optional,
  picklist,
  pipe,
  string,
  transform,
  unknown,
} from 'valibot'
import { readText } from '@/platform/keyValueStore'
import { storedList, storedValue } from '@/platform/storedValue'
import { isFen, START_FEN } from './rules'

export type ChessDifficulty = 'easy' | 'medium' | 'hard'

const Fen = pipe(string(), check(isFen))
const ChessSaveSchema = object({
  version: fallback(literal(1), 1),
  fen: Fen,
  /** The position after each move of either side. */
  history: pipe(
    fallback(array(unknown()), []),
    transform((history) => history.filter((fen) => is(Fen, fen))),
  ),
  /** Whether the game was recorded; stays `true` if its end is undone. */
  recorded: fallback(optional(boolean()), undefined),
})
export type ChessSave = InferOutput<typeof ChessSaveSchema>

const begin = (): ChessSave => ({ version: 1, fen: START_FEN, history: [] })
export const savedChessGame = storedValue<ChessSave>('solvane_chess_game_save_v1', ChessSaveSchema, begin)
const olderSave = storedValue<ChessSave>('tt_chess_saved', ChessSaveSchema, begin)

/** Reads the running game, copied from its old key if necessary. */
export function loadChessSave(): ChessSave {
  if (readText(savedChessGame.key) === undefined && readText(olderSave.key)) void savedChessGame.write(olderSave.read())
  return savedChessGame.read()
}

const Amount = fallback(number(), 0)
const ChessMatchSchema = object({
  id: string(),
  createdAt: Amount,
  difficulty: fallback(picklist(['easy', 'medium', 'hard']), 'easy'),
  userColor: fallback(string(), 'w'),
  offlineMode: fallback(boolean(), false),
  /** Empty for a draw. */
  winner: fallback(picklist(['w', 'b', '']), ''),
  reason: fallback(string(), 'other'),
  stats: fallback(object({ moves: Amount, durationMs: Amount, userTotalUsed: Amount, aiTotalUsed: Amount }), {
    moves: 0,
    durationMs: 0,
    userTotalUsed: 0,
    aiTotalUsed: 0,
  }),
  fen: fallback(optional(string()), undefined),
})
export type ChessMatchRecord = InferOutput<typeof ChessMatchSchema>

/** Newest first. */
export const chessMatches = storedList('solvane_chess_matches_v1', ChessMatchSchema, { limit: 50 })
