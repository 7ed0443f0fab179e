import {
  array,
  boolean,
  check,
  fallback,
  type InferOutput,
  is,
  literal,
  object,
  optional,
  pipe,
  string,
  transform,
  unknown,
} from 'valibot'
import { readText, writeDefaultText } from '@/platform/keyValueStore'
import { storedValue } from '@/platform/storedValue'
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

const createSave = (): ChessSave => ({ version: 1, fen: START_FEN, history: [] })
export const savedChessGame = storedValue<ChessSave>('solvane_chess_game_save_v1', ChessSaveSchema, createSave)
const olderSave = storedValue<ChessSave>('tt_chess_saved', ChessSaveSchema, createSave)

/** Copies a game that an older version saved under another key. */
export function migrateOlderChessSave() {
  if (readText(savedChessGame.key) !== undefined || !readText(olderSave.key)) return
  writeDefaultText(savedChessGame.key, JSON.stringify(olderSave.read()))
}
