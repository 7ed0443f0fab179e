/** The opponent in xiangqi: the engine or, on phones without web workers, the user's AI model. */

import { isPhone, isWebView } from '@/platform/device'
import { createEngine, type Engine } from '@/services/games/engine'
import type { GameClock } from '@/services/games/gameClock'
import type { Opponent } from '@/services/games/turns'
import { pickAtRandom } from '@/utils/random'
import type { EngineTopMove, XiangqiEngineReply, XiangqiEngineRequest } from '@/workers/xiangqiWorker'
import XiangqiWorker from '@/workers/xiangqiWorker?worker'
import { askModelForXiangqiMove } from './modelMoves'
import { writeBoard } from './notation'
import { createInitialXiangqiState, getLegalMoves, repeatsPosition, type XiangqiMove, type XiangqiState } from './rules'
import type { XiangqiDifficulty } from './savedGame'
import { type SearchOptions, TOP_MOVES_LIMIT } from './search'

export type XiangqiQuestion = { position: XiangqiState; difficulty: XiangqiDifficulty; isHint: boolean }
export type XiangqiAnswer = {
  /** `undefined` if no hint was found. */
  move?: XiangqiMove
  /** Whether the search failed, so that the move is random and has no evaluation. Always `false` on phones. */
  hasEngineFailed?: boolean
  redEval?: number
  topMoves?: EngineTopMove[]
}
export type XiangqiOpponent = Opponent<XiangqiQuestion, XiangqiAnswer>

type Limits = Readonly<Record<XiangqiDifficulty, { maxDepth: number; timeLimitMs: number }>>

const BROWSER_LIMITS: Limits = {
  easy: { maxDepth: 2, timeLimitMs: 250 },
  medium: { maxDepth: 3, timeLimitMs: 600 },
  hard: { maxDepth: 5, timeLimitMs: 1500 },
}
const WEB_VIEW_LIMITS: Limits = {
  easy: { maxDepth: 2, timeLimitMs: 200 },
  medium: { maxDepth: 3, timeLimitMs: 400 },
  hard: { maxDepth: 4, timeLimitMs: 1000 },
}
const HINT_COUNT = 3
const START_TIMEOUT_MS = 1200
/** How much longer than the search a reply may take. On a busy phone, a late one is still better than a random move. */
const REPLY_DELAY_MS = 500
const MIN_REPLY_TIMEOUT_MS = 1200

/** On phones the answer has only the move: there the screen evaluates the position itself. */
export function createXiangqiOpponent(clock: GameClock, random = Math.random): XiangqiOpponent {
  const engine: Engine<XiangqiEngineRequest, XiangqiEngineReply> = createEngine(() => new XiangqiWorker(), clock)
  const onPhone = isPhone()
  const limits = isWebView() ? WEB_VIEW_LIMITS : BROWSER_LIMITS
  const recent = createMoveCache(clock)
  let started: Promise<unknown> | undefined

  /** A first, short search, so that no later one loses time while the worker starts. */
  const start = () => {
    const question = toRequest(createInitialXiangqiState(), { maxDepth: 1, timeLimitMs: START_TIMEOUT_MS })
    started = engine.ask(question, START_TIMEOUT_MS)
    // `search` awaits it, and handles its failure.
    started.catch(() => {})
    return started
  }
  const search = async ({ position, difficulty, isHint }: XiangqiQuestion): Promise<XiangqiAnswer> => {
    await (started ?? start())
    const timeoutMs = Math.max(MIN_REPLY_TIMEOUT_MS, limits[difficulty].timeLimitMs + REPLY_DELAY_MS)
    const request = toRequest(position, limits[difficulty])
    if (isHint) {
      const { bestMove, ...evaluation } = await engine.ask({ ...request, topN: HINT_COUNT }, timeoutMs)
      return { move: bestMove, ...evaluation }
    }
    // Several moves, to choose one that doesn't repeat a position.
    const moveRequest = { ...request, topN: TOP_MOVES_LIMIT, isCasual: difficulty === 'easy' }
    const { bestMove, redEval, topMoves } = await engine.ask(moveRequest, timeoutMs)
    const choices = [bestMove, ...topMoves.map((top) => top.move)]
    const move = choices.find((choice) => choice && !repeatsPosition(position, choice)) ?? bestMove
    return { move, redEval }
  }
  const findNewMove = async (question: XiangqiQuestion) =>
    hasWorkers() ? (await search(question)).move : askModelForXiangqiMove(question)
  const findMoveOnPhone = async (question: XiangqiQuestion): Promise<XiangqiMove | undefined> => {
    const cached = recent.find(question)
    const isUsable = cached && (question.isHint || !repeatsPosition(question.position, cached))
    if (isUsable) return cached
    const move = await findNewMove(question)
    if (move) recent.add(question, move)
    return move
  }
  return {
    start,
    stop() {
      engine.stop()
      started = undefined
    },
    async ask(question) {
      try {
        return onPhone ? { move: await findMoveOnPhone(question) } : await search(question)
      } catch (error) {
        console.warn('The xiangqi opponent failed:', error)
        // The failure has stopped the worker.
        start()
        const move = question.isHint ? undefined : getFallbackMove(question.position, random)
        return { move, hasEngineFailed: !onPhone }
      }
    },
  }
}

const hasWorkers = () => 'Worker' in globalThis

const toRequest = ({ board, turn }: XiangqiState, limits: SearchOptions): XiangqiEngineRequest => ({
  ...limits,
  board: writeBoard(board),
  turn,
  topN: 0,
})

export function getFallbackMove(position: XiangqiState, random: () => number): XiangqiMove | undefined {
  const moves = getLegalMoves(position)
  const quiet = moves.filter((move) => position.board[move.to] === 0 && !repeatsPosition(position, move))
  const choice = quiet.length > 0 ? quiet : moves
  return pickAtRandom(choice, random)
}

const RECENT_LIMIT = 24
const RECENT_MS = 120_000
/** With the next move, they can repeat a position, which the opponent avoids. So its answer depends on them. */
const RELEVANT_MOVES = 3

/** Caches recent moves, for positions that come back after an undo. */
function createMoveCache(clock: GameClock) {
  const moves = new Map<string, { move: XiangqiMove; at: number }>()
  const toKey = ({ position: { board, turn, history }, difficulty, isHint }: XiangqiQuestion) => {
    const lastMoves = history.slice(-RELEVANT_MOVES).map(({ from, to }) => `${from}-${to}`)
    return [writeBoard(board), ...lastMoves, difficulty, turn, isHint].join('_')
  }
  return {
    find(question: XiangqiQuestion): XiangqiMove | undefined {
      const cached = moves.get(toKey(question))
      return cached && clock.now() - cached.at < RECENT_MS ? cached.move : undefined
    },
    add(question: XiangqiQuestion, move: XiangqiMove) {
      if (moves.size >= RECENT_LIMIT) moves.delete(moves.keys().next().value!)
      moves.set(toKey(question), { move, at: clock.now() })
    },
  }
}
