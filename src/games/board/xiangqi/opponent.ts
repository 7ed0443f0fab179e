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
import type { SearchOptions } from './search'

export type XiangqiQuestion = { position: XiangqiState; difficulty: XiangqiDifficulty; isHint: boolean }
export type XiangqiAnswer = {
  /** `undefined` if no hint was found. */
  move?: XiangqiMove
  /** Whether the search failed and the move is random; `false` on phones. */
  isOffline?: boolean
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
/** How many of the best moves are checked for one that doesn't repeat a position. */
const CHOICE = 6
const HINTS = 3
const START_PATIENCE_MS = 1200

/** On phones the answer has only the move, elsewhere also the evaluation. */
export function createXiangqiOpponent(clock: GameClock, random = Math.random): XiangqiOpponent {
  const engine: Engine<XiangqiEngineRequest, XiangqiEngineReply> = createEngine(() => new XiangqiWorker(), clock)
  const onPhone = isPhone()
  const limits = isWebView() ? WEB_VIEW_LIMITS : BROWSER_LIMITS
  const recent = rememberMoves(clock)
  let started: Promise<unknown> | undefined

  /** A first, short search, so that no later one loses time while the worker starts. */
  const start = () => {
    const question = toRequest(createInitialXiangqiState(), { maxDepth: 1, timeLimitMs: START_PATIENCE_MS })
    started = engine.ask(question, START_PATIENCE_MS)
    started.catch(() => {})
    return started
  }
  const search = async ({ position, difficulty, isHint }: XiangqiQuestion): Promise<XiangqiAnswer> => {
    await (started ?? start())
    const { timeLimitMs } = limits[difficulty]
    // On a busy phone the reply arrives late, which is still better than a random move.
    const patience = Math.max(1200, timeLimitMs + 500)
    const request = toRequest(position, limits[difficulty])
    if (isHint) {
      const { bestMove, ...thoughts } = await engine.ask({ ...request, topN: onPhone ? 0 : HINTS }, patience)
      return onPhone ? { move: bestMove } : { move: bestMove, ...thoughts }
    }
    const choice = { ...request, topN: CHOICE, isCasual: difficulty === 'easy' }
    const { bestMove, redEval, topMoves } = await engine.ask(choice, patience)
    const isNew = (move: XiangqiMove) => !repeatsPosition(position, move)
    const move = [bestMove, ...topMoves.map((top) => top.move)].find((each) => each && isNew(each)) ?? bestMove
    return onPhone ? { move } : { move, redEval }
  }
  const findNew = async (question: XiangqiQuestion) =>
    hasWorkers() ? (await search(question)).move : askModelForXiangqiMove(question)
  const find = async (question: XiangqiQuestion): Promise<XiangqiAnswer> => {
    if (!onPhone) return search(question)
    const known = recent.find(question)
    const isKept = known && (question.isHint || !repeatsPosition(question.position, known))
    const move = isKept ? known : await findNew(question)
    if (move) recent.keep(question, move)
    return { move }
  }
  return {
    start,
    stop() {
      engine.stop()
      started = undefined
    },
    async ask(question) {
      try {
        return await find(question)
      } catch (error) {
        console.warn('The xiangqi opponent failed:', error)
        start()
        const move = question.isHint ? undefined : getFallbackMove(question.position, random)
        return { move, isOffline: !onPhone }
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

/** A random move, which captures or repeats a position only if there is no other. */
export function getFallbackMove(position: XiangqiState, random: () => number): XiangqiMove | undefined {
  const moves = getLegalMoves(position)
  const quiet = moves.filter((move) => position.board[move.to] === 0 && !repeatsPosition(position, move))
  const choice = quiet.length > 0 ? quiet : moves
  return pickAtRandom(choice, random)
}

const RECENT_LIMIT = 24
const RECENT_MS = 120_000

/** Caches recent moves, for positions that come back after an undo. */
function rememberMoves(clock: GameClock) {
  const moves = new Map<string, { move: XiangqiMove; at: number }>()
  const toKey = ({ position: { board, turn, history }, difficulty, isHint }: XiangqiQuestion) =>
    [writeBoard(board), ...history.slice(-3).map(({ from, to }) => `${from}-${to}`), difficulty, turn, isHint].join('_')
  return {
    find(question: XiangqiQuestion): XiangqiMove | undefined {
      const known = moves.get(toKey(question))
      return known && clock.now() - known.at < RECENT_MS ? known.move : undefined
    },
    keep(question: XiangqiQuestion, move: XiangqiMove) {
      if (moves.size >= RECENT_LIMIT) moves.delete(moves.keys().next().value!)
      moves.set(toKey(question), { move, at: clock.now() })
    },
  }
}
