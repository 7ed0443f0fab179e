/** The format of saved games. If a save is invalid, its valid parts are restored. */

import {
  array,
  boolean,
  custom,
  fallback,
  finite,
  type InferOutput,
  integer,
  length,
  literal,
  maxValue,
  minValue,
  nullable,
  number,
  object,
  optional,
  parse,
  picklist,
  pipe,
  safeParse,
  string,
  transform,
  unknown,
} from 'valibot'
import { storedValue } from '@/platform/storedValue'
import { clamp } from '@/utils/numbers'
import { BLACK, findGeneral, POINT_COUNT, RED } from './board'
import { pieceFromLetter, pieceToLetter, readBoard, writeBoard } from './notation'
import { createInitialXiangqiState, getLegalMoves, type XiangqiState } from './rules'

export type XiangqiSave = ReturnType<typeof encodeXiangqiSave>

export const encodeXiangqiSave = ({ board, turn, history, result }: XiangqiState) => ({
  version: 1,
  /** A letter for each point, row by row. */
  board: writeBoard(board),
  turn,
  history: history.map(({ moved, captured, ...move }) => ({
    ...move,
    moved: pieceToLetter(moved),
    captured: pieceToLetter(captured),
  })),
  result: result ?? null,
})

/** Also accepts numbers that were saved as text. */
const AnyNumber = pipe(unknown(), transform(Number), finite())
const Point = pipe(AnyNumber, integer(), minValue(0), maxValue(POINT_COUNT - 1))
const Letter = pipe(string(), transform(pieceFromLetter))
const Color = picklist(['r', 'b'])

const MoveSchema = object({
  from: Point,
  to: Point,
  ts: fallback(AnyNumber, 0),
  moved: pipe(Letter, minValue(1)),
  captured: fallback(Letter, 0),
})
const ResultSchema = object({
  winner: Color,
  reason: fallback(optional(picklist(['capture_general', 'checkmate', 'stalemate'])), undefined),
})
const XiangqiSaveSchema = object({
  version: literal(1),
  board: pipe(string(), length(POINT_COUNT), transform(readBoard)),
  turn: fallback(Color, 'r'),
  history: pipe(
    fallback(array(unknown()), []),
    transform((moves) => moves.map((move) => safeParse(MoveSchema, move))),
    transform((results) => results.flatMap((result) => (result.success ? [result.output] : []))),
  ),
  result: fallback(optional(ResultSchema), undefined),
})

/** `undefined` if the value isn't a saved game. */
export function decodeXiangqiSave(value: unknown): XiangqiState | undefined {
  const result = safeParse(XiangqiSaveSchema, value)
  if (!result.success) return undefined
  const { version, ...state } = result.output
  return state
}

// --- the running game ---------------------------------------------------------------------------------------------

export const UNDO_LIMIT = 3
export type XiangqiDifficulty = 'easy' | 'medium' | 'hard'

/** Without a general or a legal move, an invalid board would end the game at once. */
function isUsableSave(value: unknown): boolean {
  const state = decodeXiangqiSave(value)
  if (!state) return false
  const hasGenerals = [RED, BLACK].every((side) => findGeneral(state.board, side) >= 0)
  return !!state.result || (hasGenerals && getLegalMoves(state).length > 0)
}

const Count = pipe(number(), finite(), minValue(0))
const ResumeSchema = object({
  version: fallback(literal(1), 1),
  state: custom<XiangqiSave>(isUsableSave),
  userColor: fallback(Color, 'r'),
  difficulty: fallback(picklist(['easy', 'medium', 'hard']), 'medium'),
  undosUsed: fallback(
    pipe(
      number(),
      finite(),
      transform((count) => clamp(count, 0, UNDO_LIMIT)),
    ),
    0,
  ),
  /** Seconds. */
  userTotalUsed: fallback(Count, 0),
  aiTotalUsed: fallback(Count, 0),
  /** When the first move was made. */
  gameStartAt: fallback(nullable(pipe(number(), finite(), minValue(1))), null),
  /** Whether the game was recorded; stays `true` if its end is undone. */
  recorded: fallback(optional(boolean()), undefined),
})
export type XiangqiResumeSave = InferOutput<typeof ResumeSchema>

const START = encodeXiangqiSave(createInitialXiangqiState())

/** If the board is invalid, a new game starts with the same settings. */
export const savedXiangqiGame = storedValue<XiangqiResumeSave>('solvane_xiangqi_save_v1', ResumeSchema, (invalid) => {
  const { userColor, difficulty, undosUsed } = Object(invalid)
  return parse(ResumeSchema, { state: START, userColor, difficulty, undosUsed })
})
