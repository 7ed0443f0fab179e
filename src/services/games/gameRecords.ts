/** Stores finished board games, the play time of each game, and the favourites of the games hub. */

import {
  boolean,
  fallback,
  type InferOutput,
  literal,
  maxValue,
  minValue,
  nullish,
  number,
  object,
  optional,
  pipe,
  record,
  string,
  transform,
  union,
  unknown,
} from 'valibot'
import { storedList, storedValue } from '@/platform/storedValue'
import { randomCharacters } from '@/utils/ids'
import { TRACKED_GAME_IDS } from './gameLevels'

/** A missing or invalid field becomes `undefined`; the rest of the record stays valid. */
const Text = fallback(optional(string()), undefined)
const Quantity = pipe(number(), minValue(0), maxValue(Number.MAX_SAFE_INTEGER))
const Amount = fallback(optional(Quantity), undefined)

const GomokuRecordSchema = object({
  id: string(),
  createdAt: number(),
  difficulty: Text,
  /** The user's colour: "black" or "white". */
  playerColor: Text,
  /** For the user: "win", "loss" or "draw". */
  result: Text,
  durationSec: Amount,
  /** The number of stones on the board at the end. */
  moveCount: Amount,
  /** The name of the user's level before this game. */
  playerLevel: Text,
})
export type GomokuRecord = InferOutput<typeof GomokuRecordSchema>

const SudokuRecordSchema = object({
  id: string(),
  createdAt: number(),
  difficulty: Text,
  timeSeconds: Amount,
  score: Amount,
  /** Rank and total after this puzzle. */
  rank: Text,
  totalScore: Amount,
})
export type SudokuRecord = InferOutput<typeof SudokuRecordSchema>

const XiangqiStatsSchema = object({
  moves: Amount,
  captures: fallback(optional(object({ r: number(), b: number() })), undefined),
  durationMs: Amount,
  /** Seconds that each side used for its moves. */
  userTotalUsed: Amount,
  aiTotalUsed: Amount,
  undosUsed: Amount,
})
const XiangqiMatchSchema = object({
  id: string(),
  createdAt: Amount,
  difficulty: Text,
  userColor: Text,
  offlineMode: fallback(optional(boolean()), undefined),
  winner: Text,
  reason: fallback(nullish(string()), undefined),
  stats: fallback(optional(XiangqiStatsSchema), undefined),
  /** The last position with its moves. */
  state: optional(unknown()),
  /** Older matches have these in place of `createdAt` and `stats`. */
  date: fallback(optional(union([number(), string()])), undefined),
  duration: Amount,
  moves: Amount,
})
export type XiangqiMatchRecord = InferOutput<typeof XiangqiMatchSchema>

const FavoriteGameSchema = object({
  id: string(),
  title: string(),
  description: fallback(string(), ''),
  addedAt: fallback(number(), 0),
})
export type FavoriteGame = InferOutput<typeof FavoriteGameSchema>

/** How many finished games are saved. */
export const RECORD_LIMITS = { gomoku: 100, sudoku: 100, xiangqi: 50 }

/** These lists are sorted newest first. */
export const gomokuRecords = storedList('solvane_gomoku_records_v1', GomokuRecordSchema, {
  limit: RECORD_LIMITS.gomoku,
})
export const sudokuRecords = storedList('solvane_sudoku_records_v1', SudokuRecordSchema, {
  limit: RECORD_LIMITS.sudoku,
})
export const xiangqiMatches = storedList('solvane_xiangqi_saved_matches_v1', XiangqiMatchSchema, {
  limit: RECORD_LIMITS.xiangqi,
})
export const favoriteGames = storedList('solvane_favorite_games_v1', FavoriteGameSchema, { limit: 50 })

/** The id format of finished board games. */
export const createRecordId = () => `${Date.now()}-${randomCharacters(11)}`

export const toggleFavoriteGame = (game: Omit<FavoriteGame, 'addedAt'>) =>
  favoriteGames.change((games) => {
    const others = games.filter(({ id }) => id !== game.id)
    return others.length < games.length ? others : [{ ...game, addedAt: Date.now() }, ...games]
  })

export const DEFAULT_GAME_TIME_TOTALS: Readonly<Record<string, number>> = Object.fromEntries(
  TRACKED_GAME_IDS.map((gameId) => [gameId, 0]),
)
export type GameTimeTotals = {
  version: 1
  updatedAt: number
  /** Milliseconds by game id, not rounded. Includes games that are not in `TRACKED_GAME_IDS`. */
  totalsMs: Readonly<Record<string, number>>
}

const GameTimeSchema = object({
  version: fallback(literal(1), 1),
  /** 0 counts as missing. */
  updatedAt: fallback(pipe(number(), minValue(1)), () => Date.now()),
  totalsMs: fallback(
    pipe(
      record(string(), fallback(Quantity, 0)),
      transform((totals) => ({ ...DEFAULT_GAME_TIME_TOTALS, ...totals })),
    ),
    DEFAULT_GAME_TIME_TOTALS,
  ),
})
export const gameTime = storedValue<GameTimeTotals>('solvane_game_time_v1', GameTimeSchema, () => ({
  version: 1,
  updatedAt: Date.now(),
  totalsMs: DEFAULT_GAME_TIME_TOTALS,
}))

/** Saves and loads finished games and play times. Screens that show a list follow the stored one above instead. */
export const GameRecordsStore = {
  loadGomokuRecords: gomokuRecords.read,
  loadSudokuRecords: sudokuRecords.read,
  /** Resolves to `false` if the record could not be saved, as `saveSudokuRecord` does. */
  saveGomokuRecord: (game: GomokuRecord) => gomokuRecords.add(game),
  saveSudokuRecord: (game: SudokuRecord) => sudokuRecords.add(game),
  loadGameTimeTotals: gameTime.read,
  addGameTime(gameId: string, ms: number): GameTimeTotals {
    const played = Number.isFinite(ms) ? Math.max(0, ms) : 0
    void gameTime.change(({ totalsMs }) => ({
      version: 1,
      updatedAt: Date.now(),
      totalsMs: { ...totalsMs, [gameId]: (totalsMs[gameId] ?? 0) + played },
    }))
    return gameTime.read()
  },
}
